/*
 * Hands on the links that React Native reports, the first one and those that follow.
 */
import { Linking } from "react-native";
import type { LinkSource } from "./linking";

export const linkSource: LinkSource = {
  initial: () => Linking.getInitialURL(),
  onLink(listener) {
    const subscription = Linking.addEventListener("url", ({ url }) => listener(url));
    return () => subscription.remove();
  },
};
