/*
 * Puts a session's side chat on screen: a notice, the scrolling turns and the message box.
 * useSideChat supplies the turns and the send, retry and stop actions, which are passed down to
 * the turns and the bar. Until the chat is ready a spinner is shown, or, if opening failed, an
 * error view in place of everything else. The space at the bottom is made of a margin under the
 * bar and the keyboard's inset.
 */
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { LateSpinner } from "@/common/views/LateSpinner";
import { useFollowedEnd } from "@/common/views/useFollowedEnd";
import { StateView, useSheetKeyboardInset, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useGutter } from "../parts/useGutter";
import { useOpenLink } from "../rows/useOpenLink";
import { SideChatBar } from "./SideChatBar";
import { Turn } from "./Turn";
import { useSideChat } from "./useSideChat";

const SIDE_CHAT_GAP = 20;

/** Below the bar, where the window's own edge leaves it less. */
const sideChatBottomMargin = (inset: number) => Math.max(SIDE_CHAT_GAP, inset);
/** How much of that margin the keyboard may cover. */
const sideChatKeyboardReserve = (inset: number) => sideChatBottomMargin(inset) - SIDE_CHAT_GAP;

/** Questions about a session that don't disturb it. */
export function SideChatView({ sessionId }: { sessionId: string }) {
  const { type } = useTheme();
  const { t } = useT();
  const { bottom } = useSafeAreaInsets();
  const gutter = useGutter();
  const onLink = useOpenLink(sessionId);
  // The margin under the bar is the larger of 20 and the bottom inset, and what exceeds 20 is the
  // reserve. With an inset of 34 the margin is 34 and the keyboard may cover 14 of it, which
  // leaves 20; with an inset of 0 the reserve is 0.
  const { ref, inset, onLayout } = useSheetKeyboardInset(sideChatKeyboardReserve(bottom));
  const { turns, openError, ready, running, send, retry, stop } = useSideChat(sessionId);
  const followedEnd = useFollowedEnd(turns.length);

  // The error takes over only while the chat isn't ready, so turns of an open chat stay visible.
  // This return has to come after the hooks above, which must run on every render.
  if (openError !== undefined && !ready) {
    return (
      <StateView state="error" icon title={t("Couldn’t open a side chat")} error={openError} />
    );
  }
  return (
    <View
      ref={ref}
      collapsable={false}
      onLayout={onLayout}
      style={[styles.fill, { paddingHorizontal: gutter, paddingBottom: inset }]}
    >
      <Text style={[type.footnote, styles.note]}>
        {t("Side chats are temporary and disappear when you close the app.")}
      </Text>
      <View style={styles.fill}>
        {/* Not upside down as a chat is: Android's sheet would move against the finger. */}
        <ScrollView
          {...followedEnd}
          tabIndex={0}
          nestedScrollEnabled
          keyboardDismissMode="interactive"
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.content}
        >
          {turns.map((turn) => (
            <Turn
              key={turn.client_msg_id}
              turn={turn}
              busy={running}
              onRetry={retry}
              onLink={onLink}
            />
          ))}
        </ScrollView>
        {ready ? null : <LateSpinner />}
      </View>
      <SideChatBar
        sessionId={sessionId}
        ready={ready}
        running={running}
        onSend={(text) => void send(text)}
        onStop={stop}
      />
      <View style={{ height: sideChatBottomMargin(bottom) }} />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  note: { paddingTop: 12, paddingBottom: 4 },
  content: { gap: SIDE_CHAT_GAP, paddingVertical: SIDE_CHAT_GAP },
});
