import { Platform, Share } from "react-native";
import type { SharePort } from "./sharePort";

/** Android passes on the message only, and an iPhone would pass on the address twice. */
export const share: SharePort = async ({ url, title }) => {
  await Share.share(Platform.OS === "ios" ? { url } : { message: url, title });
};
