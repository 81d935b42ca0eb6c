import { useBack } from "@/design";

/**
 * Lets the phone's back button, while `on`, lead out of what was opened within a screen before it
 * leaves the screen.
 */
export function useInnerBack(onBack: () => void, on = true): void {
  useBack(() => {
    onBack();
    return true;
  }, on);
}
