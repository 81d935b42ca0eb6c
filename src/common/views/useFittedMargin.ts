import { Platform } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";

/**
 * The margin below the last view of a sheet that is as high as its content, for a view that leaves the safe
 * area free itself. An iPhone makes such a sheet higher by just that (react-native-screens' issue 2697).
 */
export function useFittedMargin(): number {
  const { bottom } = useSafeAreaInsets();
  return Platform.OS === "ios" ? -bottom : 0;
}
