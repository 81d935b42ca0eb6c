import { type OpenedFile, SLICE_BYTES } from "@/common/files/openedFile";
import { isAccepted } from "@/common/files/transfer";
import type { ParamsOf, ReplyOf } from "@/core/contract/calls";
import type { UploadedChunk } from "@/core/contract/upload";
import type { TextValues } from "@/i18n/translator";
import { Chunker, UPLOAD_CHUNK } from "./chunker";
import { gzipStoredBytes, StoredGzip } from "./gzip";
import { destDir } from "./pickRules";
import { type ArchiveEntry, TAR_END, tarBytes, tarHeader, tarPadding } from "./tar";

export type UploadPlan = {
  files: readonly ArchiveEntry[];
  /** Of the project, and so of the folder in it. */
  name: string;
  /** The project to upload into. */
  projectId?: string;
  /** Otherwise the one that an earlier attempt has created. */
  created?: string;
};

export type UploadProgress = {
  /** 0 until the service is ready, 1 while the parts are packed and sent, 2 while they are checked. */
  step: 0 | 1 | 2;
  files: number;
  /** Bytes of the whole archive, and of the parts that have arrived. */
  total: number;
  sent: number;
};

/** All that an upload does outside itself. `Part` is what the platform hashes and sends. */
export type UploadPorts<Part = Uint8Array> = {
  /** Gives the new project's id. Whoever makes it remembers it for the next attempt. */
  createProject(name: string): Promise<string>;
  begin(request: ParamsOf<"upload.Begin">): Promise<ReplyOf<"upload.Begin">>;
  /** The bytes' memory takes the next part once this one is sent. */
  partOf(bytes: Uint8Array): Promise<Part>;
  /** The HTTP status with which the part was taken or refused. */
  put(part: Part, uploadId: string, index: number): Promise<number>;
  sha256(part: Part): Promise<string>;
  commit(request: ParamsOf<"upload.Commit">): Promise<unknown>;
  attach(projectId: string, uploadId: string, path: string): Promise<unknown>;
  /** Waits until the device has its own copy of a picked file. */
  untilThere(uri: string): Promise<void>;
  read(uri: string): Promise<OpenedFile>;
  /** Awaited between two pieces of work, so that the screen stays usable. */
  breathe(): Promise<void>;
  aborted(): boolean;
  progress(progress: UploadProgress): void;
};

export type UploadErrorKind = "canceled" | "chunk" | "changed" | "copy" | "chunk_size";

/** What an upload fails with by itself. All else that fails comes through unchanged. */
export class UploadError extends Error {
  override name = "UploadError";

  constructor(
    readonly kind: UploadErrorKind,
    readonly vars: TextValues = {},
  ) {
    super(kind);
  }
}

/** So much is packed in one go. */
const PIECE_BYTES = 256 * 1024;

/**
 * Packs the files into one archive and sends it in parts as it grows, so that neither is ever held
 * whole. Ends once the project has the upload as its source.
 */
export async function runUpload<Part>(
  ports: UploadPorts<Part>,
  plan: UploadPlan,
): Promise<{ uploadId: string; projectId: string }> {
  const { files, name } = plan;
  const raw = tarBytes(files);
  const total = gzipStoredBytes(raw);
  let progress: UploadProgress = { step: 0, files: files.length, total, sent: 0 };
  const report = (change: Partial<UploadProgress>) => {
    progress = { ...progress, ...change };
    ports.progress(progress);
  };
  const checkAborted = () => {
    if (ports.aborted()) throw new UploadError("canceled");
  };

  report({});
  const projectId = plan.projectId ?? plan.created ?? (await ports.createProject(name));
  checkAborted();
  const dest_dir = destDir(name);
  const { upload_id: uploadId, chunk_size } = await ports.begin({
    project_id: projectId,
    dest_dir,
    archive_bytes: total,
    chunk_count: Math.max(1, Math.ceil(total / UPLOAD_CHUNK)),
  });
  if (chunk_size && chunk_size !== UPLOAD_CHUNK) {
    throw new UploadError("chunk_size", { size: chunk_size });
  }

  report({ step: 1 });
  const chunks: UploadedChunk[] = [];
  const chunker = new Chunker(UPLOAD_CHUNK, async (bytes, index) => {
    checkAborted();
    const part = await ports.partOf(bytes);
    // The digest is made while the part is on its way.
    const [status, sha256] = await Promise.all([
      ports.put(part, uploadId, index),
      ports.sha256(part),
    ]);
    if (!isAccepted(status)) throw new UploadError("chunk", { i: index + 1, status });
    chunks.push({ index, size: bytes.length, sha256 });
    report({ sent: progress.sent + bytes.length });
  });
  const gzip = new StoredGzip(raw, (bytes) => chunker.write(bytes));
  await gzip.start();
  for (const entry of files) {
    checkAborted();
    await packFile(ports, gzip, entry, checkAborted);
  }
  await gzip.write(TAR_END);
  await gzip.end();
  await chunker.flush();
  checkAborted();

  report({ step: 2 });
  await ports.commit({ upload_id: uploadId, chunks });
  await ports.attach(projectId, uploadId, dest_dir);
  return { uploadId, projectId };
}

/** A file that can't be read to its end has been changed or removed since it was picked. */
async function packFile(
  ports: Pick<UploadPorts, "untilThere" | "read" | "breathe">,
  gzip: StoredGzip,
  { path, size, uri, mtimeSec }: ArchiveEntry,
  checkAborted: () => void,
): Promise<void> {
  const changed = () => new UploadError("changed", { name: path });
  await ports.untilThere(uri).catch(() => Promise.reject(new UploadError("copy", { name: path })));
  const file = await ports.read(uri).catch(() => Promise.reject(changed()));
  try {
    if (file.size !== size) throw changed();
    await gzip.write(tarHeader(path, size, mtimeSec));
    const readFrom = (start: number) =>
      file.read(start, Math.min(start + SLICE_BYTES, size)).catch(() => undefined);
    let ahead = readFrom(0);
    for (let start = 0; start < size; start += SLICE_BYTES) {
      if (start > 0) checkAborted();
      const slice = await ahead;
      if (slice?.length !== Math.min(SLICE_BYTES, size - start)) throw changed();
      // The next slice comes while this one is packed and sent.
      if (start + SLICE_BYTES < size) ahead = readFrom(start + SLICE_BYTES);
      for (let at = 0; at < slice.length; at += PIECE_BYTES) {
        await gzip.write(slice.subarray(at, at + PIECE_BYTES));
        await ports.breathe();
      }
    }
    await gzip.write(tarPadding(size));
    await ports.breathe();
  } finally {
    file.close();
  }
}
