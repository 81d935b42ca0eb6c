import { SLICE_BYTES } from "./openedFile";
import { openFile } from "./openFile";

/** The whole file. One that may be large is better read in slices, by `openFile`. */
export async function readUri(uri: string): Promise<Uint8Array> {
  const file = await openFile(uri);
  try {
    const bytes = new Uint8Array(file.size);
    for (let at = 0; at < file.size; ) {
      const slice = await file.read(at, Math.min(at + SLICE_BYTES, file.size));
      if (slice.length === 0) throw new Error("The file has become shorter");
      bytes.set(slice, at);
      at += slice.length;
    }
    return bytes;
  } finally {
    file.close();
  }
}
