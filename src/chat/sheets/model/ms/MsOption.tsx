import type { ReactNode } from "react";
import { StyleSheet, Text, View } from "react-native";
import {
  Check,
  Icon,
  type IconName,
  Pressable,
  rippleOf,
  Tag,
  tagColors,
  useShownChoice,
  useTheme,
} from "@/design";
import { pressedBg } from "../../../parts/pressedBg";
import { useRowBox } from "./MsRow";

export type MsOptionProps = {
  title: string;
  /** Beside the title. */
  pills?: ReactNode;
  sub?: string;
  /** The sub line tells of a problem. */
  warn?: boolean;
  logo?: IconName;
  selected?: boolean;
  disabled?: boolean;
  /** With room for a title and two lines. */
  tall?: boolean;
  checkSize?: number;
  /** Beside the option: a press on it picks nothing. */
  trailing?: ReactNode;
  onPress?: () => void;
};

/** One of a card's choices. */
export function MsOption({
  title,
  sub,
  logo,
  selected = false,
  disabled,
  ...props
}: MsOptionProps) {
  const theme = useTheme();
  const { color, type } = theme;
  const box = useRowBox();
  const row = useShownChoice(selected);
  // The sub line says why the option can't be chosen, so it stays readable.
  const faded = disabled && styles.faded;
  const option = (
    <Pressable
      ref={row}
      role="radio"
      aria-checked={selected}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={props.onPress}
      ripple={rippleOf(theme)}
      style={({ pressed }) => [
        box,
        props.tall && styles.tall,
        props.trailing !== undefined && styles.grow,
        pressedBg(theme, pressed, color.fillHover),
      ]}
    >
      {logo ? (
        <View style={[styles.logo, faded]}>
          <Icon name={logo} size={22} color={color.textSecondary} />
        </View>
      ) : null}
      <View style={styles.texts}>
        <View style={[styles.titleLine, faded]}>
          <Text numberOfLines={1} style={[type.rowTitle, styles.title]}>
            {title}
          </Text>
          {props.pills}
        </View>
        {sub ? (
          <Text numberOfLines={2} style={[type.rowSub, props.warn && { color: color.warningText }]}>
            {sub}
          </Text>
        ) : null}
      </View>
      {selected ? (
        <View style={faded}>
          <Check size={props.checkSize} color={color.accentText} />
        </View>
      ) : null}
    </Pressable>
  );
  if (props.trailing === undefined) return option;
  return (
    <View style={[styles.withTrailing, { paddingRight: box.paddingHorizontal }]}>
      {option}
      {props.trailing}
    </View>
  );
}

/** A word beside the title of an option. */
export function MsPill({ label, tone }: { label: string; tone?: "warn" | "badge" }) {
  const { fg } = tagColors(useTheme(), "warn");
  if (tone !== "warn") return <Tag label={label} tone={tone === "badge" ? "accent" : "neutral"} />;
  return (
    <Tag label={label} tone="warn" icon={<Icon name="warn-triangle" size={12} color={fg} />} />
  );
}

const styles = StyleSheet.create({
  tall: { minHeight: 72 },
  grow: { flexGrow: 1, flexShrink: 1 },
  withTrailing: { flexDirection: "row", alignItems: "center" },
  logo: { width: 24, height: 24, alignItems: "center", justifyContent: "center" },
  texts: { flex: 1, gap: 2 },
  titleLine: { flexDirection: "row", alignItems: "center", gap: 8 },
  title: { flexShrink: 1 },
  faded: { opacity: 0.45 },
});
