import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { useCopy } from "@/common/views/useCopy";
import { Spinner } from "@/design";
import { useT } from "@/i18n/useT";
import { TextAction } from "../../parts/TextAction";
import { outboxFailText } from "../../session/chatErrorText";
import type { OutboxRowProps } from "../rowProps";
import { CapText, TailCaption } from "./TailCaption";
import { UnsentBubble } from "./UnsentBubble";
import { UserWrap } from "./UserWrap";

/** A message on its way to the service, or one that didn't get there. */
export const OutboxRow = memo(function OutboxRow({ entry, onRetry, onRemove }: OutboxRowProps) {
  const translator = useT();
  const { t } = translator;
  const { copy } = useCopy();
  const { clientMsgId, text, status } = entry;
  return (
    <UserWrap>
      <UnsentBubble text={text} />
      {status === "sending" ? (
        <TailCaption wordsOnly>
          <Spinner size={12} />
          <CapText>{t("Sending…")}</CapText>
        </TailCaption>
      ) : (
        <TailCaption>
          <CapText tone="danger">{outboxFailText(entry, translator)}</CapText>
          <View style={styles.acts}>
            <TextAction tone="accent" label={t("Retry")} onPress={() => onRetry(clientMsgId)} />
            {text ? (
              <TextAction
                tone="muted"
                label={t("Copy")}
                onPress={() => copy(text, t("Copied full message"))}
              />
            ) : null}
            <TextAction tone="muted" label={t("Delete")} onPress={() => onRemove(clientMsgId)} />
          </View>
        </TailCaption>
      )}
    </UserWrap>
  );
});

const styles = StyleSheet.create({
  // They stay together below a long reason, and only very large letters part them.
  acts: { flexDirection: "row", flexWrap: "wrap", justifyContent: "flex-end" },
});
