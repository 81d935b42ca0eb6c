import { useState } from "react";
import { useAction } from "@/common/load/useAction";
import { useT } from "@/i18n/useT";
import type { MessageEdit } from "../rows/messageEdit";
import { chatErrorText } from "../session/chatErrorText";
import type { KeptView } from "./keptView";
import type { TimelineProps } from "./timelineProps";
import { TurnNotStopped } from "./useEditSubmit";

type Inputs = Pick<TimelineProps, "canEdit" | "onEditSubmit"> & { busy: boolean; kept: KeptView };

export function useMessageEdit({ canEdit, onEditSubmit, busy, kept }: Inputs): MessageEdit {
  const { t } = useT();
  const [key, setKey] = useState<string>();
  const [paused, setPaused] = useState(false);

  const end = () => {
    if (key !== undefined) kept.dropEdited(key);
    setKey(undefined);
  };
  const submit = useAction(
    async (seq: number, text: string) => {
      await onEditSubmit(seq, text);
      end();
    },
    {
      failed: (error) =>
        error instanceof TurnNotStopped
          ? t("Couldn’t stop this turn in time · your edit is kept")
          : chatErrorText(error),
    },
  );
  return {
    key,
    paused,
    canEdit,
    busy,
    sending: submit.underWay,
    start(next) {
      setKey(next);
      setPaused(false);
    },
    pause: () => setPaused(true),
    cancel: end,
    submit: submit.run,
    draft: () => kept.edited(key),
    keepDraft(text) {
      if (key !== undefined) kept.keepEdited(key, text);
    },
  };
}
