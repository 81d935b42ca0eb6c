import { keptFile } from "./browserFiles";
import type { OpenedFile } from "./openedFile";
import { readFile } from "./transfer";

export async function openFile(uri: string): Promise<OpenedFile> {
  const body = keptFile(uri) ?? (await readFile(uri)).body;
  return {
    size: body.size,
    read: async (start, end) => new Uint8Array(await body.slice(start, end).arrayBuffer()),
    close() {},
  };
}
