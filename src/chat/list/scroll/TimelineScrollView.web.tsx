import { ScrollView } from "react-native";
import type { TimelineScrollViewProps } from "./timelineScrollViewProps";

/** In a browser `KeptPlace` keeps the list's place. */
export const TimelineScrollView = ({ held: _, ...props }: TimelineScrollViewProps) => (
  <ScrollView {...props} />
);
