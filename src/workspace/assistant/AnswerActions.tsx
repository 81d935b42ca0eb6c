/*
 * Turns the actions of one answer into rows beneath it. A proposed change of settings becomes a
 * confirm card and, once decided, a single line with the outcome, while the other kinds become
 * rows that are followed on press. Decisions are read from the chat's store under an id made of
 * item and position, so the components hold none of that state themselves. Failures of a change go
 * up through onFailure.
 */
import { CommonActions } from "@react-navigation/native";
import { StyleSheet, Text } from "react-native";
import { useStore } from "zustand";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useNavigation } from "@/common/navigation/useNavigation";
import { Icon, Pressable, rippleOf, showToast, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { AssistantAction } from "./action";
import type { AssistantChat } from "./assistantChat";
import { ConfirmCard } from "./ConfirmCard";
import type { AssistantItem } from "./chatItems";
import { DecisionLine } from "./DecisionLine";
import { pageTarget } from "./pageTarget";

type Props = { item: AssistantItem; chat: AssistantChat; onFailure: (error: unknown) => void };

/** What an answer offers to do, in its order. */
export function AnswerActions({ item, chat, onFailure }: Props) {
  return item.actions.map((action, index) => {
    // Serves as React key and, for a change, as decision id too: the second action of item "a" is
    // "a#1". An action's place in its answer must therefore stay the same.
    const key = `${item.id}#${index}`;
    if (action.kind !== "apply_config") return <FollowRow key={key} action={action} />;
    // The rest of the answer may still change what the reader thinks of it.
    if (item.live) return null;
    return <Change key={key} id={key} action={action} chat={chat} onFailure={onFailure} />;
  });
}

type ChangeProps = Omit<Props, "item"> & { id: string; action: AssistantAction };

function Change({ id, chat, ...props }: ChangeProps) {
  const { t } = useT();
  // Undefined until the reader has chosen, which leads to the card below; "busy" leads there too,
  // with the buttons disabled.
  const decision = useStore(chat.store, ({ decisions }) => decisions[id]);
  if (decision === "ok") {
    return <DecisionLine done>{t("Changed · Settings → Models & keys")}</DecisionLine>;
  }
  if (decision === "cancel") {
    return <DecisionLine>{t("Canceled · nothing changed")}</DecisionLine>;
  }
  return <ConfirmCard id={id} chat={chat} busy={decision === "busy"} {...props} />;
}

function FollowRow({ action: { kind, title, route } }: { action: AssistantAction }) {
  const theme = useTheme();
  const { color, type } = theme;
  const { t } = useT();
  const close = useCloseScreen();
  const navigation = useNavigation();
  const follow = () => {
    // Neither this case nor a route without a page closes the sheet, so the reader stays in the
    // chat.
    if (kind !== "open_page") {
      showToast(t("Not available on mobile yet"));
      return;
    }
    const page = pageTarget(route);
    if (!page) {
      showToast(t("Open this on the web or desktop app"));
      return;
    }
    // Else the page would lie above the open sheet.
    close();
    navigation.dispatch(CommonActions.navigate(page.name, page.params));
  };
  return (
    <Pressable
      role="button"
      onPress={follow}
      ripple={rippleOf(theme)}
      style={[styles.row, { borderColor: color.separator }]}
    >
      <Icon name="turnRight" size={18} color={color.accentText} />
      <Text style={[type.body, styles.title, { color: color.accentText }]}>{title}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    minHeight: 48,
    paddingVertical: 8,
    borderTopWidth: StyleSheet.hairlineWidth,
  },
  title: { flex: 1 },
});
