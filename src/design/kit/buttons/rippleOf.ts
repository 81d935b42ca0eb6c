import type { Insets } from "react-native";
import { ripple } from "../../theme/colorMath";
import type { Theme } from "../../theme/theme";
import type { Ripple } from "./pressableProps";

/** The ripple of the android skin. The ios skin has none: it restyles the pressed control. */
export function rippleOf(
  theme: Theme,
  base: string = theme.color.textPrimary,
  strength?: "soft" | "strong",
): Ripple | undefined {
  return theme.skin === "android" ? { color: ripple(base, strength) } : undefined;
}

/** The same for round buttons that hold only a glyph. */
export function roundRipple(
  theme: Theme,
  width: number = theme.metrics.hit,
  strength?: "soft" | "strong",
): Ripple | undefined {
  const bounded = rippleOf(theme, undefined, strength);
  return bounded && { ...bounded, borderless: true, radius: width / 2 };
}

/** How far the touch area must reach beyond a box that is drawn smaller than a finger needs. */
export function touchSlop(theme: Theme, drawn: { w?: number; h?: number }): Insets | undefined {
  const missing = (length = theme.metrics.hit) => Math.max(0, (theme.metrics.hit - length) / 2);
  const x = missing(drawn.w);
  const y = missing(drawn.h);
  return x || y ? { top: y, bottom: y, left: x, right: x } : undefined;
}
