import type { Theme } from "@/design";

/** The ios skin's feedback for a press; the android skin has its ripple. */
export const pressedBg = (theme: Theme, pressed: boolean, color = theme.color.fillSubtle) =>
  pressed && theme.skin === "ios" ? { backgroundColor: color } : undefined;
