import { Platform } from "react-native";
import { cutIntoPieces } from "./cutIntoPieces";

/**
 * The pieces in which a text of any length is drawn, each by a `<Text>` of its own. An iPhone paints a
 * `<Text>` as one picture, which stays empty, or ends the app, if it is too high. Elsewhere a text
 * stays whole, since nobody can mark words across two of them.
 */
export const textPieces = (text: string): readonly string[] =>
  Platform.OS === "ios" ? cutIntoPieces(text) : [text];
