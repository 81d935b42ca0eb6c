import { memo, useRef } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { AgentText, browserStyle, Spinner, UserBubble, useMetrics, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { AnswerActions } from "./AnswerActions";
import type { AssistantChat } from "./assistantChat";
import type { AssistantItem } from "./chatItems";

type Props = {
  chat: AssistantChat;
  stored: readonly AssistantItem[];
  latest: readonly AssistantItem[];
  thinking: boolean;
  onFailure: (error: unknown) => void;
};

/** Questions and answers, at their end whenever something is added. */
export function Conversation({ chat, stored, latest, thinking, onFailure }: Props) {
  const { color, type } = useTheme();
  const { t } = useT();
  const { pageX } = useMetrics();
  const list = useRef<ScrollView>(null);
  const opened = useRef(false);
  const toEnd = () => {
    list.current?.scrollToEnd({ animated: opened.current });
    opened.current = true;
  };
  return (
    <ScrollView
      ref={list}
      tabIndex={0}
      onContentSizeChange={toEnd}
      // A keyboard that comes up would cover the end.
      onLayout={toEnd}
      nestedScrollEnabled
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
      contentContainerStyle={[styles.content, { paddingHorizontal: pageX }]}
    >
      {stored.length > 0 ? (
        // In a box of their own, finished answers aren’t laid out anew for each piece of the next.
        <View style={styles.items}>
          <Items chat={chat} items={stored} onFailure={onFailure} />
        </View>
      ) : null}
      <Items chat={chat} items={latest} onFailure={onFailure} />
      {thinking ? (
        <View role="status" style={styles.thinking}>
          <Spinner />
          <Text style={[type.footnote, { color: color.textSecondary }]}>{t("Thinking…")}</Text>
        </View>
      ) : null}
    </ScrollView>
  );
}

type ItemsProps = Pick<Props, "chat" | "onFailure"> & { items: readonly AssistantItem[] };

const Items = memo(function Items({ items, ...props }: ItemsProps) {
  return items.map((item) => <Item key={`${item.role} ${item.id}`} item={item} {...props} />);
});

type ItemProps = Omit<ItemsProps, "items"> & { item: AssistantItem };

const Item = memo(function Item({ item, chat, onFailure }: ItemProps) {
  const { text, actions } = item;
  if (item.role === "user") {
    return (
      <View style={styles.outOfSight}>
        <UserBubble>{text}</UserBubble>
      </View>
    );
  }
  return (
    <View style={[styles.answer, styles.outOfSight]}>
      {text ? <AgentText>{text}</AgentText> : null}
      {actions.length > 0 ? <AnswerActions item={item} chat={chat} onFailure={onFailure} /> : null}
    </View>
  );
});

const styles = StyleSheet.create({
  content: { gap: 16, paddingTop: 12, paddingBottom: 20 },
  items: { gap: 16 },
  answer: { gap: 12 },
  // The browser leaves out what can’t be seen, which would else cost time with each new piece.
  outOfSight: browserStyle({ contentVisibility: "auto", containIntrinsicSize: "auto 72px" }),
  thinking: { flexDirection: "row", alignItems: "center", gap: 8 },
});
