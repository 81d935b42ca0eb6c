import type { ReactElement, ReactNode } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { type Curve, motion } from "@/design/theme/motion";

export type EntranceName = "rise" | "fwd" | "back" | "digit";

type Entrance = {
  /** Where it comes from, seen from its place. */
  x?: number;
  y?: number;
  scale?: number;
  opacity: number;
  ms: number;
  ease: Curve;
};

const { easeOut } = motion.android;

/** How the parts of the login screen come in: the page, the next form or the one before, a digit. */
export const entrances: Record<EntranceName, Entrance> = {
  rise: { y: 8, opacity: 0, ms: 280, ease: easeOut },
  fwd: { x: 16, opacity: 0, ms: 240, ease: easeOut },
  back: { x: -16, opacity: 0, ms: 240, ease: easeOut },
  digit: { scale: 0.92, opacity: 0.4, ms: 140, ease: [0.33, 1, 0.68, 1] },
};

type ComeInProps = {
  entrance: EntranceName;
  /** Milliseconds until it begins. */
  delay?: number;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** Moves its content into place once, on mount. */
export type ComeInView = (props: ComeInProps) => ReactElement;
