import { randomUUID } from "node:crypto";
import { basename } from "node:path";
import type { NativeModules, NativeSide } from "../nativeSide";
import { SharedObject } from "./core";
import { permission } from "./permission";

/** When the documents were written. */
const DATE = Date.UTC(2026, 1, 3);

const extensionOf = (name: string) => name.slice(name.lastIndexOf("."));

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
  const { device, work, fault } = side;
  const cache = device.cacheFolder;
  /** What the user has let this run of the app read. */
  const documents = new Map<string, (typeof device.documents)[number]>();

  const keep = (folder: string, name: string, bytes: Buffer<ArrayBuffer>) => {
    const uri = `${cache}${folder}/${randomUUID()}${extensionOf(name)}`;
    device.write(uri, bytes);
    return uri;
  };

  const pickPicture = async (nameOf: (uri: string) => string | null) => {
    const { name, type, bytes } = device.photo;
    const uri = keep("ImagePicker", name, bytes);
    const facts = { uri, fileName: nameOf(uri), mimeType: type, fileSize: bytes.length };
    return { canceled: false, assets: [{ ...facts, type: "image", width: 1, height: 1 }] };
  };

  const getDocumentAsync = async ({ copyToCacheDirectory }: { copyToCacheDirectory: boolean }) => {
    if (device.documents.length === 0) return { canceled: true, assets: null };
    if (device.system === "android" && copyToCacheDirectory) {
      fault("Android would copy the picked documents on the thread that draws");
    }
    const assets = device.documents.map((document) => {
      const { name, type, bytes } = document;
      let uri = `content://documents/document/${randomUUID()}`;
      if (copyToCacheDirectory) uri = keep("DocumentPicker", name, bytes);
      else documents.set(uri, document);
      return { uri, name, mimeType: type, size: bytes.length, lastModified: DATE };
    });
    return { canceled: false, assets };
  };

  const documentAt = (uri: string) => {
    const document = documents.get(uri);
    if (!document) throw new Error(`The app may not read ${uri}`);
    return document;
  };

  /** Takes its time, and all the while there is a file that isn't whole. */
  const copy = (from: string, to: string, bytes: Buffer<ArrayBuffer>) =>
    work(async () => {
      device.write(to, bytes.subarray(0, bytes.length / 2));
      await device.untilCopied();
      documentAt(from);
      device.write(to, bytes);
    });

  class FileSystemFile {
    constructor(public uri: string) {}
    validatePath() {}
    get exists() {
      return device.files.has(this.uri);
    }
    get size() {
      return device.files.get(this.uri)?.bytes.length ?? null;
    }
    get modificationTime() {
      return device.files.get(this.uri)?.writtenAt ?? null;
    }
    delete() {
      if (!this.uri.startsWith(cache)) fault(`${this.uri} is the user’s own, and was deleted`);
      if (!device.files.delete(this.uri)) throw new Error(`There is no file ${this.uri}`);
    }
    /** A provider that streams its document names no size to the new function, which then ends at once. */
    async copy({ uri }: FileSystemFile) {
      const { bytes, isStreamed } = documentAt(this.uri);
      await copy(this.uri, uri, isStreamed ? Buffer.alloc(0) : bytes);
    }
    async move({ uri }: FileSystemFile) {
      const file = device.files.get(this.uri);
      if (!file) throw new Error(`There is no file ${this.uri}`);
      device.files.set(uri, file);
      device.files.delete(this.uri);
      this.uri = uri;
    }
    open() {
      const file = device.files.get(this.uri);
      if (!file) throw new Error(`There is no file ${this.uri}`);
      return new FileHandle(file.bytes);
    }
  }

  class FileSystemDirectory {
    readonly uri: string;
    constructor(uri: string) {
      this.uri = uri.replace(/\/*$/, "/");
    }
    validatePath() {}
    create() {}
    get exists() {
      return this.listAsRecords().length > 0;
    }
    listAsRecords() {
      const uris = [...device.files.keys()].filter((uri) => uri.startsWith(this.uri));
      return uris.map((uri) => ({ isDirectory: false, uri }));
    }
    delete() {
      for (const { uri } of this.listAsRecords()) device.files.delete(uri);
    }
  }

  return {
    FileSystem: {
      cacheDirectory: cache,
      documentDirectory: "file:///documents/",
      FileSystemFile,
      FileSystemDirectory,
      FileSystemUploadTask: SharedObject,
      FileSystemDownloadTask: SharedObject,
    },
    ExponentFileSystem: {
      cacheDirectory: cache,
      documentDirectory: "file:///documents/",
      bundleDirectory: null,
      copyAsync: ({ from, to }: { from: string; to: string }) =>
        copy(from, to, documentAt(from).bytes),
    },
    ExpoDocumentPicker: { getDocumentAsync },
    ExponentImagePicker: {
      launchImageLibraryAsync: () => pickPicture(() => device.photo.name),
      // On an iPhone a new photo has no name, on Android that of its file.
      launchCameraAsync: () =>
        pickPicture((uri) => (device.system === "android" ? basename(uri) : null)),
      requestCameraPermissionsAsync: permission(side),
    },
  };
}
