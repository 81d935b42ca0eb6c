import type { ReactElement } from "react";
import type { ViewProps } from "react-native";

/** Rotates clockwise for as long as it is mounted. */
export type TurningView = (props: ViewProps & { msPerTurn: number }) => ReactElement;
