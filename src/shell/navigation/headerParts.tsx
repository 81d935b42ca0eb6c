// The bundler pairs files of the same kind only, hence the "x".
import type { HeaderParts } from "./headerPartsPort";

/** Phones draw a header of their own. */
export const headerParts: HeaderParts = {};
