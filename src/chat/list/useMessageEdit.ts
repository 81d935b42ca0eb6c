import { useState } from "react";
import type { MessageEdit } from "../rows/messageEdit";
import type { KeptView } from "./keptView";
import type { TimelineProps } from "./timelineProps";

type Inputs = Pick<TimelineProps, "canEdit" | "onEditSubmit"> & { busy: boolean; kept: KeptView };

export function useMessageEdit({ canEdit, onEditSubmit, busy, kept }: Inputs): MessageEdit {
  const [key, setKey] = useState<string>();
  const [sending, setSending] = useState(false);

  const end = () => {
    if (key !== undefined) kept.dropEdited(key);
    setKey(undefined);
  };
  return {
    key,
    canEdit,
    busy,
    sending,
    start: setKey,
    cancel: end,
    async submit(seq, text) {
      setSending(true);
      await onEditSubmit(seq, text).finally(() => setSending(false));
      end();
    },
    draft: () => kept.edited(key),
    keepDraft(text) {
      if (key !== undefined) kept.keepEdited(key, text);
    },
  };
}
