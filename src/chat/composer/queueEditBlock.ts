import type { MessageAttachment } from "@/core/contract/session";
import { textKey } from "@/i18n/textKey";

export const NOT_EDITABLE = textKey(
  "This queued message has attachments that can’t be edited on the phone",
);

/** Why a message must stay in the queue: taken out, it needs a place for all that it holds. */
export function queueEditBlock(
  composer: { restoreBlock(refs: readonly MessageAttachment[]): string | null } | null | undefined,
  refs: readonly MessageAttachment[],
): string | null {
  if (composer) return composer.restoreBlock(refs);
  return refs.length > 0 ? NOT_EDITABLE : null;
}
