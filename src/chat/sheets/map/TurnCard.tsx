import { StyleSheet, Text, View } from "react-native";
import { Button, useMetrics, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { NavTurn } from "../../list/navTurns";
import { inlineText } from "../../markdown/nodes";
import { parseInline } from "../../markdown/parseInline";
import { MsCard } from "../model/ms/MsCard";
import { REPLY_LINE, TEXT_LINE } from "./cardLines";

type Props = {
  turn: NavTurn;
  /** How many lines there is room for. */
  lines: { text: number; reply: number };
  onJump: () => void;
};

/** What was asked and answered in the selected turn. */
export function TurnCard({ turn, lines, onJump }: Props) {
  const { color, type } = useTheme();
  const { rowX } = useMetrics();
  const { t } = useT();
  return (
    <MsCard first>
      <View style={[styles.card, { paddingHorizontal: rowX }]}>
        <View style={{ minHeight: lines.text * TEXT_LINE + 4 + lines.reply * REPLY_LINE }}>
          <Text numberOfLines={lines.text} style={[type.body, styles.text]}>
            {turn.text}
          </Text>
          <Text
            numberOfLines={lines.reply}
            style={[type.alertBody, styles.reply, !turn.reply && { color: color.textTertiary }]}
          >
            {turn.reply ? plain(turn.reply) : t("No reply in this turn yet")}
          </Text>
        </View>
        <Button variant="filled" title={t("Jump to this turn")} onPress={onJump} />
      </View>
    </MsCard>
  );
}

/** Without emphasis and links, and without empty lines: there is room for a few words only. */
const plain = (markdown: string) => inlineText(parseInline(markdown)).replace(/\n\s*/g, "\n");

const styles = StyleSheet.create({
  card: { gap: 12, paddingVertical: 12 },
  text: { lineHeight: TEXT_LINE, fontWeight: "500" },
  reply: { lineHeight: REPLY_LINE, marginTop: 4 },
});
