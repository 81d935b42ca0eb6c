import { Image } from "react-native";
import type { LoadedSize } from "./loadedSizePort";

/** In a browser the load event has no size, but the picture is cached by now. */
export const loadedSize: LoadedSize = (_event, uri) =>
  new Promise((resolve, reject) => Image.getSize(uri, (w, h) => resolve({ w, h }), reject));
