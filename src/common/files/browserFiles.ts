import { readFile } from "./transfer";

const files = new Map<string, Blob>();

/**
 * A browser's picker gives the file itself beside its address. Whoever read it by the address would
 * have all of it copied first. It stays as long as the address does: until the page goes.
 */
export function keepFile({ uri, file }: { uri: string; file?: Blob }): void {
  if (file) files.set(uri, file);
}

/** The file at an address of this page. */
export const blobAt = async (uri: string): Promise<Blob> =>
  files.get(uri) ?? (await readFile(uri)).body;
