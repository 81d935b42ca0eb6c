import type { NativeModules, NativeSide } from "../nativeSide";
import { SharedObject } from "./core";
import { permission } from "./permission";

const CACHE = "file:///cache/";
/** When the documents were written. */
const DATE = Date.UTC(2026, 1, 3);

class FileHandle {
  offset = 0;
  constructor(private readonly bytes: Buffer<ArrayBuffer>) {}
  get size() {
    return this.bytes.length;
  }
  readBytes(length: number) {
    const start = this.offset;
    this.offset += length;
    return new Uint8Array(this.bytes.subarray(start, this.offset));
  }
  close() {}
}

/** The phone's files and its pickers, in which somebody picks at once. */
export function files(side: NativeSide): NativeModules {
  const { device } = side;
  const pickPicture = async () => {
    const { name, type, bytes } = device.photo;
    const uri = `${CACHE}${name}`;
    device.files.set(uri, bytes);
    const facts = { uri, fileName: name, mimeType: type, fileSize: bytes.length };
    return { canceled: false, assets: [{ ...facts, type: "image", width: 1, height: 1 }] };
  };

  const getDocumentAsync = async () => {
    if (device.documents.length === 0) return { canceled: true, assets: null };
    const assets = device.documents.map(({ name, type, bytes }) => {
      const uri = `${CACHE}${name}`;
      device.files.set(uri, bytes);
      return { uri, name, mimeType: type, size: bytes.length, lastModified: DATE };
    });
    return { canceled: false, assets };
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
    open() {
      const bytes = device.files.get(this.uri);
      if (!bytes) throw new Error(`There is no file ${this.uri}`);
      return new FileHandle(bytes);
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
    ExpoDocumentPicker: { getDocumentAsync },
    ExponentImagePicker: {
      launchImageLibraryAsync: pickPicture,
      launchCameraAsync: pickPicture,
      requestCameraPermissionsAsync: permission(side),
    },
  };
}
