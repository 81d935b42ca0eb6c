import type { ReactElement, ReactNode } from "react";
import type { StyleProp, TextStyle } from "react-native";

/** The loader's nine dots, lit one after the other without end. */
export type PixelWaveView = (props: { color: string }) => ReactElement;

/** A text that fades out and in without end. */
export type PulsingTextView = (props: {
  children?: ReactNode;
  style?: StyleProp<TextStyle>;
  numberOfLines?: number;
}) => ReactElement;

/** The duration of one fade, out or in, and the lowest opacity. */
export const PULSE = { ms: 800, lowest: 0.45 };
