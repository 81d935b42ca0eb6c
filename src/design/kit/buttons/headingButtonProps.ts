import type { ReactElement } from "react";
import type { PressableProps } from "./pressableProps";

/** A heading that can be pressed, and that screen readers can jump to. */
export type HeadingButtonView = (
  props: Omit<PressableProps, "role"> & { level: number },
) => ReactElement;
