import type { RefObject } from "react";
import type { View } from "react-native";

/**
 * Makes views a layer over all else. In a browser the rest can't be reached until it closes, by mouse,
 * keyboard or screen reader; the layer takes the focus when it opens and gives it back when it closes.
 * The first view or control in it that can take the focus gets it, unless a field of it has it already.
 */
export type UseLayer = (parts: readonly RefObject<View | null>[], on?: boolean) => void;

/** For what opens beside its control and covers nothing: in a browser the focus moves into it and back. */
export type UseOpenBeside = (part: RefObject<View | null>) => void;
