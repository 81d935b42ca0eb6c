import { blobAt } from "./browserFiles";
import type { OpenedFile } from "./openedFile";

export async function openFile(uri: string): Promise<OpenedFile> {
  const body = await blobAt(uri);
  return {
    size: body.size,
    read: async (start, end) => new Uint8Array(await body.slice(start, end).arrayBuffer()),
    close() {},
  };
}
