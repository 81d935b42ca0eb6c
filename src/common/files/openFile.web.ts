import type { OpenedFile } from "./openedFile";
import { readFile } from "./transfer";

export async function openFile(uri: string): Promise<OpenedFile> {
  const { body, size } = await readFile(uri);
  return {
    size,
    read: async (start, end) => new Uint8Array(await body.slice(start, end).arrayBuffer()),
    close() {},
  };
}
