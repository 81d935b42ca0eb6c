import { expect, test } from "vitest";
import type { TimelineItem } from "../../rows/timelineItem";
import type { ListedRow } from "./indexScroller";
import { ListPosition } from "./listPosition";
import { RowHeights } from "./rowHeights";

const HEIGHT = 600;

/** Rows of 100 each, newest first. */
const rowsOf = (name: string, count: number) =>
  Array.from(
    { length: count },
    (_, at) => ({ key: `${name}${at}`, kind: "result" }) as TimelineItem,
  );

/** A list that somebody has scrolled to an offset. Each row is unmounted when others take its place. */
function readAt(offset: number) {
  const rows = new RowHeights();
  const held: ListedRow[] = [];
  const list = { offset };
  const position = new ListPosition({
    rows,
    scroller: { scrollTo: (row) => held.push(row), isScrolling: () => false, cancel: () => {} },
    scrollTo(next) {
      list.offset = next;
      position.scrolled(next, HEIGHT);
    },
    holds: () => false,
  });
  position.rendered(rowsOf("old", 30));
  position.resized(HEIGHT);
  position.contentResized(3000);
  position.dragged(true);
  list.offset = offset;
  position.scrolled(offset, HEIGHT);
  position.dragged(false);
  return { position, list, held };
}

test.each<[string, number, (position: ListPosition) => void, number]>([
  ["a second line in the composer moves nothing", 500, (list) => list.resized(580), 520],
  ["a keyboard pushes the text up", 500, (list) => list.resized(300), 500],
  [
    "what came while another screen lay over it changes nothing",
    500,
    (list) => {
      list.resized(0);
      list.scrolled(0, 0);
      list.contentResized(3200);
      list.resized(HEIGHT);
    },
    700,
  ],
  ["new rows don’t take somebody away who reads", 500, (list) => list.contentResized(3100), 500],
  ["they do at the newest end", 60, (list) => list.contentResized(3100), 0],
  ["but not from under a message that is being edited", 60, edits("old0", 3100), 60],
])("%s", (_name, offset, happens, expected) => {
  const { position, list } = readAt(offset);
  happens(position);
  expect(list.offset).toBe(expected);
});

function edits(key: string, content: number) {
  return (list: ListPosition) => {
    list.write(key);
    list.contentResized(content);
  };
}

test("an edited message comes back into sight until the user writes elsewhere", () => {
  const { position, list, held } = readAt(500);
  position.write("old9");
  position.resized(300);
  expect(held.map(({ key }) => key)).toEqual(["old9"]);
  position.write(undefined);
  position.resized(280);
  expect(held).toHaveLength(1);
  position.toEnd();
  position.contentResized(3100);
  expect(list.offset).toBe(0);
});

test("many rows at once leave the one on top where it was, also while more of them come", () => {
  const { position, held, list } = readAt(1030);
  const [first, second] = [rowsOf("new", 40), rowsOf("newer", 10)];
  position.rendered([...first, ...rowsOf("old", 30)]);
  position.rendered([...second, ...first, ...rowsOf("old", 30)]);
  // Its upper end is at 1700, and the list's at 1630.
  const top = { key: "old16", fromTop: -70 };
  expect(held).toEqual([expect.objectContaining(top), expect.objectContaining(top)]);
  expect(held[1]?.index()).toBe(66);

  // Whoever scrolls on isn't held for longer than a moment.
  position.dragged(true);
  position.rendered(rowsOf("old", 30));
  expect([held.length, list.offset]).toEqual([2, 1030]);
});
