import { Pressable as PlatformPressable, StyleSheet } from "react-native";
import type { PressableView } from "./pressableProps";

/**
 * Android draws a ripple as a rectangle. It follows rounded corners only as the foreground of a
 * view with `overflow: "hidden"`.
 */
export const Pressable: PressableView = ({
  ripple,
  style,
  note,
  actions,
  "aria-pressed": pressed,
  ...props
}) => {
  const bounded = ripple && !ripple.borderless;
  return (
    <PlatformPressable
      {...props}
      // Phones know no pressed buttons, only selected ones.
      aria-selected={props["aria-selected"] ?? pressed}
      aria-valuetext={note}
      accessibilityActions={actions?.map(({ label }) => ({ name: label, label }))}
      onAccessibilityAction={({ nativeEvent }) =>
        actions?.find(({ label }) => label === nativeEvent.actionName)?.run()
      }
      android_ripple={bounded ? { ...ripple, foreground: true } : ripple}
      style={(state) => [
        typeof style === "function" ? style(state) : style,
        bounded && styles.bounded,
      ]}
    />
  );
};

const styles = StyleSheet.create({ bounded: { overflow: "hidden" } });
