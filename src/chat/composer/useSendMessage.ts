import { showToast } from "@/design";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { drafts } from "@/services/remembered/drafts";
import { useServices, useSignedInService } from "@/services/useServices";
import type { ComposerProps } from "./composerProps";
import type { SendMode } from "./sendRules";

const NOT_UPLOADED = {
  uploading: textKey("Wait for attachments to finish uploading"),
  failed: textKey("Retry or remove the attachments that didn’t upload"),
};

type Inputs = Pick<ComposerProps, "sessionId" | "attachments" | "blocked" | "onSent"> & {
  mode: SendMode;
};

/**
 * Returns a callback that hands the draft and its attachments to the outbox and empties the composer.
 * When they can't go yet, a toast says why and they stay. `spoken`, the text that a dictation ended
 * with, is sent in place of the draft.
 */
export function useSendMessage({ sessionId, mode, attachments, blocked, onSent }: Inputs) {
  const { t } = useT();
  const { outbox, runtime, hasSignedOut } = useServices();
  const texts = useSignedInService(drafts);

  return (spoken?: string) => {
    // The last words of a dictation may come after its user has signed out.
    if (hasSignedOut()) return;
    const message = (spoken ?? texts.get(sessionId)).trim();
    const files = attachments?.sendState() ?? { refs: [] };
    if (!message && files.refs.length === 0 && !files.blocked) return;
    if (blocked) return showToast(blocked);
    if (files.blocked) return showToast(t(NOT_UPLOADED[files.blocked]));
    texts.set(sessionId, "");
    attachments?.clear();
    outbox
      .send(sessionId, runtime.randomId(), message, {
        ...(files.refs.length > 0 && { attachments: files.refs }),
        ...(mode !== "send" && { delivery: mode }),
      })
      .then((result) => {
        // A failure needs no toast: the message's row in the chat shows it.
        if (result.ok && mode === "steer" && result.delivery === "queue") {
          showToast(t("Couldn’t steer · queued instead"));
        }
      });
    onSent?.();
  };
}
