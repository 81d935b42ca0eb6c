import type { ReactNode, Ref } from "react";
import { StyleSheet, View } from "react-native";
import { boxStyle, pick } from "../../spec/styles";
import { useSpec } from "../../spec/useSpec";
import { useTheme } from "../../theme/useTheme";
import { Pressable } from "./Pressable";
import { roundRipple } from "./rippleOf";

export type IconButtonProps = {
  icon: ReactNode;
  /** Without it the button looks as usual and does nothing. */
  onPress?: () => void;
  disabled?: boolean;
  /** For screen readers; never shown. */
  label: string;
  /**
   * What waits behind the button; a dot shows that there is something. If nothing waits any more, pass an
   * empty text: Android's reader goes on saying one that is merely left out.
   */
  badge?: string;
  /** Marks a control in the header bar. It changes nothing, as the system's glass is never used. */
  navBar?: boolean;
  ref?: Ref<View>;
};

export function IconButton({ icon, onPress, disabled, label, badge, ref }: IconButtonProps) {
  const theme = useTheme();
  const spec = useSpec("icon-button");
  const { root } = pick(spec);
  const { background, transform } = pick(spec, "pressed", null).root;
  const dot = badge ? pick(spec, "badge", null).parts.badge : undefined;
  return (
    <Pressable
      ref={ref}
      role="button"
      aria-label={label}
      note={badge}
      disabled={disabled}
      onPress={onPress}
      ripple={roundRipple(theme, root.w)}
      style={({ pressed }) => [
        styles.button,
        boxStyle(root, theme, { size: true, padding: false }),
        pressed &&
          theme.skin === "ios" &&
          boxStyle({ background, transform }, theme, { transform: true }),
      ]}
    >
      {icon}
      {dot ? (
        <View
          style={[
            styles.badge,
            { left: dot.x, top: dot.y, borderColor: theme.color.surface },
            boxStyle(dot, theme, { size: true }),
          ]}
        />
      ) : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { alignItems: "center", justifyContent: "center" },
  badge: { position: "absolute", borderWidth: 1.5, pointerEvents: "none" },
});
