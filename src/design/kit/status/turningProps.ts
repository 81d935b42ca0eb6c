import type { ReactElement } from "react";
import type { ViewProps } from "react-native";

/** Turns clockwise without pause as long as it is shown. */
export type TurningView = (props: ViewProps & { msPerTurn: number }) => ReactElement;
