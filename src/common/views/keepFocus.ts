import type { ViewProps } from "react-native";

/**
 * Props for a view whose buttons must not take the focus from the input. On phones they never do.
 */
export const keepFocus: ViewProps = {};
