import type { GestureResponderEvent } from "react-native";

/** Never: on phones a rail takes a drag away from the view that follows it. */
export const scrollsBack = (_event: GestureResponderEvent): boolean => false;
