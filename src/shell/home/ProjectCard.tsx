/*
 * Shows one project as a card that can be pressed: icon and name, a spinner with a count while
 * sessions run, and a line of weekly commits drawn by `Spark`. It holds no data of its own; the
 * caller passes in the figures and the press handler. The box is chosen from two home specs, while
 * the inner sizes come from the shell spec.
 */
import { StyleSheet, Text, View } from "react-native";
import {
  boxStyle,
  Icon,
  type IconName,
  LARGE_LETTERS,
  Pressable,
  pick,
  rippleOf,
  Spinner,
  useLargeLetters,
  useShellSpec,
  useSpec,
  useTheme,
} from "@/design";
import { useT } from "@/i18n/useT";
import { Spark } from "./Spark";

export type ProjectCardProps = {
  name: string;
  icon: IconName;
  /** How many of its sessions run. */
  running: number;
  /** Commits of each week, oldest first. */
  activity: readonly number[];
  onPress: () => void;
};

export function ProjectCard({ name, icon, running, activity, onPress }: ProjectCardProps) {
  const theme = useTheme();
  const { t } = useT();
  const { color } = theme;
  const look = useShellSpec().card;
  const task = pick(useSpec("home-card"), "task").root;
  // Its root forms the box only if it has a background, otherwise `task` does. The width is taken
  // from `task` either way.
  const card = pick(useSpec("home-today"), "card");
  const large = useLargeLetters();
  // The width follows `boxStyle` so that it wins over one set there. With large letters, a width
  // of 200 and a factor of 1.5 would give 300.
  const box = [
    styles.card,
    boxStyle(card.root.background ? card.root : task, theme),
    { width: task.w && (large ? LARGE_LETTERS : 1) * task.w },
  ];

  // The running count is positioned absolutely, so the name and the line stay put when it comes or
  // goes.
  return (
    <Pressable
      role="button"
      aria-label={name}
      onPress={onPress}
      ripple={rippleOf(theme, undefined, "strong")}
      style={({ pressed }) => [...box, pressed && theme.skin === "ios" && styles.pressed]}
    >
      <View
        style={[
          styles.row,
          { gap: look.nameGap, paddingRight: look.namePadRight, marginBottom: look.nameBottom },
        ]}
      >
        <Icon name={icon} size={look.nameIcon} color={color.textSecondary} />
        <Text
          numberOfLines={large ? 2 : 1}
          style={[
            styles.name,
            // Chinese names would else make their cards higher.
            { fontSize: look.nameSize, lineHeight: look.nameSize * 1.2, color: color.textHeading },
          ]}
        >
          {name}
        </Text>
      </View>
      {running > 0 ? (
        <View
          aria-label={`${running} ${t("Running")}`}
          style={[
            styles.row,
            styles.running,
            { top: look.runTop, right: look.runRight, gap: look.runGap },
          ]}
        >
          <Spinner size={card.parts.spin?.w ?? 11} />
          <Text
            maxFontSizeMultiplier={LARGE_LETTERS}
            style={[styles.count, { fontSize: look.runSize, color: color.textSecondary }]}
          >
            {running}
          </Text>
        </View>
      ) : null}
      <Spark data={activity} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { overflow: "hidden" },
  pressed: { opacity: 0.8 },
  row: { flexDirection: "row", alignItems: "center" },
  name: { flexShrink: 1, fontWeight: "500" },
  running: { position: "absolute" },
  count: { fontWeight: "500", fontVariant: ["tabular-nums"] },
});
