/*
 * Lists what an answer wants to change in the account's settings, old value beside new, and waits
 * for Cancel or Apply. The settings record from the store gives the old values and is also handed
 * to chat.apply. Until that record is there, and while a change is under way, both buttons are
 * disabled. The outcome isn't shown here: the chat keeps the decision under the id.
 */
import { StyleSheet, Text, View } from "react-native";
import { useStore } from "zustand";
import { isCode } from "@/core/api/errors";
import { userConfig } from "@/data/account/userConfig";
import { Button, Caption, Icon, InlineCard, Mono, showToast, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useSignedInService } from "@/services/useServices";
import type { AssistantAction } from "./action";
import type { AssistantChat } from "./assistantChat";
import { CONFIG_LABEL, type ConfigChange, configChanges, valueKey } from "./configChanges";
import { shownText } from "./keyOrRaw";

type Props = {
  id: string;
  action: AssistantAction;
  chat: AssistantChat;
  busy: boolean;
  onFailure: (error: unknown) => void;
};

/** Asks before an answer changes the user's settings, and shows what is set now. */
export function ConfirmCard({ id, action, chat, busy, onFailure }: Props) {
  const { color, type } = useTheme();
  const { t } = useT();
  const config = useSignedInService(userConfig);
  const record = useStore(config.store, (state) => state.record);
  // Worked out again on each render, so the old values follow the store when the record changes
  // while the card is open.
  const changes = configChanges(action.payload ?? {}, record) ?? [];
  const apply = () => {
    if (!record) return;
    // Passes on the very record that the lines were drawn from. A conflict gets its own message,
    // asking the reader to look at the values again before a new try; other errors go to the
    // caller.
    chat.apply(id, changes, config, record).catch((error: unknown) => {
      if (!isCode(error, "CONFLICT")) onFailure(error);
      else showToast(t("Settings changed elsewhere. Check them and try again."));
    });
  };
  // Cancel is blocked as well, so a change that is already being applied can't be marked as
  // canceled from here.
  const blocked = busy || !record;
  return (
    <InlineCard
      name={action.title}
      title={
        <View style={styles.head}>
          <Icon name="shield" size={18} color={color.warningText} />
          <Text style={[type.footnote, styles.warning, { color: color.warningText }]}>
            {t("Confirm before I change this")}
          </Text>
        </View>
      }
      body={
        <View style={styles.body}>
          <Text style={type.body}>{action.title}</Text>
          <Caption>{t("Applies to your account · all projects")}</Caption>
          {changes.map((change) => (
            <ChangeLine key={change.key} change={change} />
          ))}
        </View>
      }
    >
      <Button
        variant="secondary"
        title={t("Cancel")}
        disabled={blocked}
        onPress={() => chat.cancel(id)}
      />
      <Button variant="filled" title={t("Apply")} disabled={blocked} onPress={apply} />
    </InlineCard>
  );
}

function ChangeLine({ change: { key, from, to } }: { change: ConfigChange }) {
  const translator = useT();
  // Both sides take the same path, from valueKey to a shown text, and the order of the pair
  // decides which one stands before the arrow.
  const [before, after] = [from, to].map((value) => shownText(valueKey(key, value), translator));
  return (
    <View>
      <Caption>{translator.t(CONFIG_LABEL[key])}</Caption>
      <Mono lines={2}>{`${before}  →  ${after}`}</Mono>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: "row", alignItems: "center", gap: 8 },
  warning: { flex: 1, fontWeight: "600" },
  body: { gap: 8, paddingVertical: 8 },
});
