import type { PlaceAtTop } from "./placeAtTopProps";

/** Phones don't tell in time where a row stands. */
export const placeAtTop: PlaceAtTop = () => false;
