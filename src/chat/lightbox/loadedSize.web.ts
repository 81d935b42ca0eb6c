import { Image } from "react-native";
import type { LoadedSize } from "./loadedSizePort";

/** The browser's event doesn't tell; but the picture is in its memory by now. */
export const loadedSize: LoadedSize = (_event, uri) =>
  new Promise((resolve, reject) => Image.getSize(uri, (w, h) => resolve({ w, h }), reject));
