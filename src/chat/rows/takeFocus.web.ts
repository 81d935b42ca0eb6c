import type { View } from "react-native";

export const takeFocus = (view: View | null): void => {
  // By the time the list gets there, somebody may have begun to write.
  if (document.activeElement?.matches("input, textarea")) return;
  if (view instanceof HTMLElement) view.focus({ preventScroll: true });
};
