import { Linking } from "react-native";

/** Hands a checked address of the web or of mail to the system. */
export async function openAddress(url: string): Promise<boolean> {
  return Linking.openURL(url).then(
    () => true,
    () => false,
  );
}
