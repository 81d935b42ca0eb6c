/*
 * Shows a chat as one scrolling column: finished items first, then those of the latest exchange,
 * then a line while the assistant is thinking. Finished items are grouped into stretches, while
 * the latest ones are rendered directly, as they may still change. Each item ends up as a user's
 * bubble or as an answer with its actions.
 */
import { memo } from "react";
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { useFollowedEnd } from "@/common/views/useFollowedEnd";
import {
  AgentText,
  leftOut,
  Spinner,
  UserBubble,
  useAnnounced,
  useMetrics,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { AnswerActions } from "./AnswerActions";
import type { AssistantChat } from "./assistantChat";
import { type AssistantItem, questionsIn } from "./chatItems";

type Props = {
  chat: AssistantChat;
  stored: readonly AssistantItem[];
  latest: readonly AssistantItem[];
  thinking: boolean;
  onFailure: (error: unknown) => void;
};

/** Questions and answers. A new question is followed, whatever was being read. */
export function Conversation({ chat, stored, latest, thinking, onFailure }: Props) {
  const { color, type } = useTheme();
  const { t } = useT();
  const { pageX } = useMetrics();
  // Counts questions and not items, so a growing answer leaves the number alone. Two stored
  // questions and one new make 3, and it stays 3 when the new one moves from latest to stored.
  const followedEnd = useFollowedEnd(questionsIn(stored) + questionsIn(latest));
  // Either false or the translated words, so that what is announced and what is shown are the
  // same.
  const thinks = thinking && t("Thinking…");
  useAnnounced(thinks);
  return (
    <ScrollView
      {...followedEnd}
      tabIndex={0}
      nestedScrollEnabled
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
      contentContainerStyle={[styles.content, { paddingHorizontal: pageX }]}
    >
      <Stretches chat={chat} items={stored} onFailure={onFailure} />
      <Items chat={chat} items={latest} onFailure={onFailure} />
      {thinks ? (
        <View style={styles.thinking}>
          <Spinner />
          <Text style={[type.footnote, { color: color.textSecondary }]}>{thinks}</Text>
        </View>
      ) : null}
    </ScrollView>
  );
}

type ItemsProps = Pick<Props, "chat" | "onFailure"> & { items: readonly AssistantItem[] };

const STRETCH_ITEMS = 20;

/** What is finished, in stretches: for each piece of the next answer the browser looks at a few of them only. */
const Stretches = memo(function Stretches({ items, ...props }: ItemsProps) {
  // For 45 items the starts are 0, 20 and 40, and the last stretch holds 5. As items are added at
  // the end, earlier stretches keep their keys and contents.
  const starts = Array.from(
    { length: Math.ceil(items.length / STRETCH_ITEMS) },
    (_, at) => at * STRETCH_ITEMS,
  );
  return starts.map((start) => (
    <View key={start} style={styles.stretch}>
      <Items items={items.slice(start, start + STRETCH_ITEMS)} {...props} />
    </View>
  ));
});

const Items = memo(function Items({ items, ...props }: ItemsProps) {
  // The role is part of the key, so a question and an answer with the same id don't clash.
  return items.map((item) => <Item key={`${item.role} ${item.id}`} item={item} {...props} />);
});

type ItemProps = Omit<ItemsProps, "items"> & { item: AssistantItem };

/**
 * Memo compares by reference, so an answer that has grown must come as a new object to be drawn
 * again.
 */
const Item = memo(function Item({ item, chat, onFailure }: ItemProps) {
  const { text, actions } = item;
  if (item.role === "user") {
    return <UserBubble>{text}</UserBubble>;
  }
  return (
    <View style={styles.answer}>
      {text ? <AgentText>{text}</AgentText> : null}
      {actions.length > 0 ? <AnswerActions item={item} chat={chat} onFailure={onFailure} /> : null}
    </View>
  );
});

/**
 * Content and stretch need the same gap, or the borders between stretches would show as uneven
 * spacing.
 */
const styles = StyleSheet.create({
  content: { gap: 16, paddingTop: 12, paddingBottom: 20 },
  stretch: { gap: 16, ...leftOut(1600) },
  answer: { gap: 12 },
  thinking: { flexDirection: "row", alignItems: "center", gap: 8 },
});
