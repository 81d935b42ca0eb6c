import { ATTACH_MAX_COUNT } from "@/core/attachmentLimits";
import type { UploadAttachmentKindValues } from "@/core/contract/values/events";

const MIB = 1024 * 1024;

/** What an agent can look at. Any other picture, such as a HEIC photo, goes as a file. */
export const IMAGE_TYPES: readonly string[] = [
  "image/png",
  "image/jpeg",
  "image/webp",
  "image/gif",
];

export const IMAGE_MAX_BYTES = 5 * MIB;
export const FILE_MAX_BYTES = 25 * MIB;
/** For all attachments of one message. */
export const ATTACH_MAX_TOTAL = 100 * MIB;

export type UploadKind = (typeof UploadAttachmentKindValues)[number];

export type RejectReason = "empty" | "image_too_large" | "file_too_large";

type Sized = { size?: number };

export function kindOf({ type }: { type: string }): UploadKind {
  return IMAGE_TYPES.includes(type.toLowerCase()) ? "image" : "attached_file";
}

/** Why the service won't take a file. Unless `strict`, one without a size passes until it is read. */
export function checkFile(
  file: Sized & { type: string },
  strict = Boolean(file.size),
): RejectReason | undefined {
  const size = file.size ?? 0;
  if (strict && size <= 0) return "empty";
  if (kindOf(file) === "image") return size > IMAGE_MAX_BYTES ? "image_too_large" : undefined;
  return size > FILE_MAX_BYTES ? "file_too_large" : undefined;
}

/** What is left of one message's limits. A file of unknown size takes a place, but no bytes. */
export class MessageRoom {
  private places: number;
  private bytes: number;

  constructor(held: readonly Sized[]) {
    this.places = ATTACH_MAX_COUNT - held.length;
    this.bytes = held.reduce((left, { size = 0 }) => left - size, ATTACH_MAX_TOTAL);
  }

  /** Takes the room for a file, or names the limit that it would pass and takes none. */
  take({ size = 0 }: Sized): "count" | "total" | undefined {
    if (this.places <= 0) return "count";
    if (size > this.bytes) return "total";
    this.places -= 1;
    this.bytes -= size;
    return undefined;
  }
}
