import type { MessageAttachment } from "@/core/contract/session";
import type { DisplayRow, RowAttachment } from "@/timeline/rows/displayRow";

/** What the user said last, to say it again. Messages that no person wrote don't count. */
export function newestMessage(
  rows: readonly DisplayRow[],
): { text: string; attachments: readonly MessageAttachment[] } | undefined {
  for (let at = rows.length - 1; at >= 0; at--) {
    const row = rows[at];
    if (row?.kind !== "user" || row.autoResume) continue;
    const attachments = (row.attachments ?? []).map(referenceOf);
    if (row.text || attachments.length > 0) return { text: row.text, attachments };
  }
  return undefined;
}

/** As a message carries it to the service. */
const referenceOf = ({ id, kind, name, size, contentType }: RowAttachment): MessageAttachment => ({
  kind,
  ref: id,
  ...(name !== undefined && { name }),
  ...(size !== undefined && { size }),
  ...(contentType !== undefined && { content_type: contentType }),
});
