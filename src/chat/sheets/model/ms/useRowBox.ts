import type { ViewStyle } from "react-native";
import { pick, useMetrics, useSpec, useTheme } from "@/design";

/** What rows and options have in common: the height and the edges of the kit's rows. */
export function useRowBox(): ViewStyle {
  const { space } = useTheme();
  const { rowX } = useMetrics();
  return {
    flexDirection: "row",
    alignItems: "center",
    gap: space(3),
    minHeight: pick(useSpec("list-row")).root.h,
    paddingHorizontal: rowX,
    paddingVertical: space(2),
  };
}
