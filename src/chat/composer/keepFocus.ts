import type { ViewProps } from "react-native";

/** For a view whose buttons leave the focus, and with it the keyboard, where it is; as phones do. */
export const keepFocus: ViewProps = {};
