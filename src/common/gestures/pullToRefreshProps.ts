import type { ComponentType, ReactNode } from "react";
import type { StyleProp, ViewStyle } from "react-native";

/** For the `refreshControl` of whatever scrolls: `refreshControl={<PullToRefresh onRefresh={reload} />}`. */
export type PullToRefreshView = ComponentType<{
  /** The mark turns until this is done. */
  onRefresh: () => Promise<unknown>;
  /** Both come from the scrolling view, which hands itself over. */
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}>;
