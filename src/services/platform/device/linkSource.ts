import { Linking } from "react-native";

/** Where links on the app's scheme come from. */
export type LinkSource = {
  /** The one that started the app. */
  initial(): Promise<string | null>;
  /** Returns the function that stops listening. */
  onLink(listener: (url: string) => void): () => void;
};

/** The links that the system hands to a window of the app. */
export const systemLinks: LinkSource = {
  initial: () => Linking.getInitialURL(),
  onLink(listener) {
    const subscription = Linking.addEventListener("url", ({ url }) => listener(url));
    return () => subscription.remove();
  },
};

const listeners = new Set<(url: string) => void>();

/** The same for those who outlast a window: they also hear of the link that opens the next one. */
export const processLinks: LinkSource = {
  initial: systemLinks.initial,
  onLink(listener) {
    const stop = systemLinks.onLink(listener);
    listeners.add(listener);
    return () => {
      stop();
      listeners.delete(listener);
    };
  },
};

/** Each window calls this when it opens: Android gives the link that opens one to nobody else. */
export async function passOnFirstLink(): Promise<void> {
  const url = await systemLinks.initial();
  if (url) for (const listener of [...listeners]) listener(url);
}

/** The first link from now on that begins with the given address; `stop` gives up on it. */
export function nextLink(start: string): { url: Promise<string>; stop(): void } {
  let stop = () => {};
  const url = new Promise<string>((resolve) => {
    stop = processLinks.onLink((link) => {
      if (!link.startsWith(start)) return;
      stop();
      resolve(link);
    });
  });
  return { url, stop: () => stop() };
}
