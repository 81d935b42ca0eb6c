import type { MessageAttachment } from "@/core/contract/session";

/** What a message says of a file. */
export type FileFacts = Required<
  Pick<MessageAttachment, "ref" | "name" | "size" | "content_type">
> & { kind: "image" | "attached_file" };

export type FileContent = { name: string; content_type: string; content: string | Uint8Array };

/** A file under an id that is the same in every run, so that a story or a script can name it. */
export type SampleFile = FileContent & { ref: string };

export function factsOf({ ref, name, content_type, content }: SampleFile): FileFacts {
  const kind = content_type.startsWith("image/") ? "image" : "attached_file";
  return { ref, kind, name, size: Buffer.byteLength(content), content_type };
}
