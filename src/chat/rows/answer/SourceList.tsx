import { StyleSheet, Text, View } from "react-native";
import { boxStyle, Pressable, pick, rippleOf, textStyle, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import type { WebSource } from "@/timeline/fold/eventPayloads";
import { oneLine } from "../../parts/oneLine";
import { pressedBg } from "../../parts/pressedBg";
import { useChatActions } from "../chatActions";
import { hostOf } from "./linkNames";
import { SourceDot } from "./SourceDot";

/** The pages that an answer draws on. */
export function SourceList({ sources }: { sources: readonly WebSource[] }) {
  const theme = useTheme();
  const { t } = useT();
  const { onLink } = useChatActions();
  const { root, parts } = pick(useSpec("chat-extras"), "source-chip");
  const { color, metrics } = theme;
  return (
    <View role="list" aria-label={t("Sources")} style={styles.list}>
      {sources.map(({ url = "", title }, index) => (
        <Pressable
          key={url || index}
          role="link"
          onPress={() => onLink(url)}
          ripple={rippleOf(theme)}
          style={({ pressed }) => [
            styles.row,
            { minHeight: metrics.hit },
            pressedBg(theme, pressed),
          ]}
        >
          <View style={[styles.row, boxStyle(root, theme, { size: "h" })]}>
            <SourceDot url={url} part={parts.letter} />
            <Text
              numberOfLines={1}
              style={[textStyle(root.text, theme), { color: color.textTertiary }]}
            >
              {hostOf(url)}
            </Text>
          </View>
          <Text numberOfLines={1} style={[styles.title, { color: color.textSecondary }]}>
            {oneLine(title ?? "")}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { marginTop: 2, marginBottom: 6 },
  row: { flexDirection: "row", alignItems: "center", gap: 8 },
  title: { flex: 1, fontSize: 13 },
});
