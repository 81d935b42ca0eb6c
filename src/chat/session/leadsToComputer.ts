import { Platform } from "react-native";
import { localTarget } from "./addresses";

/**
 * Whether a link of an agent, or of a page that it serves, leads to its own computer. On a phone
 * "localhost" can be nothing else. In a browser it may be the reader's computer, where agents work, too.
 */
export const leadsToComputer = (url: string): boolean =>
  Platform.OS !== "web" && localTarget(url) !== undefined;
