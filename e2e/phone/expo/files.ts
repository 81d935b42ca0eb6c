import type { NativeModules, NativeSide } from "../nativeSide";
import { SharedObject } from "./core";
import { permission } from "./permission";

const CACHE = "file:///cache/";

/** The phone's files, and the system's pickers, in which somebody picks at once. */
export function files(side: NativeSide): NativeModules {
  const { device } = side;
  const pick = () => {
    const { name, type, bytes } = device.photo;
    const uri = `${CACHE}${name}`;
    device.files.set(uri, bytes);
    return { uri, name, type, size: bytes.length };
  };
  const pickPicture = async () => {
    const { uri, name, type, size } = pick();
    const facts = { uri, fileName: name, mimeType: type, fileSize: size };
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
    ExponentImagePicker: {
      requestCameraPermissionsAsync: permission(side),
      launchCameraAsync: pickPicture,
      launchImageLibraryAsync: pickPicture,
    },
    ExpoDocumentPicker: {
      async getDocumentAsync() {
        const { type, ...file } = pick();
        return { canceled: false, assets: [{ ...file, mimeType: type }] };
      },
    },
  };
}
