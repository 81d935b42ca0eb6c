import type { AttachmentPayload } from "./eventPayloads";

/** How many pictures and sent files of one answer are shown. */
const SHOW_MEDIA_MAX = 8;
export const SENT_FILES_MAX = 20;

const IMAGE_TYPES: ReadonlySet<string> = new Set([
  "image/png",
  "image/jpeg",
  "image/gif",
  "image/webp",
]);

type Attachments = readonly AttachmentPayload[] | undefined;

/** The pictures that an answer shows in line; none when it has none. */
export function showMedia(attachments: Attachments): Attachments {
  return select(attachments, SHOW_MEDIA_MAX, ({ kind, ref, content_type: type }) =>
    Boolean((kind === "file" || kind === "image") && ref && (!type || IMAGE_TYPES.has(type))),
  );
}

/** The files that the agent handed over with an answer; none when it did not. */
export function sentFiles(attachments: Attachments): Attachments {
  return select(attachments, SENT_FILES_MAX, ({ kind, ref }) =>
    Boolean(kind === "attached_file" && ref?.startsWith("att_")),
  );
}

function select(
  attachments: Attachments,
  max: number,
  test: (attachment: AttachmentPayload) => boolean,
): Attachments {
  if (!attachments?.length) return undefined;
  const chosen = attachments.filter(test).slice(0, max);
  return chosen.length > 0 ? chosen : undefined;
}
