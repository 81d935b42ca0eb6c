import type { NativeModules, NativeSide } from "../nativeSide";
import { SharedObject } from "./core";

const CACHE = "file:///cache/";

/** The phone's files, and its photo library, in which somebody picks at once. */
export function files({ device }: NativeSide): NativeModules {
  const launchImageLibraryAsync = async () => {
    const { name, type, bytes } = device.photo;
    const uri = `${CACHE}${name}`;
    device.files.set(uri, bytes);
    const facts = { uri, fileName: name, mimeType: type, fileSize: bytes.length };
    return { canceled: false, assets: [{ ...facts, type: "image", width: 1, height: 1 }] };
  };

  class FileSystemFile {
    constructor(readonly uri: string) {}
    validatePath() {}
    get exists() {
      return device.files.has(this.uri);
    }
    get size() {
      return device.files.get(this.uri)?.length ?? null;
    }
    delete() {
      device.files.delete(this.uri);
    }
  }

  return {
    FileSystem: {
      cacheDirectory: CACHE,
      documentDirectory: "file:///documents/",
      FileSystemFile,
      FileSystemDirectory: class {
        validatePath() {}
      },
      FileSystemUploadTask: SharedObject,
      FileSystemDownloadTask: SharedObject,
    },
    ExponentImagePicker: { launchImageLibraryAsync },
  };
}
