import type { RefObject } from "react";
import type { View, ViewProps } from "react-native";

/**
 * Asks at each press on a view, before any control in it gets the press, whether to drop it. Returns the
 * props that the view needs for that. Keys and screen readers act on what has the focus, and aren't asked
 * about.
 */
export type UsePressFilter = (
  viewRef: RefObject<View | null>,
  isDropped: () => boolean,
) => ViewProps;
