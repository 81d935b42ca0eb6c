import { Readable } from "node:stream";
import { buffer } from "node:stream/consumers";
import { pipeline } from "node:stream/promises";
import { createGunzip } from "node:zlib";
import { extract } from "tar-stream";

export type ArchivedFile = { name: string; content: Buffer };

/** The files of a packed archive that came in parts. Links and the like are left out. */
export async function unpack(parts: readonly Buffer[]): Promise<ArchivedFile[]> {
  const archive = extract();
  const files: ArchivedFile[] = [];
  const reading = async () => {
    for await (const entry of archive) {
      const content = await buffer(entry);
      if (entry.header.type === "file") files.push({ name: entry.header.name, content });
    }
  };
  await Promise.all([pipeline(Readable.from(parts), createGunzip(), archive), reading()]);
  return files;
}
