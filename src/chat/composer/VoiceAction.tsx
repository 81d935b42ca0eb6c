import { StyleSheet } from "react-native";
import { StopSquare } from "@/common/voice/StopSquare";
import { Icon, Pressable, pressRipple, type Theme, useTheme } from "@/design";

export type VoiceActionProps = { kind: "cancel" | "stop"; label: string; onPress: () => void };

export function VoiceAction({ kind, label, onPress }: VoiceActionProps) {
  const theme = useTheme();
  const size = theme.metrics.hit;
  const look = lookOf(theme, kind);
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      ripple={pressRipple(theme, look.glyph)}
      style={({ pressed }) => [
        styles.action,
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

function lookOf({ skin, m3, color }: Theme, kind: VoiceActionProps["kind"]) {
  if (kind === "stop" && skin === "android") {
    return { background: m3?.primary ?? color.accent, glyph: m3?.onPrimary ?? color.onAccent };
  }
  return { background: m3?.container ?? color.fill, glyph: color.textHeading };
}

const styles = StyleSheet.create({
  action: { alignItems: "center", justifyContent: "center" },
  pressed: { transform: [{ scale: 0.97 }] },
});
