import type { PlaceAtTop } from "./placeAtTopProps";

/** Phones can't measure a row's position synchronously. */
export const placeAtTop: PlaceAtTop = () => false;
