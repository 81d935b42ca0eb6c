import type { Media } from "./pickedAssets";

/** A picture that the picker has made smaller, as it lies at its address. Only Android says otherwise. */
export const compressedPicture = (item: Media): Media => item;
