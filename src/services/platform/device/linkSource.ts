import { Linking } from "react-native";

/** Where links on the app's scheme come from. */
export type LinkSource = {
  /** The one that started the app. */
  initial(): Promise<string | null>;
  /** Returns the function that stops listening. */
  onLink(listener: (url: string) => void): () => void;
};

/** The links that the system hands to the app. */
export const systemLinks: LinkSource = {
  initial: () => Linking.getInitialURL(),
  onLink(listener) {
    const subscription = Linking.addEventListener("url", ({ url }) => listener(url));
    return () => subscription.remove();
  },
};

/** The first link from now on that begins with the given address; `stop` gives up on it. */
export function nextLink(start: string): { url: Promise<string>; stop(): void } {
  let stop = () => {};
  const url = new Promise<string>((resolve) => {
    stop = systemLinks.onLink((link) => {
      if (!link.startsWith(start)) return;
      stop();
      resolve(link);
    });
  });
  return { url, stop: () => stop() };
}
