import type { ReactElement, Ref } from "react";
import type { PressableProps as PlatformProps, View } from "react-native";

/** Android's touch ripple. Without `borderless` it is clipped to the view's shape. */
export type Ripple = { color: string; borderless?: boolean; radius?: number };

export type PressableProps = Omit<PlatformProps, "android_ripple"> & {
  ref?: Ref<View>;
  /** Whether a button that turns something on and off is on. */
  "aria-pressed"?: boolean;
  /** Shown on a press; `rippleOf` makes one from the theme. */
  ripple?: Ripple;
};

/**
 * The base of every pressable control and row. Describe it with `role` and `aria-…`:
 * react-native-web ignores `accessibilityState`.
 */
export type PressableView = (props: PressableProps) => ReactElement;
