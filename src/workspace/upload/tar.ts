/** A file of the archive. Each lies at its root. */
export type ArchiveEntry = {
  /** One name, without "/" or "\". */
  path: string;
  size: number;
  uri: string;
  /** When the file was changed last, in whole seconds since the epoch. */
  mtimeSec: number;
};

/** A tar archive consists of blocks of this size. */
const BLOCK = 512;
/** It ends with two empty ones. */
export const TAR_END = new Uint8Array(2 * BLOCK);

const LONGEST_NAME = 100;
const LONGEST_EXTENSION = 16;

const utf8 = new TextEncoder();
const bytesOf = (text: string) => utf8.encode(text).length;

/** Stem and extension, which keeps its dot. A name that only begins with one has no extension. */
export function splitName(name: string): [stem: string, extension: string] {
  const dot = name.lastIndexOf(".");
  return dot > 0 ? [name.slice(0, dot), name.slice(dot)] : [name, ""];
}

/**
 * The name shortened to so many UTF-8 bytes, as a rule to what the archive has room for. `suffix` and
 * a short extension stay, and no character is split.
 */
export function fitName(name: string, limit = LONGEST_NAME, suffix = ""): string {
  const [stem, extension] = splitName(name);
  const whole = stem + suffix + extension;
  if (bytesOf(whole) <= limit) return whole;
  const isKept = bytesOf(extension) <= LONGEST_EXTENSION;
  const start = Array.from(isKept ? stem : name);
  const end = suffix + (isKept ? extension : "");
  let room = limit - bytesOf(end);
  let kept = 0;
  for (const letter of start) {
    room -= bytesOf(letter);
    if (room < 0) break;
    kept += 1;
  }
  return start.slice(0, kept).join("") + end;
}

const paddingOf = (size: number) => (BLOCK - (size % BLOCK)) % BLOCK;

/** The zeros between a file and the next header. */
export const tarPadding = (size: number) => new Uint8Array(paddingOf(size));

export function tarBytes(entries: readonly Pick<ArchiveEntry, "size">[]): number {
  return entries.reduce((sum, { size }) => sum + BLOCK + size + paddingOf(size), TAR_END.length);
}

/** Digits of the base 8 that fill the field but for a zero byte. */
const octal = (value: number, width: number) => `${value.toString(8).padStart(width - 1, "0")}\0`;

/** What stands before a file, in the POSIX format "ustar". */
export function tarHeader(name: string, size: number, mtimeSec: number): Uint8Array {
  const header = new Uint8Array(BLOCK);
  const put = (offset: number, text: string) => header.set(utf8.encode(text), offset);
  put(0, fitName(name));
  put(100, octal(0o644, 8)); // mode
  put(108, octal(0, 8)); // uid
  put(116, octal(0, 8)); // gid
  put(124, octal(size, 12));
  put(136, octal(Math.max(0, mtimeSec), 12));
  put(148, " ".repeat(8)); // counted as spaces in the checksum that takes their place
  put(156, "0"); // a regular file
  put(257, "ustar\0" + "00");
  const sum = header.reduce((total, byte) => total + byte, 0);
  put(148, `${octal(sum, 7)} `);
  return header;
}
