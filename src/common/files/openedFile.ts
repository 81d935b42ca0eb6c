/** A file of this device that is read in slices, so that its size doesn't matter. */
export type OpenedFile = {
  /** In bytes, as it is now: a picker may have said something else. */
  size: number;
  /** The bytes from `start` up to `end`; fewer if the file has shrunk since. */
  read(start: number, end: number): Promise<Uint8Array>;
  /** Must be called in every case: a phone has only so many files open. */
  close(): void;
};

/** More than this is never read at once. */
export const SLICE_BYTES = 4 * 1024 * 1024;
