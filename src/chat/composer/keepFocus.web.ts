import type { MouseEvent } from "react";
import type { ViewProps } from "react-native";

/** A browser gives the focus to whatever is pressed, and the phone's keyboard would go with every message sent. */
const props = { onMouseDown: (event: MouseEvent) => event.preventDefault() };

export const keepFocus = props as ViewProps;
