import { Share } from "react-native";
import type { SharePort } from "./sharePort";

/** Android passes on the message only. */
export const share: SharePort = async ({ url, title }) => {
  await Share.share({ url, message: url, title });
};
