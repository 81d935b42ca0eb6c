// A .tsx without JSX: beside a .ts, Metro would pass over the .web.tsx.
import type { HeaderParts } from "./headerPartsPort";

/** Phones draw a header of their own. */
export const headerParts: HeaderParts = {
  // An iPhone would lay the header's buttons on glass, which this look never has.
  options: { headerLeftBackgroundVisible: false, headerRightBackgroundVisible: false },
};
