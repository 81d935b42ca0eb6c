import { Linking } from "react-native";

/** Hands a checked address of the web or of mail to the system. */
export function openAddress(url: string): void {
  Linking.openURL(url).catch(() => {});
}
