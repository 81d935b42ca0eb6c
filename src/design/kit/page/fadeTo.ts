import type { ViewStyle } from "react-native";
import { alpha } from "../../theme/colorMath";

/** A background that grows from clear into the whole colour, which it has from `full` percent on. */
export const fadeTo = (side: "bottom" | "right", color: string, full = 100): ViewStyle => ({
  experimental_backgroundImage: `linear-gradient(to ${side}, ${alpha(color, 0)} 0%, ${color} ${full}%)`,
});
