import { StyleSheet, Text, View } from "react-native";
import { useReduceMotion } from "@/common/gestures/useReduceMotion";
import {
  boxStyle,
  Icon,
  type IconName,
  LARGE_LETTERS,
  pick,
  picture,
  type Theme,
  Turning,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { ringOf, ringWidth } from "../../parts/outlined";

type Color = keyof Theme["color"];
type Mark = { icon: IconName; size: number; color: Color; ground: Color };

const MARKS: ReadonlyMap<string | undefined, Mark> = new Map([
  ["completed", { icon: "check", size: 11, color: "onAccent", ground: "successDot" }],
  ["failed", { icon: "close", size: 10, color: "onAccent", ground: "dangerDot" }],
  ["skipped", { icon: "minus", size: 11, color: "textTertiary", ground: "fillStrong" }],
]);

type Props = { status: string | undefined; position: number; live: boolean };

/** The status of a plan's item; one that isn't done yet shows its number. */
export function PlanBadge({ status, position, live }: Props) {
  const theme = useTheme();
  const { t } = useT();
  const { badge, badgeRun } = pick(useSpec("run-plan")).parts;
  const { color } = theme;
  const mark = MARKS.get(status);
  const box = [styles.badge, boxStyle(badge, theme, { size: true })];
  if (mark) {
    return (
      <View style={[box, { backgroundColor: color[mark.ground] }]}>
        <Icon name={mark.icon} size={mark.size} color={color[mark.color]} />
      </View>
    );
  }
  const active = status === "in_progress";
  const atWork = active && live;
  return (
    <View
      {...(atWork && picture(t("In progress")))}
      style={[box, ringOf(badgeRun, active ? color.fillStrong : color.border)]}
    >
      <Text
        maxFontSizeMultiplier={LARGE_LETTERS}
        style={[styles.number, { color: color.textTertiary }]}
      >
        {position}
      </Text>
      {atWork ? (
        <BadgeArc size={badge?.w ?? badge?.h ?? 18} ring={ringWidth(badgeRun) ?? 1.5} />
      ) : null}
    </View>
  );
}

/** The arc that circles the badge of the item in progress. */
function BadgeArc({ size, ring }: { size: number; ring: number }) {
  const { color } = useTheme();
  const still = useReduceMotion();
  const arc = [
    styles.arc,
    { width: size, height: size, borderRadius: size / 2, borderWidth: ring },
    { borderTopColor: color.textHeading },
  ];
  return still ? <View style={arc} /> : <Turning msPerTurn={900} style={arc} />;
}

const styles = StyleSheet.create({
  badge: { alignItems: "center", justifyContent: "center" },
  number: { fontSize: 9.5, lineHeight: 12 },
  arc: {
    position: "absolute",
    top: 0,
    left: 0,
    borderColor: "transparent",
    pointerEvents: "none",
  },
});
