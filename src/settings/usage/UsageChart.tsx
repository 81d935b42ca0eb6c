import { useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { fmtTokens } from "@/common/format/quantities";
import { sliderProps } from "@/common/gestures/sliderProps";
import { dateMsg } from "@/core/days";
import { DotBars, LARGE_LETTERS, useMetrics, useShellSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { bucketUnit, parseYmd, rangeLabel, type UsageRange } from "./usageDays";
import {
  metricOf,
  sumCounts,
  type UsageChartBucket,
  type UsageCounts,
  type UsageMetric,
} from "./usageRows";
import { fmtCost } from "./usageTexts";

type Props = { bars: readonly UsageChartBucket[]; range: UsageRange; metric: UsageMetric };

/**
 * The total over a chart of it, or the bar that is picked there. Give it another key for another range
 * or metric: the pick belongs to one chart. It is held here, so that a finger on the chart redraws
 * nothing else.
 */
export function UsageChart({ bars, range, metric }: Props) {
  const { color } = useTheme();
  const { t, zhEn } = useT();
  const look = useShellSpec().usage;
  const { rowX } = useMetrics();
  const [pick, setPick] = useState<number | null>(null);
  const picked = pick === null ? undefined : bars[pick];

  const textOf = ({ tokens, cost, uncosted }: UsageCounts) =>
    metric === "cost" ? fmtCost(cost, uncosted) : fmtTokens(tokens);
  const dateOf = (date: string) => zhEn(dateMsg(parseYmd(date)));
  const days = picked && [...new Set([picked.start, picked.end])].map(dateOf).join(" – ");
  // Whoever moves through the bars finds the total beyond the last one.
  const all = bars.length;
  const total = textOf(sumCounts(bars));
  // Chinese lines would be higher by themselves.
  const small = { fontSize: look.k, lineHeight: 18, color: color.textTertiary };

  return (
    <View style={{ paddingHorizontal: rowX, paddingTop: 16, paddingBottom: 14 }}>
      <Text style={[styles.caption, small]}>
        {metric === "cost" ? t("Cost") : t("Token usage")}
      </Text>
      <View style={styles.figure}>
        <Text
          maxFontSizeMultiplier={LARGE_LETTERS}
          style={[
            styles.amount,
            {
              fontSize: look.sum,
              lineHeight: look.sum + 4,
              letterSpacing: look.sumLs,
              color: color.textHeading,
            },
          ]}
        >
          {picked ? textOf(picked) : total}
        </Text>
        {metric === "tokens" ? (
          <Text
            maxFontSizeMultiplier={LARGE_LETTERS}
            style={{ fontSize: look.unit, color: color.textTertiary }}
          >
            tokens
          </Text>
        ) : null}
      </View>
      <DotBars
        values={bars.map((bar) => metricOf(bar, metric))}
        pick={pick}
        onPick={setPick}
        access={sliderProps({
          label: `${t(rangeLabel(range))} · ${total}`,
          text: picked ? `${days} · ${textOf(picked)}` : t(bucketUnit(range)),
          value: pick ?? all,
          max: all,
          onChange: (next) => setPick(next === all ? null : next),
        })}
      />
      <View style={styles.foot}>
        {picked ? (
          <Text style={[small, styles.picked, { color: color.textHeading }]}>{days}</Text>
        ) : (
          <Text style={small}>{t(rangeLabel(range))}</Text>
        )}
        <Text style={small}>{t(bucketUnit(range))}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  caption: { fontWeight: "500" },
  figure: { flexDirection: "row", alignItems: "baseline", gap: 8, marginTop: 4 },
  amount: { fontWeight: "600", fontVariant: ["tabular-nums"] },
  foot: {
    flexDirection: "row",
    flexWrap: "wrap",
    justifyContent: "space-between",
    columnGap: 12,
    marginTop: 10,
  },
  picked: { fontWeight: "500", fontVariant: ["tabular-nums"] },
});
