import { useLayoutEffect, useRef } from "react";
import type { ListScroll } from "./useFollowing";

type Place = { offset: number; length: number };

/**
 * For changes that a press on a row makes below it: the row then stays under the finger, though the
 * list holds on to what is newer. Call what is returned before such a change.
 */
export function useHeldRow(
  placeOf: (key: string) => Place | undefined,
  { view, moveTo }: Pick<ListScroll, "view" | "moveTo">,
): (key: string) => void {
  const held = useRef<{ key: string; fromTop: number }>(undefined);
  useLayoutEffect(() => {
    if (!held.current) return;
    const { key, fromTop } = held.current;
    held.current = undefined;
    const place = placeOf(key);
    if (place) moveTo(place.offset + place.length + fromTop - view.current.height);
  });
  return (key) => {
    const place = placeOf(key);
    if (!place) return;
    const { offset, height } = view.current;
    held.current = { key, fromTop: offset + height - place.offset - place.length };
  };
}
