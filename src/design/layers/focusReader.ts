import { AccessibilityInfo, type View } from "react-native";

/** Takes a phone's screen reader to a view that it can stop at. In a browser, layers do so by the focus. */
export function focusReader(view: View | null): void {
  if (view) AccessibilityInfo.sendAccessibilityEvent(view, "focus");
}
