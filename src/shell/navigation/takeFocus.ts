import type { TakeFocus } from "./takeFocusPort";

/** Phones have no keyboard focus to move. */
export const takeFocus: TakeFocus = () => () => {};
