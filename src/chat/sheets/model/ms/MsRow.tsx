import type { ReactElement, ReactNode } from "react";
import { StyleSheet, Text, View, type ViewStyle } from "react-native";
import {
  Chevron,
  GIVES_WAY,
  Icon,
  type IconName,
  Pressable,
  pick,
  rippleOf,
  SplitLine,
  useMetrics,
  useSpec,
  useTheme,
} from "@/design";
import { pressedBg } from "../../../parts/pressedBg";

type Props = {
  label: string;
  /** A text, or an `MsValue` with an icon. */
  value?: string | ReactElement;
  trailing?: ReactNode;
  /** Opens the page on which the value is chosen. */
  onPress?: () => void;
  /** The row is an action and has no value to show. */
  tone?: "link";
};

/** One setting and its current value. */
export function MsRow({ label, value, trailing, onPress, tone }: Props) {
  const theme = useTheme();
  const { color, type } = theme;
  const box = useRowBox();
  const isLink = tone === "link";
  const content = (
    <>
      <SplitLine
        start={<Text style={[type.rowTitle, isLink && { color: color.accentText }]}>{label}</Text>}
      >
        {typeof value === "string" ? <MsValue text={value} /> : value}
      </SplitLine>
      {trailing}
    </>
  );
  if (!onPress) return <View style={box}>{content}</View>;
  return (
    <Pressable
      role="button"
      onPress={onPress}
      ripple={rippleOf(theme)}
      style={({ pressed }) => [box, pressedBg(theme, pressed, color.fillHover)]}
    >
      {content}
      {isLink ? null : <Chevron size={16} color={color.textTertiary} />}
    </Pressable>
  );
}

export function MsValue({ icon, text }: { icon?: IconName; text: string }) {
  const { color, type } = useTheme();
  return (
    <View style={styles.value}>
      {icon ? <Icon name={icon} size={18} color={color.textTertiary} /> : null}
      <Text numberOfLines={1} style={[type.alertBody, styles.text, { color: color.textTertiary }]}>
        {text}
      </Text>
    </View>
  );
}

/** What rows and options have in common: the height and the edges of the kit's rows. */
export function useRowBox(): ViewStyle {
  const { space } = useTheme();
  const { rowX } = useMetrics();
  return {
    flexDirection: "row",
    alignItems: "center",
    gap: space(3),
    minHeight: pick(useSpec("list-row")).root.h,
    paddingHorizontal: rowX,
    paddingVertical: space(2),
  };
}

const styles = StyleSheet.create({
  value: { ...GIVES_WAY, flexDirection: "row", alignItems: "center", gap: 8 },
  text: { flexShrink: 1 },
});
