import type { ScrollViewProps } from "react-native";
import type { Kept } from "./listPlacePort";

export type TimelineScrollViewProps = ScrollViewProps & {
  /** What stays in its place. */
  held: Kept | undefined;
};
