import { ownValue } from "@/core/ownValue";

export const UNKNOWN_TYPE = "application/octet-stream";

const TYPE_BY_EXTENSION: Readonly<Record<string, string>> = {
  png: "image/png",
  jpg: "image/jpeg",
  jpeg: "image/jpeg",
  webp: "image/webp",
  gif: "image/gif",
  heic: "image/heic",
  mov: "video/quicktime",
  mp4: "video/mp4",
  m4a: "audio/mp4",
};

/**
 * By the first part of a MIME type. The extension is for types that the table above doesn't know.
 */
const FAMILIES: Readonly<Record<string, { prefix: string; extension: string }>> = {
  image: { prefix: "IMG", extension: "jpg" },
  video: { prefix: "VID", extension: "mp4" },
  audio: { prefix: "AUD", extension: "m4a" },
};

const OTHER_FAMILY = { prefix: "IMG", extension: "bin" };

type Given = string | null | undefined;

/** The name that a file was picked under, or one made of its type and the time. */
export function fileNameOf(name: Given, type: Given, date = new Date(), index?: number): string {
  const given = name?.trim();
  if (given) return given;
  const lowered = type?.toLowerCase() ?? "";
  const family = ownValue(FAMILIES, lowered.split("/")[0] ?? "") ?? OTHER_FAMILY;
  const known = Object.keys(TYPE_BY_EXTENSION).find((key) => TYPE_BY_EXTENSION[key] === lowered);
  const number = index === undefined ? "" : `_${index}`;
  return `${family.prefix}_${stampOf(date)}${number}.${known ?? family.extension}`;
}

/** The type that a picker gave, or the one that the name's extension stands for. */
export function typeOf(type: Given, name: string): string {
  const given = type?.toLowerCase();
  if (given) return given === "image/jpg" ? "image/jpeg" : given;
  const extension = /\.([a-z\d]+)$/.exec(name.toLowerCase())?.[1] ?? "";
  return ownValue(TYPE_BY_EXTENSION, extension) ?? UNKNOWN_TYPE;
}

/** A browser's recorder writes other formats than a phone's, and names their extension. */
export function voiceName(date = new Date(), extension = "m4a"): string {
  return `Voice_${stampOf(date)}.${extension}`;
}

/** Shortened in the middle, so that the extension stays. */
export function shortName(name: string, length = 24): string {
  const letters = Array.from(name);
  if (letters.length <= length) return name;
  const tail = Math.min(8, Math.floor(length / 3));
  const head = letters.slice(0, length - tail - 1);
  return [...head, "…", ...letters.slice(letters.length - tail)].join("");
}

/** A file's size as in "340 KB" or "1.5 MB"; nothing where it isn't known. */
export function sizeText(bytes: number | undefined): string | undefined {
  if (!bytes) return undefined;
  const kib = bytes / 1024;
  return kib >= 1024 ? `${(kib / 1024).toFixed(1)} MB` : `${Math.max(1, Math.round(kib))} KB`;
}

function stampOf(date: Date): string {
  const digits = (...numbers: number[]) => numbers.map((n) => String(n).padStart(2, "0")).join("");
  const day = digits(date.getFullYear(), date.getMonth() + 1, date.getDate());
  return `${day}_${digits(date.getHours(), date.getMinutes(), date.getSeconds())}`;
}
