import type { View } from "react-native";

export const takeFocus = (view: View | null): void => {
  if (view instanceof HTMLElement) view.focus({ preventScroll: true });
};
