/*
 * Puts the assistant's sheet together: a head with buttons for history and a new chat, one body,
 * and a foot for asking. State comes from useAssistant, and what the reader does goes back through
 * the methods of its chat. The body is the history, a conversation, a loading or error view, or
 * the intro. The foot is the composer for the current chat, a way back when an earlier chat is
 * viewed, and absent in the history.
 */
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { useInnerBack } from "@/common/navigation/useInnerBack";
import { SheetPage } from "@/common/views/SheetPage";
import {
  Button,
  Caption,
  Icon,
  IconButton,
  type IconName,
  Inset,
  StateView,
  showToast,
  useSheetKeyboardInset,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { AssistantComposer } from "./AssistantComposer";
import { AssistantHistory } from "./AssistantHistory";
import { AssistantIntro } from "./AssistantIntro";
import { Conversation } from "./Conversation";
import { useAssistant } from "./useAssistant";

/** Questions about the account, to somebody who knows it. */
export function AssistantSheet({ route }: ScreenProps<"Assistant">) {
  const { t, errText } = useT();
  const close = useCloseScreen();
  const { bottom } = useSafeAreaInsets();
  const { ref, inset, onLayout } = useSheetKeyboardInset(bottom);
  // Any view in the route other than "history", or no params at all, opens the chat.
  const assistant = useAssistant(route.params?.view === "history" ? "history" : "chat");
  const { chat, error } = assistant;
  const { view, status, viewed, draft, sending, resetting } = assistant.state;
  const { stored, latest, thinking } = assistant.shown;
  const inHistory = view === "history";
  // Failed questions, new chats and changes of settings all end up here as a toast; a failed load
  // has its own view in the body.
  const tell = (failure: unknown) => showToast(errText(failure));
  const ask = (text: string) => void chat.ask(text).catch(tell);

  useInnerBack(chat.toggleHistory, inHistory);

  // Thinking counts as talk, so the intro gives way to the conversation even while there is no
  // item to show.
  const talk = stored.length > 0 || latest.length > 0 || thinking;
  // The intro is what remains when no case below applies, and their order matters. History wins
  // over everything, and a conversation wins over loading and errors, so messages on screen aren't
  // replaced by a spinner.
  let body = <AssistantIntro status={status} plan={assistant.plan} onAsk={ask} />;
  if (inHistory) {
    body = (
      <AssistantHistory
        current={assistant.state.current}
        fallback={assistant.firstQuestion}
        onShow={chat.show}
      />
    );
  } else if (talk) {
    // The key makes a switch to another viewed chat mount a fresh Conversation, so nothing such as
    // the scroll position is carried over from the one before.
    body = (
      <Conversation
        key={viewed ?? ""}
        chat={chat}
        stored={stored}
        latest={latest}
        thinking={thinking}
        onFailure={tell}
      />
    );
  } else if (assistant.loading) {
    body = <StateView state="loading" />;
  } else if (!status && error !== undefined) {
    // An error replaces the intro only if there is no status either. With a status, the intro can
    // still say whether questions would be answered.
    body = <StateView state="error" error={errText(error)} onRetry={assistant.reload} icon />;
  }

  // The measured view must not be collapsed, or on Android the ref could have no native view to
  // measure. The draft lives in the assistant's state, so it outlasts the composer, which is
  // unmounted in the history and in earlier chats.
  return (
    <SheetPage
      title={inHistory ? t("History") : t("Assistant")}
      onClose={close}
      right={
        <>
          <HeadButton
            icon={inHistory ? "bubble" : "history"}
            label={inHistory ? t("Back to chat") : t("History")}
            onPress={chat.toggleHistory}
          />
          <HeadButton
            icon="compose"
            label={t("New chat")}
            onPress={() => void chat.newChat().catch(tell)}
          />
        </>
      }
    >
      <View
        ref={ref}
        collapsable={false}
        onLayout={onLayout}
        style={[styles.fill, { paddingBottom: inset }]}
      >
        <View style={styles.fill}>{body}</View>
        {inHistory ? null : (
          <View style={{ paddingBottom: bottom + 12 }}>
            {viewed ? (
              <EarlierChat onBack={() => chat.show()} />
            ) : (
              <AssistantComposer
                text={draft}
                onChange={chat.setDraft}
                busy={sending || resetting}
                onSend={() => void chat.askDraft().catch(tell)}
              />
            )}
          </View>
        )}
      </View>
    </SheetPage>
  );
}

type HeadButtonProps = { icon: IconName; label: string; onPress: () => void };

function HeadButton({ icon, label, onPress }: HeadButtonProps) {
  const { color } = useTheme();
  return (
    <IconButton
      label={label}
      icon={<Icon name={icon} size={22} color={color.textHeading} />}
      onPress={onPress}
    />
  );
}

/**
 * Stands in the composer's place, so that nothing can be typed while an earlier chat is open.
 * Calling show without an id is what leads back.
 */
function EarlierChat({ onBack }: { onBack: () => void }) {
  const { t } = useT();
  return (
    <Inset gap style={styles.earlier}>
      <Caption center>
        {t("This is an earlier chat. New questions go to your current chat.")}
      </Caption>
      <Button variant="secondary" title={t("Back to current chat")} onPress={onBack} />
    </Inset>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  earlier: { alignItems: "center", paddingTop: 12 },
});
