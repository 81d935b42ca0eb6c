import { useLayoutEffect, useRef } from "react";
import type { ListScroll } from "./useFollowing";

type Place = { offset: number; length: number };

/**
 * Keeps a pressed row under the finger when the press adds or removes rows below it, although the
 * list is anchored at its newest end. Call the returned function before such a change.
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
