// A .tsx without JSX: beside a .ts, Metro would pass over the .web.tsx.
import type { HeaderParts } from "./headerPartsPort";

/** Phones draw a header of their own. */
export const headerParts: HeaderParts = {};
