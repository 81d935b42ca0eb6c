import { StyleSheet } from "react-native";
import { Icon, ownColors, Pressable, rippleOf, type Theme, useTheme } from "@/design";

import { useT } from "@/i18n/useT";
import { StopSquare } from "../views/SendKey";

export type VoiceActionProps = {
  kind: "cancel" | "stop";
  /** The surface behind it: the button needs a different fill to be seen on each. */
  on: "composer" | "sheet";
  onPress: () => void;
};

export function VoiceAction({ kind, on, onPress }: VoiceActionProps) {
  const theme = useTheme();
  const { t } = useT();
  const size = theme.metrics.hit;
  const look = lookOf(theme, { kind, on });
  return (
    <Pressable
      role="button"
      aria-label={t(kind === "cancel" ? "Cancel recording" : "Stop recording")}
      onPress={onPress}
      ripple={rippleOf(theme, look.glyph)}
      style={({ pressed }) => [
        styles.action,
        ownColors,
        { width: size, height: size, borderRadius: size / 2, backgroundColor: look.background },
        pressed && theme.skin === "ios" && styles.pressed,
      ]}
    >
      {kind === "cancel" ? (
        <Icon name="close" size={20} color={look.glyph} />
      ) : (
        <StopSquare color={look.glyph} />
      )}
    </Pressable>
  );
}

function lookOf({ skin, m3, color }: Theme, { kind, on }: Omit<VoiceActionProps, "onPress">) {
  if (kind === "stop" && skin === "android") {
    return { background: m3?.primary ?? color.accent, glyph: m3?.onPrimary ?? color.onAccent };
  }
  const background = on === "composer" ? (m3?.container ?? color.fill) : color.fillHover;
  return { background, glyph: color.textHeading };
}

const styles = StyleSheet.create({
  action: { alignItems: "center", justifyContent: "center" },
  pressed: { transform: [{ scale: 0.97 }] },
});
