import { StyleSheet, View } from "react-native";
import {
  alpha,
  boxStyle,
  Icon,
  ownColors,
  Pressable,
  pick,
  rippleOf,
  Spinner,
  type Theme,
  touchSlop,
  useSpec,
  useTheme,
} from "@/design";

export type SendKeyProps = {
  kind: "send" | "stop";
  label: string;
  disabled?: boolean;
  /** Its action is under way: it shows a spinner and ignores presses. */
  busy?: boolean;
  onPress: () => void;
  /** Its diameter, where the composer's own doesn't fit. */
  size?: number;
  /** The stop button shows the "stop" icon in place of the plain square. */
  glyph?: "icon";
};

/** The primary button of a message box: Send or Stop. */
export function SendKey({ kind, label, disabled = false, onPress, ...props }: SendKeyProps) {
  const { busy = false, size, glyph } = props;
  const theme = useTheme();
  // Whether or not the agent works, a button that can be pressed looks the same.
  const send = pick(useSpec("composer"), "running").parts.send;
  const diameter = size ?? send?.h ?? 32;
  const ios = theme.skin === "ios";
  const look = disabled
    ? disabledLook(theme)
    : {
        background: theme.resolve(send?.background) ?? theme.color.accent,
        glyph: theme.m3?.onPrimary ?? theme.color.onAccent,
      };
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-disabled={disabled}
      aria-busy={busy}
      disabled={disabled || busy}
      onPress={onPress}
      hitSlop={touchSlop(theme, { w: diameter, h: diameter })}
      ripple={rippleOf(theme, look.glyph)}
      style={({ pressed }) => [
        styles.key,
        ownColors,
        { width: diameter, height: diameter, borderRadius: diameter / 2 },
        boxStyle({ margin: size ? 0 : (send?.margin ?? 1) }, theme, { margin: true }),
        { backgroundColor: look.background },
        ios && !disabled && boxStyle({ shadow: send?.shadow }, theme),
        ios && pressed && styles.pressed,
      ]}
    >
      {busy ? (
        <Spinner color={look.glyph} />
      ) : kind === "stop" && glyph !== "icon" ? (
        <StopSquare color={look.glyph} />
      ) : (
        <Icon name={kind === "stop" ? "stop" : "arrowUp"} size={18} color={look.glyph} />
      )}
    </Pressable>
  );
}

const disabledLook = ({ skin, color }: Theme) =>
  skin === "ios"
    ? { background: color.fillStrong, glyph: color.textTertiary }
    : { background: alpha(color.textPrimary, 0.12), glyph: alpha(color.textPrimary, 0.38) };

export function StopSquare({ color }: { color: string }) {
  const size = useTheme().skin === "ios" ? 12 : 13;
  return <View style={{ width: size, height: size, borderRadius: 3, backgroundColor: color }} />;
}

const styles = StyleSheet.create({
  key: { alignItems: "center", justifyContent: "center" },
  pressed: { transform: [{ scale: 0.96 }], opacity: 0.9 },
});
