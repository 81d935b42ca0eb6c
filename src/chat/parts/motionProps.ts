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

/** The time of one fading, out or in; the text never goes below the opacity. */
export const PULSE = { ms: 800, lowest: 0.45 };
