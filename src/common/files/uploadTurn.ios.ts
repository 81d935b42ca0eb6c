/**
 * So many connections an iPhone opens to one host. What has to wait for one fails after a minute, without
 * having begun.
 */
const AT_ONCE = 4;

let running = 0;
const waiting: (() => void)[] = [];

export async function inUploadTurn<T>(upload: () => Promise<T>): Promise<T> {
  if (running < AT_ONCE) running += 1;
  else await new Promise<void>((resolve) => waiting.push(resolve));
  try {
    return await upload();
  } finally {
    const next = waiting.shift();
    if (next) next();
    else running -= 1;
  }
}
