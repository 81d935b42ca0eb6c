import type { HeadingButtonView } from "./headingButtonProps";
import { Pressable } from "./Pressable";

/**
 * A phone's reader stops only at the button, not at a view around it, and a view has a single role there:
 * so the button itself is the heading.
 */
export const HeadingButton: HeadingButtonView = ({ level: _, ...props }) => (
  <Pressable {...props} role="heading" />
);
