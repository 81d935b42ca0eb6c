import { createContext } from "react";

/**
 * Makes a change that a press asks for and that opens or closes something. The list around provides it, to
 * keep in its place what was pressed.
 */
export const OpeningCtx = createContext<(change: () => void) => void>((change) => change());
