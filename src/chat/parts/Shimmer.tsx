import type { ReactNode } from "react";
import { type StyleProp, Text, type TextStyle } from "react-native";
import { useReduceMotion } from "@/common/gestures/useReduceMotion";
import { PulsingText } from "./PulsingText";

export type ShimmerProps = {
  children?: ReactNode;
  style?: StyleProp<TextStyle>;
  numberOfLines?: number;
};

/** The text of something that goes on right now. */
export function Shimmer({ numberOfLines = 1, ...props }: ShimmerProps) {
  const Words = useReduceMotion() ? Text : PulsingText;
  return <Words {...props} numberOfLines={numberOfLines} />;
}
