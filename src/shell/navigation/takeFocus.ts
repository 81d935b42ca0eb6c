import type { TakeFocus } from "./takeFocusPort";

/** Phones have no keyboard to lead. */
export const takeFocus: TakeFocus = () => () => {};
