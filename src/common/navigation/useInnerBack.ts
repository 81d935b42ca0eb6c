import { useIsFocused } from "@react-navigation/native";
import { useBack } from "@/design";

/**
 * Lets the phone's back button, while `on`, lead out of what was opened within a screen before it
 * leaves the screen.
 */
export function useInnerBack(onBack: () => void, on = true): void {
  // Not while another screen lies above: Back means that one.
  const focused = useIsFocused();
  useBack(() => {
    onBack();
    return true;
  }, on && focused);
}
