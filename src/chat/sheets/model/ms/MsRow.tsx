import type { ReactNode } from "react";
import { StyleSheet, Text, View, type ViewStyle } from "react-native";
import {
  Chevron,
  Icon,
  type IconName,
  Pressable,
  pick,
  rippleOf,
  useMetrics,
  useSpec,
  useTheme,
} from "@/design";
import { pressedBg } from "../../../parts/pressedBg";

type Props = {
  label: string;
  value?: string;
  /** Before the value. */
  icon?: IconName;
  trailing?: ReactNode;
  /** Opens the page on which the value is chosen. */
  onPress?: () => void;
};

/** One setting and its current value. */
export function MsRow({ label, value, icon, trailing, onPress }: Props) {
  const theme = useTheme();
  const box = useRowBox();
  const content = (
    <>
      <Text style={[theme.type.rowTitle, styles.label]}>{label}</Text>
      {value ? <MsValue icon={icon} text={value} /> : null}
      {trailing}
    </>
  );
  if (!onPress) return <View style={box}>{content}</View>;
  return (
    <Pressable
      role="button"
      onPress={onPress}
      ripple={rippleOf(theme)}
      style={({ pressed }) => [box, pressedBg(theme, pressed, theme.color.fillHover)]}
    >
      {content}
      <Chevron size={16} color={theme.color.textTertiary} />
    </Pressable>
  );
}

function MsValue({ icon, text }: { icon?: IconName; text: string }) {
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
  label: { flexGrow: 1, flexShrink: 0 },
  value: { flexDirection: "row", alignItems: "center", flexShrink: 1, gap: 8 },
  text: { flexShrink: 1 },
});
