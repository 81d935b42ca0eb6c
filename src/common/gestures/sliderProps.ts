import { moveSlider, type SliderProps } from "./slider";

const ACTIONS = [{ name: "increment" }, { name: "decrement" }];

/**
 * An iPhone adjusts nothing that has a `role`, even this one. Numbers would be read as well, as a share
 * of the whole.
 */
export const sliderProps: SliderProps = (slider) => ({
  accessible: true,
  accessibilityRole: "adjustable",
  "aria-label": slider.label,
  "aria-valuetext": slider.text,
  accessibilityActions: ACTIONS,
  onAccessibilityAction: ({ nativeEvent }) =>
    moveSlider(slider, nativeEvent.actionName === "increment" ? 1 : -1),
});
