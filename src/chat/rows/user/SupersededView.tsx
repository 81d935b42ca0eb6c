import { memo, useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useLoadFor } from "@/common/load/useLoadFor";
import { boxStyle, Icon, pick, Spinner, textStyle, touchSlop, useSpec, useTheme } from "@/design";
import { counted } from "@/i18n/counted";
import { textKey } from "@/i18n/textKey";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { Markdown } from "../../markdown/Markdown";
import { Disclosure } from "../../parts/Disclosure";
import { PressRow } from "../../parts/PressRow";
import { chatErrorText } from "../../session/chatErrorText";
import { useChatActions } from "../chatActions";
import type { SupersededViewProps } from "../rowProps";
import { Bubble } from "./Bubble";
import { type DiscardedItem, fetchDiscarded } from "./discardedItems";

/** Replaces the messages that an edit discarded, and shows them when it is opened. */
export const SupersededView = memo(function SupersededView({ row }: SupersededViewProps) {
  const theme = useTheme();
  const { tf } = useT();
  const { sessionId } = useChatActions();
  const { head } = pick(useSpec("chat-extras"), "discarded").parts;
  const [open, setOpen] = useState(false);
  const [wanted, setWanted] = useState(false);
  const { api } = useServices();
  const {
    data: items,
    error,
    loading,
    reload,
  } = useLoadFor(wanted ? `${sessionId} ${row.fromSeq} ${row.newSeq}` : undefined, () =>
    fetchDiscarded(
      (page) => api.call("messaging.FetchMessages", { session_id: sessionId, ...page }),
      row,
    ),
  );

  const toggle = () => {
    // The first opening starts the call; a later one repeats it if it failed.
    if (!wanted) setWanted(true);
    else if (!open && !items && !loading) void reload();
    setOpen(!open);
  };
  const n = row.count;
  return (
    <View>
      <PressRow
        expanded={open}
        onPress={toggle}
        hitSlop={touchSlop(theme, { h: head?.h })}
        style={[styles.head, boxStyle(head, theme), { minHeight: head?.h }]}
      >
        <Icon name="pencil" size={13} color={theme.color.textTertiary} />
        <Text style={[styles.label, textStyle(head?.text, theme)]}>
          {tf(
            counted(
              n,
              textKey("Edited · {n} earlier item discarded"),
              textKey("Edited · {n} earlier items discarded"),
            ),
            { n },
          )}
        </Text>
        <Disclosure open={open} size={11} />
      </PressRow>
      {open ? <History items={items} error={loading ? undefined : error} /> : null}
    </View>
  );
});

function History({ items, error }: { items: DiscardedItem[] | undefined; error: unknown }) {
  const theme = useTheme();
  const translator = useT();
  const { root, parts } = pick(useSpec("chat-extras"), "discarded");
  const failed = error !== undefined;
  return (
    <View
      role="group"
      aria-label={translator.t("Discarded history")}
      style={[styles.panel, boxStyle(root, theme), !failed && styles.faded]}
    >
      {failed ? (
        <Text style={[textStyle(parts.head?.text, theme), { color: theme.color.dangerText }]}>
          {chatErrorText(error, translator)}
        </Text>
      ) : items ? (
        items.map(({ seq, role, text }) =>
          role === "user" ? (
            <View key={seq} style={styles.said}>
              <Bubble>{text}</Bubble>
            </View>
          ) : (
            <Markdown key={seq} markdown={text} />
          ),
        )
      ) : (
        <Spinner />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { alignSelf: "flex-start", maxWidth: "100%" },
  label: { flexShrink: 1 },
  panel: { marginTop: 6, marginBottom: 8, pointerEvents: "none" },
  faded: { opacity: 0.6 },
  said: { alignSelf: "flex-end", maxWidth: "80%" },
});
