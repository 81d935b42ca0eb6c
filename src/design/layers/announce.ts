import { AccessibilityInfo } from "react-native";

/** Has a screen reader say a translated text, after whatever it is saying. */
export function announce(text: string): void {
  AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });
}
