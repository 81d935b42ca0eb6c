/*
 * Decides which files may be announced for upload and which may go with a message, throwing at the
 * first rule that is broken. checkUpload judges the announced facts before there are any bytes.
 * checkedReferences later holds a message's references against the stored files and builds new
 * references from both.
 */
import type { MessageAttachment } from "@/core/contract/session";
import { optionalText, sentAs } from "../params";
import { ServiceError } from "../serviceError";
import type { Attachments } from "./attachments";
import type { FileFacts } from "./fileFacts";

const MIB = 1024 * 1024;
/**
 * The limits are inclusive: an image of 5,242,880 bytes passes, and one byte more is refused.
 */
const MOST_BYTES = { image: 5 * MIB, attached_file: 25 * MIB };
/**
 * The total is a limit of its own: four files of 25 MIB just fit, though ten files are allowed.
 */
const MOST_PER_MESSAGE = { count: 10, bytes: 100 * MIB };
const IMAGE_TYPES = ["image/png", "image/jpeg", "image/webp", "image/gif"];

export const refusal = (reason: string) => new ServiceError("INVALID_ARGUMENT", { reason });

export function checkUpload({ kind, size, content_type }: Omit<FileFacts, "ref">): void {
  if (kind === "image" && !IMAGE_TYPES.includes(content_type)) {
    throw new ServiceError("INVALID_ARGUMENT", { field: "content_type" });
  }
  if (size === 0) throw new ServiceError("INVALID_ARGUMENT", { field: "size" });
  if (size > MOST_BYTES[kind]) throw refusal("attachment_too_large");
}

/** A message may carry only files of its sender that have arrived whole. */
export function checkedReferences(
  attachments: Attachments,
  userId: string,
  references: readonly unknown[],
): MessageAttachment[] {
  if (references.length > MOST_PER_MESSAGE.count) throw refusal("too_many_attachments");
  let total = 0;
  const checked = references.map((reference): MessageAttachment => {
    const sent = sentAs<MessageAttachment>(reference);
    // An unknown ref, another user's file and an unfinished upload all end in the same refusal, so
    // the sender can't tell them apart.
    const file = typeof sent.ref === "string" ? attachments.find(userId, sent.ref) : undefined;
    if (!file?.bytes) throw refusal("attachment_not_uploaded");
    if (sent.size !== undefined && sent.size !== file.size) {
      throw refusal("attachment_size_mismatch");
    }
    // Adds the stored size, so leaving out the size doesn't get round the total. A file referred
    // to twice counts twice.
    total += file.size;
    return {
      kind: optionalText(sent, "kind") ?? file.kind,
      ref: file.ref,
      name: optionalText(sent, "name"),
      size: sent.size === undefined ? undefined : file.size,
      content_type: optionalText(sent, "content_type"),
    };
  });
  if (total > MOST_PER_MESSAGE.bytes) throw refusal("attachments_too_large");
  return checked;
}
