import { createContext, type RefObject, useContext, useEffect, useRef } from "react";
import type { View } from "react-native";

/** Scrolls a page to one of the views in it. */
export const ShowContext = createContext<(view: View) => void>(() => {});

/**
 * For what a press brings up further down its page: the ref that it takes. The page scrolls there as
 * soon as it is `ready`, and again for each other `subject`.
 */
export function useInSight(subject: string, ready: boolean): RefObject<View | null> {
  const place = useRef<View>(null);
  const show = useRef(useContext(ShowContext));
  // biome-ignore lint/correctness/useExhaustiveDependencies: another subject stands in the same place
  useEffect(() => {
    if (ready && place.current) show.current(place.current);
  }, [subject, ready]);
  return place;
}
