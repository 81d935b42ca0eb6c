import { useEffect } from "react";
import { announce } from "./announce";
import { useIsInFront } from "./ownScreen";

/** Has a screen reader say a text of the screen in front when it appears, and again when it changes. */
export function useAnnounced(text: string | false | undefined): void {
  const isInFront = useIsInFront();
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the text is news
  useEffect(() => {
    if (text && isInFront()) announce(text);
  }, [text]);
}
