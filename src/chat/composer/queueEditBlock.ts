import type { MessageAttachment } from "@/core/contract/session";
import { textKey } from "@/i18n/textKey";

export const NOT_EDITABLE = textKey(
  "This queued message has attachments that can’t be edited on the phone",
);

/**
 * Why a queued message can't be taken back for editing, or null: the composer must be able to hold
 * all its attachments.
 */
export function queueEditBlock(
  composer: { restoreBlock(refs: readonly MessageAttachment[]): string | null } | null | undefined,
  refs: readonly MessageAttachment[],
): string | null {
  if (composer) return composer.restoreBlock(refs);
  return refs.length > 0 ? NOT_EDITABLE : null;
}
