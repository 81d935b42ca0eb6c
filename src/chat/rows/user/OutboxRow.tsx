import { memo } from "react";
import { Spinner } from "@/design";
import { useT } from "@/i18n/useT";
import { TextAction } from "../../parts/TextAction";
import { outboxFailText } from "../../session/chatErrorText";
import type { OutboxRowProps } from "../rowProps";
import { Bubble } from "./Bubble";
import { CapText, TailCaption } from "./TailCaption";
import { UserWrap } from "./UserWrap";

/** A message on its way to the service, or one that didn't get there. */
export const OutboxRow = memo(function OutboxRow({ entry, onRetry, onRemove }: OutboxRowProps) {
  const translator = useT();
  const { t } = translator;
  const { clientMsgId, text, status } = entry;
  return (
    <UserWrap>
      <Bubble>{text || t("Attachment")}</Bubble>
      {status === "sending" ? (
        <TailCaption wordsOnly>
          <Spinner size={12} />
          <CapText>{t("Sending…")}</CapText>
        </TailCaption>
      ) : (
        <TailCaption>
          <CapText tone="danger">{outboxFailText(entry, translator)}</CapText>
          <TextAction tone="accent" label={t("Retry")} onPress={() => onRetry(clientMsgId)} />
          <TextAction tone="muted" label={t("Delete")} onPress={() => onRemove(clientMsgId)} />
        </TailCaption>
      )}
    </UserWrap>
  );
});
