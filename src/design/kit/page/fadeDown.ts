import type { ViewStyle } from "react-native";
import { alpha } from "../../theme/colorMath";

/** A background that is clear at its upper edge and has the whole colour from `full` percent on. */
export const fadeDown = (color: string, full = 100): ViewStyle => ({
  experimental_backgroundImage: `linear-gradient(to bottom, ${alpha(color, 0)} 0%, ${color} ${full}%)`,
});
