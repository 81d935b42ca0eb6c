import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import type { TimelineItem } from "../../rows/timelineItem";
import { createIndexScroller } from "./indexScroller";
import { ListPosition } from "./listPosition";
import type { Kept } from "./placeKeeper";
import { RowHeights } from "./rowHeights";

const HEIGHT = 600;

/** Rows of 100 each, newest first. */
const rowsOf = (name: string, count: number) =>
  Array.from(
    { length: count },
    (_, at) => ({ key: `${name}${at}`, kind: "result" }) as TimelineItem,
  );
const request = (key: string) => ({ key, kind: "approval", resolved: false }) as TimelineItem;

/** A list that stands at its newest end, in a browser or on a phone, which keeps places by itself. */
function listOf(data: readonly TimelineItem[], host: "browser" | "phone" = "browser") {
  const rows = new RowHeights();
  const { scheduler, advance } = createClock();
  const scroller = createIndexScroller(
    () => ({
      scrollToIndex({ index, viewPosition = 0 }) {
        const { offset, length } = rows.place(rows.shown, index);
        scheduler.frame(() => scrollTo(Math.max(0, offset + viewPosition * (length - HEIGHT))));
      },
    }),
    { scheduler },
  );
  /** `come` is how much has come below what is kept since the last frame. */
  const list: { offset: number; kept?: Kept; come: number } = { offset: 0, come: 0 };
  const scrollTo = (next: number) => {
    list.offset = next;
    position.scrolled(next, HEIGHT);
  };
  const keeper = {
    offset: () => list.offset,
    keep(kept?: Kept) {
      list.kept = kept;
    },
    placeOf: () => undefined,
    restore() {
      list.offset += list.come;
      position.shifted(list.come);
      list.come = 0;
    },
    placed: () => {},
  };
  const position: ListPosition = new ListPosition({
    rows,
    scroller,
    scrollTo,
    ...(host === "browser" && { keeper }),
    now: scheduler.now,
  });
  position.rendered(data);
  position.resized(HEIGHT, false);
  position.contentResized();
  const drag = (offset: number) => {
    position.dragged(true);
    scrollTo(offset);
    position.dragged(false);
  };
  /** So much has come below the row that is kept, and the list was scrolled for that. */
  const keep = (by: number) => {
    list.offset += by;
    // A phone tells of it only by the scroll.
    if (host === "browser") position.shifted(by);
    position.contentResized();
    scrollTo(list.offset);
  };
  return { position, list, rows, advance, scrollTo, drag, keep };
}

/** A list that somebody has scrolled to an offset. */
function readAt(offset: number) {
  const read = listOf(rowsOf("old", 30));
  read.drag(offset);
  return read;
}

test.each<[string, number, (position: ListPosition) => void, number]>([
  ["a second line in the composer moves nothing", 500, (list) => list.resized(580, false), 520],
  ["nor do the commands that “/” lists there", 500, (list) => list.resized(319, false), 781],
  [
    "a keyboard pushes the text up, and the commands above it don’t",
    500,
    (list) => {
      // The composer gives up some room below it.
      list.resized(620, true);
      list.resized(300, true);
      list.resized(100, true);
    },
    680,
  ],
  [
    "another screen that lay over it changes nothing",
    500,
    (list) => {
      list.resized(0, false);
      list.scrolled(0, 0);
      list.contentResized();
      list.resized(HEIGHT, false);
    },
    500,
  ],
  ["new rows don’t take somebody away who reads", 500, (list) => list.contentResized(), 500],
  ["they do at the newest end", 60, (list) => list.contentResized(), 0],
  ["and so does a notice", 60, (list) => list.resized(560, false), 0],
  ["but not from under a message that is being edited", 60, edits("old1"), 60],
  ["unless that is out of sight", 60, edits("old9"), 0],
])("%s", (_name, offset, happens, expected) => {
  const { position, list } = readAt(offset);
  happens(position);
  expect(list.offset).toBe(expected);
});

function edits(key: string) {
  return (list: ListPosition) => {
    list.write(key);
    list.contentResized();
  };
}

test("a notice that goes as many rows come doesn’t take somebody away who reads", () => {
  const { position, list } = readAt(500);
  list.come = 8000;
  position.resized(HEIGHT + 40, false);
  expect(list.offset).toBe(8460);
});

test("whoever scrolls to the newest end and writes there at once isn’t taken back", () => {
  const { position, list } = readAt(500);
  // The list hasn't told of the scroll yet.
  list.offset = 0;
  position.resized(580, false);
  expect(list.offset).toBe(0);
});

test("an edited message comes back into sight until the user leaves it or writes elsewhere", async () => {
  const { position, list, advance, drag } = readAt(500);
  edits("old9")(position);
  position.resized(300, true);
  expect(list.offset).toBe(700);
  drag(0);
  position.resized(260, true);
  position.write(undefined);
  position.resized(240, true);
  await advance(500);
  expect(list.offset).toBe(0);
});

test("so does a card’s field", async () => {
  const { position, list, drag } = listOf([request("question"), ...rowsOf("old", 30)]);
  position.write(undefined, { hiddenAbove: async () => 70 });
  position.resized(300, true);
  await Promise.resolve();
  expect(list.offset).toBe(70);
  drag(900);
  position.resized(260, true);
  await Promise.resolve();
  expect(list.offset).toBe(940);
});

test("whoever scrolls without a finger, as by the Tab key, stays there and is known to scroll", async () => {
  const { position, list, advance, scrollTo } = listOf(rowsOf("old", 30));
  expect(position.isUserScrolling()).toBe(false);
  scrollTo(700);
  expect(position.isUserScrolling()).toBe(true);
  position.contentResized();
  expect([list.offset, list.kept]).toEqual([700, {}]);
  await advance(300);
  expect(position.isUserScrolling()).toBe(false);
});

test("the list stands still while an open request is in sight, and then follows its end again", () => {
  const old = rowsOf("old", 30);
  const { position, list, keep, drag } = listOf([request("ask"), ...old]);
  expect(list.kept).toEqual({ key: "ask" });
  position.rendered([...rowsOf("new", 2), request("ask"), ...old]);
  keep(200);
  expect([list.offset, list.kept, position.isUserScrolling()]).toEqual([
    200,
    { key: "ask" },
    false,
  ]);

  position.rendered([...rowsOf("new", 3), ...old]);
  position.contentResized();
  expect([list.offset, list.kept]).toEqual([0, undefined]);

  position.rendered([request("next"), ...rowsOf("new", 3), ...old]);
  drag(1000);
  expect(list.kept).toEqual({});
});

test.each([
  ["moves a request only a little still waits at the newest end", 240, 0],
  ["goes back to read what came before it does not", 440, 440],
])("whoever %s", (_name, to, expected) => {
  for (const host of ["browser", "phone"] as const) {
    const old = rowsOf("old", 30);
    const { position, list, keep, drag } = listOf([request("ask"), ...old], host);
    position.rendered([...rowsOf("new", 2), request("ask"), ...old]);
    keep(200);
    drag(to);
    position.rendered([...rowsOf("new", 3), ...old]);
    position.contentResized();
    expect(list.offset).toBe(expected);
  }
});

test("after the user has sent something it follows its end in spite of the requests that were there", () => {
  const old = rowsOf("old", 30);
  const { position, list, drag } = listOf([request("ask"), ...old]);
  position.toEnd();
  position.contentResized();
  expect(list.kept).toBeUndefined();
  position.rendered([request("next"), request("ask"), ...old]);
  expect(list.kept).toEqual({ key: "next" });
  position.toEnd();
  drag(50);
  expect(list.kept).toEqual({ key: "next" });
  position.toEnd();
  position.contentResized();
  expect(list.kept).toBeUndefined();
  position.touched();
  expect(list.kept).toEqual({ key: "next" });
});

test("a request that a keyboard pushes out of sight no longer holds the list", () => {
  for (const host of ["browser", "phone"] as const) {
    const old = rowsOf("old", 30);
    const { position, keep, drag } = listOf([request("ask"), ...old], host);
    position.rendered([...rowsOf("new", 4), request("ask"), ...old]);
    keep(400);
    drag(0);
    expect(position.held.getState()).toEqual({ key: "ask" });
    position.resized(300, true);
    expect(position.held.getState()).toBeUndefined();
  }
});

test("an edit that is out of sight takes nobody away from a request", () => {
  const { position, list } = listOf([request("ask"), ...rowsOf("old", 30)]);
  edits("old20")(position);
  position.resized(580, false);
  expect([list.offset, list.kept]).toEqual([0, { key: "ask" }]);
});

test("whoever edits a message stays there when a request beside it is answered elsewhere", () => {
  const old = rowsOf("old", 30);
  const { position, list, keep } = listOf([request("first"), ...old]);
  edits("old0")(position);
  const since = [request("second"), ...rowsOf("new", 9)];
  position.rendered([...since, request("first"), ...old]);
  keep(1000);
  position.rendered([...since, ...old]);
  expect([list.offset, list.kept]).toEqual([1000, { key: "old0" }]);
});

test("a request that comes while another one is in sight is shown once that is answered", async () => {
  for (const host of ["browser", "phone"] as const) {
    const old = rowsOf("old", 30);
    const { position, list, advance, keep, drag } = listOf([request("first"), ...old], host);
    const since = [...rowsOf("newer", 9), request("second"), ...rowsOf("new", 9)];
    position.rendered([...since, request("first"), ...old]);
    keep(1900);
    expect([list.offset, list.kept]).toEqual([
      1900,
      host === "browser" ? { key: "first" } : undefined,
    ]);
    position.rendered([...since, ...old]);
    position.contentResized();
    await advance(500);
    expect(list.offset).toBe(900);
    // It still waits at the newest end.
    drag(940);
    position.rendered([...rowsOf("new", 18), ...old]);
    position.contentResized();
    expect(list.offset).toBe(0);
  }
});

test("a request that comes shows above the user’s messages that wait there", () => {
  const old = rowsOf("old", 30);
  const queue = rowsOf("queued", 9).map((row) => ({ ...row, kind: "tail" }) as TimelineItem);
  const { position, list } = listOf([...queue, ...old]);
  position.rendered([...queue, request("ask"), ...old]);
  position.contentResized();
  expect([list.offset, list.kept]).toEqual([900, { key: "ask" }]);
});

test("when several requests come at once, those that are out of sight are shown as well", () => {
  const old = rowsOf("old", 30);
  const { position, list, rows } = listOf(old);
  const since = [...rowsOf("new", 9), request("first"), ...old];
  position.rendered([request("second"), ...since]);
  expect(list.kept).toEqual({ key: "second" });
  position.rendered(since);
  expect([list.offset, list.kept]).toEqual([900, { key: "first" }]);
  // The heights of rows that come into sight are guesses at first.
  for (const { key } of rowsOf("new", 9)) rows.measured(key, 180);
  position.contentResized();
  expect(list.offset).toBe(9 * 180);
});
