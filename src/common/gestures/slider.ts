import type { ViewProps } from "react-native";

/** Picks one of several things that stand in a row, by its index. */
export type Slider = {
  /** What is picked here. */
  label: string;
  /** The picked one, in words that say it without the label. */
  text: string;
  value: number;
  /** The last one's index. */
  max: number;
  onChange: (value: number) => void;
};

/** For the `View` that is the slider: its name and value, and the ways to move it without a finger. */
export type SliderProps = (slider: Slider) => ViewProps;

/** Moves by so many, as far as there are any. */
export function moveSlider({ value, max, onChange }: Slider, steps: number): void {
  const next = Math.min(max, Math.max(0, value + steps));
  if (next !== value) onChange(next);
}
