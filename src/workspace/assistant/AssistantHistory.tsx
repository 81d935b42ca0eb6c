/*
 * Loads the list of assistant chats and shows each as a row that hands its id to onShow. The
 * current chat is taken out of the loaded list and put in front, or made up from its first
 * question when the list doesn't have it. Loading and error views appear only as long as there is
 * no data.
 */
import { StyleSheet, Text } from "react-native";
import { MINUTE, relativeTime, timeText } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { useCall } from "@/common/load/useCall";
import { SheetList } from "@/common/views/SheetList";
import {
  Icon,
  Pressable,
  rippleOf,
  SplitLine,
  StateView,
  useLargeLetters,
  useMetrics,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { historyTitle } from "./assistantTexts";
import { shownText } from "./keyOrRaw";

type Props = {
  /** The chat that questions go to, if there is one. */
  current: string | undefined;
  /** Its title as long as the service has none for it. */
  fallback: string | undefined;
  onShow: (sessionId: string) => void;
};

/** The user's chats with the assistant, the current one first. */
export function AssistantHistory({ current, fallback, onShow }: Props) {
  const translator = useT();
  const { t, errText } = translator;
  const now = useNow(MINUTE);
  const { data, error, reload } = useCall("session.ListAssistantSessions", { page: { limit: 50 } });
  // Data goes before error: once a list is there, it stays on screen even if an error is set as
  // well.
  if (!data) {
    return error === undefined ? (
      <StateView state="loading" />
    ) : (
      <StateView state="error" error={errText(error)} onRetry={reload} icon />
    );
  }

  // A reply without items counts as an empty list. With no current chat to put in front, that
  // brings up the empty view.
  const chats = (data.items ?? []).map(({ session_id, title, last_active_at }) => ({
    id: session_id,
    title: historyTitle(title),
    time: timeText(relativeTime(last_active_at, now), now, translator),
  }));
  // Looks through the loaded chats only, of which one page of at most 50 is asked for.
  const listed = data.items?.find(({ session_id }) => session_id === current);
  // With current "c" in the list, its title there is handed over along with the fallback. Not in
  // the list, it still gets a row if there is a fallback, and none otherwise. Its time reads "now"
  // whatever the service says.
  const first =
    current && (listed || fallback)
      ? [{ id: current, title: historyTitle(listed?.title, fallback), time: t("now") }]
      : [];
  // The current chat is filtered out of the rest, or its id would occur twice among the keys.
  return (
    <SheetList
      data={[...first, ...chats.filter(({ id }) => id !== current)]}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => (
        <HistoryRow
          title={shownText(item.title, translator)}
          time={item.time}
          onPress={() => onShow(item.id)}
        />
      )}
      ListEmptyComponent={
        <StateView
          state="empty"
          icon="bubble"
          title={t("No earlier chats")}
          empty={t("Questions you ask the assistant are kept here.")}
        />
      }
    />
  );
}

type RowProps = { title: string; time: string; onPress: () => void };

function HistoryRow({ title, time, onPress }: RowProps) {
  const theme = useTheme();
  const { color, type, fonts } = theme;
  const { pageX } = useMetrics();
  const large = useLargeLetters();
  return (
    <Pressable
      role="button"
      onPress={onPress}
      ripple={rippleOf(theme)}
      style={[styles.row, { paddingHorizontal: pageX }]}
    >
      <Icon name="bubble" size={18} color={color.textTertiary} />
      <SplitLine
        start={
          <Text numberOfLines={large ? 2 : 1} style={type.body}>
            {title}
          </Text>
        }
      >
        <Text style={[styles.time, { fontFamily: fonts.mono, color: color.textTertiary }]}>
          {time}
        </Text>
      </SplitLine>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: "row", alignItems: "center", gap: 12, minHeight: 52, paddingVertical: 8 },
  time: { fontSize: 12 },
});
