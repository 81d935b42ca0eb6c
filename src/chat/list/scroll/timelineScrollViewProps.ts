import type { ScrollViewProps } from "react-native";

export type TimelineScrollViewProps = ScrollViewProps & {
  /** The key of the row that stays in its place. */
  held: string | undefined;
};
