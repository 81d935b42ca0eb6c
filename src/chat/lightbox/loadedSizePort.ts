import type { ImageLoadEvent } from "react-native";
import type { Size } from "./zoom";

/** The natural size of a picture that has just loaded from `uri`. */
export type LoadedSize = (event: ImageLoadEvent, uri: string) => Promise<Size>;
