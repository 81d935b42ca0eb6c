import type { ReactElement, Ref } from "react";
import type { PressableProps as PlatformProps, View } from "react-native";

/** Android's touch ripple. Without `borderless` it is clipped to the view's shape. */
export type Ripple = { color: string; borderless?: boolean; radius?: number };

/** What can be done with a row, apart from a press. */
export type PressAction = { label: string; run: () => void };

export type PressableProps = Omit<
  PlatformProps,
  "android_ripple" | "accessibilityActions" | "onAccessibilityAction"
> & {
  ref?: Ref<View>;
  /** Whether a button that turns something on and off is on. */
  "aria-pressed"?: boolean;
  /** What a screen reader says after the name, such as what a mark on the control means. */
  note?: string;
  /** Phones' readers offer them: swipes and long presses are out of their reach. */
  actions?: readonly PressAction[];
  /** Shown on a press; `rippleOf` makes one from the theme. */
  ripple?: Ripple;
};

/**
 * The base of every pressable control and row. Describe it with `role` and `aria-…`:
 * react-native-web ignores `accessibilityState`.
 */
export type PressableView = (props: PressableProps) => ReactElement;
