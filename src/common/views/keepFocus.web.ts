import type { MouseEvent } from "react";
import type { ViewProps } from "react-native";

/** A browser focuses whatever is pressed, so the on-screen keyboard would close at every send. */
const props = { onMouseDown: (event: MouseEvent) => event.preventDefault() };

export const keepFocus = props as ViewProps;
