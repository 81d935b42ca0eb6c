import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useTheme } from "@/design";

/** What a list in a sheet keeps free below its last row. The ios skin's sheets end above the system's own bar. */
export function useListBottom(base: number): number {
  const { bottom } = useSafeAreaInsets();
  return useTheme().skin === "android" ? base + bottom : base;
}
