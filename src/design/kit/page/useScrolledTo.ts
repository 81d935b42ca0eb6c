import { createContext, type RefObject, useContext, useEffect, useRef } from "react";
import type { View } from "react-native";

/** Scrolls a page to one of the views in it. */
export const ScrollToContext = createContext<(view: View) => void>(() => {});

/**
 * The ref for a view that a press brings up further down its page. The page scrolls to it as soon as it is
 * `ready`, and again for each other `subject`.
 */
export function useScrolledTo(subject: string, ready: boolean): RefObject<View | null> {
  const place = useRef<View>(null);
  const scrollTo = useRef(useContext(ScrollToContext));
  // biome-ignore lint/correctness/useExhaustiveDependencies: another subject stands in the same place
  useEffect(() => {
    if (ready && place.current) scrollTo.current(place.current);
  }, [subject, ready]);
  return place;
}
