import { Pressable as PlatformPressable, StyleSheet } from "react-native";
import type { PressableView } from "./pressableProps";

/**
 * Android draws a ripple as a rectangle. Only in the foreground of a view that cuts off its content
 * does it end at the rounded corners.
 */
export const Pressable: PressableView = ({ ripple, style, ...props }) => {
  const bounded = ripple && !ripple.borderless;
  return (
    <PlatformPressable
      {...props}
      android_ripple={bounded ? { ...ripple, foreground: true } : ripple}
      style={(state) => [
        typeof style === "function" ? style(state) : style,
        bounded && styles.bounded,
      ]}
    />
  );
};

const styles = StyleSheet.create({ bounded: { overflow: "hidden" } });
