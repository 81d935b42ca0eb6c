import { type Empty, type Entries, entry, type Open, patient } from "./entry";
import type { UploadStatusValues } from "./values/previews";

/** Files that a device sends as one archive, in parts, for a project on the cloud computer. */
export type UploadRecord = {
  upload_id?: string;
  status: Open<typeof UploadStatusValues>;
  project_id: string;
  /** The folder in the project that takes the files. */
  dest_dir?: string;
  /** Why it failed, as a text for people. */
  error?: string;
  report?: UploadReport;
};

/** What the service found in the archive. */
export type UploadReport = {
  /** The limit that was passed. */
  violation?: Open<["total_bytes", "file_count", "file_size"]>;
  /** Files that were left out. */
  excluded?: readonly { path?: string; rule: string }[];
  included_files?: number;
  included_bytes?: number;
  largest_dirs?: readonly { path: string; bytes: number; files: number }[];
};

export type UploadedChunk = {
  /** From 0. */
  index: number;
  size: number;
  /** As 64 digits in lower case. */
  sha256: string;
};

export const uploadCalls = {
  "upload.Begin": patient<{
    params: { project_id: string; dest_dir: string; archive_bytes: number; chunk_count: number };
    reply: { upload_id: string; chunk_size?: number };
  }>("upload_id"),
  "upload.ChunkURL": entry<{ params: { index: number }; reply: { url: string } }>("url"),
  "upload.Commit": patient<{ params: { chunks: readonly UploadedChunk[] }; reply: Empty }>(),
  "upload.Get": entry<{ params: Empty; reply: UploadRecord }>("status"),
} satisfies Entries;
