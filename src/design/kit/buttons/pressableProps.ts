import type { ReactElement, Ref } from "react";
import type { PressableProps as PlatformProps, View } from "react-native";

/** What spreads from the finger. Without `borderless` it ends at the view's own shape. */
export type Ripple = { color: string; borderless?: boolean; radius?: number };

export type PressableProps = Omit<PlatformProps, "android_ripple"> & {
  ref?: Ref<View>;
  /** Answers a press; `pressRipple` gives the theme's. */
  ripple?: Ripple;
};

/**
 * The one thing to press under every control and row. Say what it is with `role` and `aria-…`: the
 * browser doesn't know `accessibilityState`.
 */
export type PressableView = (props: PressableProps) => ReactElement;
