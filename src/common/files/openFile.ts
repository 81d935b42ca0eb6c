import { File, FileMode } from "expo-file-system";
import { untilThere } from "@/services/platform/files/arrivals";
import type { OpenedFile } from "./openedFile";

export async function openFile(uri: string): Promise<OpenedFile> {
  await untilThere(uri);
  const handle = new File(uri).open(FileMode.ReadOnly);
  return {
    size: handle.size ?? 0,
    async read(start, end) {
      handle.offset = start;
      return handle.readBytes(end - start);
    },
    close: () => handle.close(),
  };
}
