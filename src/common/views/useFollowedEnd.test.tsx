import { render } from "@testing/render";
import type { ScrollView } from "react-native";
import { expect, test } from "vitest";
import { useFollowedEnd } from "./useFollowedEnd";

const VIEW = 500;

/** What a browser gets. */
type Followed = Extract<ReturnType<typeof useFollowedEnd>, { onTouchMove: unknown }>;
type Scrolled = Parameters<Followed["onScroll"]>[0];
type LaidOut = Parameters<Followed["onLayout"]>[0];

function List({ entries, show }: { entries: number; show: (followed: Followed) => void }) {
  show(useFollowedEnd(entries) as Followed);
  return null;
}

/** A list whose end is followed, and what it was told to do. */
async function open() {
  let list: Followed | undefined;
  let ends: ("jump" | "glide")[] = [];
  let content = 2000;
  const show = (next: Followed) => {
    list = next;
    next.ref.current = {
      scrollToEnd: ({ animated }: { animated: boolean }) => ends.push(animated ? "glide" : "jump"),
    } as unknown as ScrollView;
  };
  const { draw } = await render(<List entries={3} show={show} />);
  list?.onLayout({ nativeEvent: { layout: { width: 400, height: VIEW } } } as LaidOut);
  return {
    /** What the list does when its content has changed by so much. */
    grow(by = 20) {
      ends = [];
      content += by;
      list?.onContentSizeChange(400, content);
      return ends[0];
    },
    /** So far from the end. */
    scrollTo(hidden: number) {
      const nativeEvent = {
        contentOffset: { x: 0, y: content - VIEW - hidden },
        contentSize: { width: 400, height: content },
        layoutMeasurement: { width: 400, height: VIEW },
      };
      list?.onScroll({ nativeEvent } as Scrolled);
    },
    finger: (does: "onTouchMove" | "onTouchEnd") => list?.[does](),
    add: (entries: number) => draw(<List entries={entries} show={show} />),
  };
}

test("a list shows its end until somebody scrolls back, and again once something is added", async () => {
  const { grow, scrollTo, finger, add } = await open();
  expect(grow()).toBe("jump");
  // On the way to the end it isn't there yet.
  scrollTo(300);
  expect(grow()).toBe("glide");
  finger("onTouchMove");
  expect(grow()).toBeUndefined();
  finger("onTouchEnd");
  expect(grow()).toBe("glide");
  scrollTo(0);
  // The first step of a finger is a short one.
  scrollTo(12);
  expect(grow()).toBeUndefined();
  scrollTo(400);
  scrollTo(10);
  expect(grow()).toBe("glide");
  scrollTo(900);
  expect(grow()).toBeUndefined();
  await add(4);
  expect(grow()).toBe("jump");
});

test("what becomes shorter above the end is no step back", async () => {
  const { grow, scrollTo } = await open();
  scrollTo(100);
  grow(-300);
  scrollTo(100);
  expect(grow()).toBe("glide");
});
