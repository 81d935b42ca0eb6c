import { StyleSheet, Text, View } from "react-native";
import { Circle, Svg } from "react-native-svg";
import { LARGE_LETTERS, picture, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { resetWhen, type UsageRing } from "./rateWindows";

const SIZE = 88;
const CENTRE = { cx: 36, cy: 36, r: 30, fill: "none", strokeWidth: 7 };
const AROUND = 2 * Math.PI * CENTRE.r;

/** How much of a subscription is left, side by side for each span of time that it is limited by. */
export function UsageRings({ rings, now }: { rings: readonly UsageRing[]; now: number }) {
  const { color } = useTheme();
  return (
    <View style={styles.rings}>
      {rings.map((ring, index) => (
        <View key={ring.kind} style={styles.cell}>
          {index > 0 ? (
            <View style={[styles.separator, { backgroundColor: color.separator }]} />
          ) : null}
          <Ring ring={ring} now={now} />
        </View>
      ))}
    </View>
  );
}

/** The arc is what is left, and shrinks as the subscription is used. */
function Ring({ ring, now }: { ring: UsageRing; now: number }) {
  const translator = useT();
  const { t, tf } = translator;
  const { color } = useTheme();
  const { used, left, warn } = ring;
  const label = t(ring.label);
  const time = resetWhen(ring.resetsAt, now, translator);
  const resets = time && tf("Resets {time}", { time });
  const share = left === undefined ? "—" : tf("{n}% left", { n: left });
  return (
    <View
      {...picture([label, share, resets].filter(Boolean).join(" · "))}
      accessible
      style={styles.ring}
    >
      <View style={styles.drawing}>
        <Svg width={SIZE} height={SIZE} viewBox="0 0 72 72">
          <Circle {...CENTRE} stroke={color.fillStrong} />
          {left ? (
            <Circle
              {...CENTRE}
              stroke={warn ? color.warningDot : color.accent}
              strokeLinecap="round"
              strokeDasharray={[(AROUND * left) / 100, AROUND]}
              transform="rotate(-90 36 36)"
            />
          ) : null}
        </Svg>
        <View style={styles.middle}>
          <Text
            maxFontSizeMultiplier={LARGE_LETTERS}
            style={[styles.figure, { color: warn ? color.warningText : color.textHeading }]}
          >
            {left ?? "—"}
            {left === undefined ? null : <Text style={styles.percent}>%</Text>}
          </Text>
          <Text
            maxFontSizeMultiplier={LARGE_LETTERS}
            style={[styles.left, { color: color.textTertiary }]}
          >
            {t("Left")}
          </Text>
        </View>
      </View>
      <Text style={[styles.label, { color: color.textPrimary }]}>{label}</Text>
      {used === undefined ? null : (
        <Text style={[styles.note, { color: color.textTertiary }]}>
          {tf("{n}% used", { n: used })}
        </Text>
      )}
      {resets ? <Text style={[styles.note, { color: color.textTertiary }]}>{resets}</Text> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  rings: { flexDirection: "row" },
  cell: { flex: 1, flexDirection: "row" },
  separator: { width: StyleSheet.hairlineWidth, marginTop: 18, marginBottom: 16 },
  ring: {
    flex: 1,
    alignItems: "center",
    gap: 2,
    paddingTop: 18,
    paddingBottom: 16,
    paddingHorizontal: 8,
  },
  drawing: { width: SIZE, height: SIZE, marginBottom: 6 },
  middle: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
  figure: { fontSize: 22, lineHeight: 26, fontWeight: "600", fontVariant: ["tabular-nums"] },
  percent: { fontSize: 13 },
  left: { fontSize: 11, lineHeight: 13 },
  label: { fontSize: 15 },
  note: { fontSize: 12, textAlign: "center" },
});
