import { randomUUID } from "expo-crypto";
import { Directory, File, Paths } from "expo-file-system";
import { copyAsync } from "expo-file-system/legacy";
import { guarded } from "../../guarded";
import { announceFile, callOffFile } from "./arrivals";
import type { CachedFiles } from "./cachedFilesPort";

const DOCUMENTS = "DocumentPicker";
/** Where the pickers and the recorder put what they hand over, on either system. */
const PICKED = [DOCUMENTS, "ImagePicker", "Audio", "ExpoAudio"];
/** Where Android's picture library keeps what it has shown. */
const PICTURES = "image_cache";

const folderOf = (name: string) => new Directory(Paths.cache, name);

export const cachedFiles: CachedFiles = {
  // The same file under the app's folder of today.
  find: (uri) => uri.replace(/^file:.*\/Library\/Caches\//, () => Paths.cache.uri),

  copyOf(picked) {
    if (!picked.startsWith("content:")) return picked;
    const { uri } = new File(folderOf(DOCUMENTS), randomUUID());
    announceFile(uri, () => copy(picked, uri));
    return uri;
  },

  async letGo(uri) {
    await callOffFile(uri);
    if (uri.startsWith(Paths.cache.uri)) await guarded(() => deleteIfThere(new File(uri)));
  },

  listBefore: (time) =>
    PICKED.map(folderOf)
      .filter((folder) => folder.exists)
      .flatMap((folder) => folder.list())
      .filter((file) => file instanceof File && (file.modificationTime ?? 0) < time)
      .map(({ uri }) => uri),

  async empty() {
    for (const name of [...PICKED, PICTURES]) await guarded(() => deleteIfThere(folderOf(name)));
  },
};

function deleteIfThere(place: File | Directory): void {
  if (place.exists) place.delete();
}

/** The file has its name only once it is whole: the system may end the app before that. */
async function copy(picked: string, uri: string): Promise<void> {
  folderOf(DOCUMENTS).create({ idempotent: true, intermediates: true });
  const part = new File(`${uri}.part`);
  try {
    await new File(picked).copy(part, { overwrite: true });
    // `File.copy` of expo-file-system takes a document that is streamed for an empty one. The older
    // function doesn't, but all other work of Expo's modules waits for it.
    if (!part.size) await copyAsync({ from: picked, to: part.uri });
    await part.move(new File(uri));
  } catch (error) {
    await guarded(() => deleteIfThere(part));
    throw error;
  }
}
