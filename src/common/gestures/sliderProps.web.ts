import type { KeyboardEvent } from "react";
import type { ViewProps } from "react-native";
import { moveSlider, type SliderProps } from "./slider";

const STEPS: ReadonlyMap<string, number> = new Map([
  ["ArrowLeft", -1],
  ["ArrowDown", -1],
  ["ArrowRight", 1],
  ["ArrowUp", 1],
  ["PageDown", -10],
  ["PageUp", 10],
  ["Home", Number.NEGATIVE_INFINITY],
  ["End", Number.POSITIVE_INFINITY],
]);

export const sliderProps: SliderProps = (slider) => {
  const onKeyDown = (event: KeyboardEvent) => {
    const steps = STEPS.get(event.key);
    if (steps === undefined) return;
    event.preventDefault();
    moveSlider(slider, steps);
  };
  return {
    role: "slider",
    "aria-label": slider.label,
    "aria-valuemin": 1,
    "aria-valuemax": slider.max + 1,
    "aria-valuenow": slider.value + 1,
    "aria-valuetext": slider.text,
    // React Native's types lack the first.
    ...({ onKeyDown, tabIndex: 0 } as ViewProps),
  };
};
