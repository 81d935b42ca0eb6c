/*
 * Shows today's tokens as a card with a total, statistics and a ring of the models' shares. Three
 * cases run through the rendering: usage not known yet, known but zero, and above zero. `used` is
 * set only in the last case and feeds both `UsageStats` and `ModelRing`. The head and the total
 * are separate touch targets that call the same `onOpen`.
 */
import { StyleSheet, Text, View } from "react-native";
import { fmtTokens } from "@/common/format/quantities";
import {
  boxStyle,
  Icon,
  Pressable,
  pick,
  rippleOf,
  SplitLine,
  useShellSpec,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { ModelRing } from "./ModelRing";
import { UsageStats } from "./UsageStats";
import type { TodaysUsage } from "./useUsageToday";

export type UsageCardProps = {
  /** Nothing while it isn't known. */
  usage?: TodaysUsage;
  /** How many sessions were active today; nothing while that isn't known. */
  sessions?: number;
  onOpen: () => void;
};

export function UsageCard({ usage, sessions, onOpen }: UsageCardProps) {
  const theme = useTheme();
  const { t } = useT();
  const { color } = theme;
  const look = useShellSpec().usage;
  const { root } = pick(useSpec("home-today"), "plate");
  // With 0 tokens `usage` is set and `used` isn't: the card shows the zero, a hint takes the place
  // of the statistics, and the ring gets an empty list.
  const used = usage && usage.tokens > 0 ? usage : undefined;
  // Labels the total's touch target as one phrase. It is withheld there while `usage` is
  // undefined, since "No usage yet today" would claim something that isn't known.
  const label = used ? `${fmtTokens(used.tokens)} tokens · ${t("Today")}` : t("No usage yet today");

  // The shell's padding is put in after `root` and so replaces the spec's own. A dash in a
  // different colour keeps an unknown amount apart from a real zero.
  return (
    <View
      style={[styles.card, boxStyle({ ...root, padding: look.padding }, theme, { margin: true })]}
    >
      <Pressable
        role="button"
        onPress={onOpen}
        ripple={rippleOf(theme, undefined, "strong")}
        style={({ pressed }) => [
          styles.head,
          { minHeight: look.headMin },
          pressed && theme.skin === "ios" && styles.pressed,
        ]}
      >
        <Text style={[styles.name, { fontSize: look.k, color: color.textTertiary }]}>
          {t("Used today")}
        </Text>
        <Icon name="chevron" size={look.chev} color={color.textQuaternary} />
      </Pressable>
      <View style={[styles.body, { gap: look.colGap, minHeight: look.bodyMin }]}>
        <SplitLine
          start={
            <Pressable role="button" aria-label={usage && label} onPress={onOpen}>
              <View style={styles.total}>
                <Text
                  style={[
                    styles.amount,
                    {
                      fontSize: look.sum,
                      lineHeight: look.sum,
                      letterSpacing: look.sumLs,
                      color: usage ? color.textHeading : color.textQuaternary,
                    },
                  ]}
                >
                  {usage ? fmtTokens(usage.tokens) : "—"}
                </Text>
                <Text style={{ fontSize: look.unit, color: color.textTertiary }}>tokens</Text>
              </View>
              {used ? <UsageStats usage={used} sessions={sessions} /> : null}
              {usage && !used ? (
                <Text
                  style={{
                    marginTop: look.metaTop,
                    fontSize: look.stat,
                    color: color.textSecondary,
                  }}
                >
                  {t("Starts counting with your first session")}
                </Text>
              ) : null}
            </Pressable>
          }
        >
          <ModelRing parts={used?.mix ?? []} />
        </SplitLine>
      </View>
    </View>
  );
}

/**
 * In `total` the unit can move below the amount when both don't fit on one line.
 */
const styles = StyleSheet.create({
  card: { overflow: "hidden" },
  head: { flexDirection: "row", alignItems: "center" },
  name: { flex: 1, fontWeight: "500" },
  body: { flexDirection: "row", alignItems: "center", marginTop: 2 },
  total: { flexDirection: "row", flexWrap: "wrap", alignItems: "baseline", gap: 8 },
  amount: { fontWeight: "600" },
  pressed: { opacity: 0.6 },
});
