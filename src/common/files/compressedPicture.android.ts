import { File } from "expo-file-system";
import { asRecoded, type Media } from "./pickedAssets";

/** Android's picker hands over the smaller copy, but with the name, type and size of the original. */
export const compressedPicture = (item: Media): Media => asRecoded(item, new File(item.uri).size);
