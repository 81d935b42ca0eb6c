import type { Media } from "./pickedAssets";

/**
 * Describes a picture that the picker has compressed. Only on Android does the picker's own
 * description need correcting.
 */
export const compressedPicture = (item: Media): Media => item;
