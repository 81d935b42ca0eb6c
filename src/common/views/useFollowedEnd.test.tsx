import { render } from "@testing/render";
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView } from "react-native";
import { expect, test } from "vitest";
import { useFollowedEnd } from "./useFollowedEnd";

type Followed = ReturnType<typeof useFollowedEnd>;

function List({ entries, show }: { entries: number; show: (followed: Followed) => void }) {
  show(useFollowedEnd(entries));
  return null;
}

test("a list shows its end until somebody scrolls back, and again once something is added", async () => {
  let shown: Followed | undefined;
  let ends = 0;
  const show = (next: Followed) => {
    shown = next;
    shown.scroll.ref.current = { scrollToEnd: () => ends++ } as unknown as ScrollView;
  };
  const isFollowed = () => {
    const before = ends;
    shown?.toEnd();
    return ends > before;
  };
  /** The view is 500 high, its content 2000. */
  const scrollTo = (y: number) => {
    const nativeEvent = {
      contentOffset: { x: 0, y },
      contentSize: { width: 400, height: 2000 },
      layoutMeasurement: { width: 400, height: 500 },
    } as NativeScrollEvent;
    shown?.scroll.onScroll({ nativeEvent } as NativeSyntheticEvent<NativeScrollEvent>);
  };

  const { draw } = await render(<List entries={3} show={show} />);
  // On the way to the end it isn't there yet.
  scrollTo(700);
  expect(isFollowed()).toBe(true);
  scrollTo(1500);
  scrollTo(1300);
  expect(isFollowed()).toBe(false);
  scrollTo(1490);
  expect(isFollowed()).toBe(true);
  scrollTo(900);
  await draw(<List entries={4} show={show} />);
  expect(isFollowed()).toBe(true);
});
