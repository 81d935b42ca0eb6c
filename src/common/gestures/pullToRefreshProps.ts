import type { ComponentType, ReactNode } from "react";
import type { StyleProp, ViewStyle } from "react-native";

/** For the `refreshControl` of whatever scrolls: `refreshControl={<PullToRefresh onRefresh={reload} />}`. */
export type PullToRefreshView = ComponentType<{
  /** The indicator spins until the promise settles. */
  onRefresh: () => Promise<unknown>;
  /** Both are set by the scroll view, which passes itself as `children`. */
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}>;
