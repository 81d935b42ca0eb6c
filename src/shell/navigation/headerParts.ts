import type { HeaderParts } from "./headerPartsPort";

/** Phones draw a header of their own. */
export const headerParts: HeaderParts = {};
