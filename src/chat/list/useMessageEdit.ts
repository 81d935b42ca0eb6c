import { useRef, useState } from "react";
import type { MessageEdit } from "./messageEdit";
import type { TimelineProps } from "./timelineProps";

type Inputs = Pick<TimelineProps, "canEdit" | "onEditSubmit"> & { busy: boolean };

export function useMessageEdit({ canEdit, busy, onEditSubmit }: Inputs): MessageEdit {
  const [key, setKey] = useState<string>();
  const [sending, setSending] = useState(false);
  const draft = useRef<string>(undefined);

  const edit = (next: string | undefined) => {
    draft.current = undefined;
    setKey(next);
  };
  return {
    key,
    canEdit,
    busy,
    sending,
    start: edit,
    cancel: () => edit(undefined),
    async submit(seq, text) {
      setSending(true);
      await onEditSubmit(seq, text).finally(() => setSending(false));
      edit(undefined);
    },
    draft: () => draft.current,
    keepDraft(text) {
      draft.current = text;
    },
  };
}
