import type { TextInput } from "react-native";
import { expect, test } from "vitest";
import { PretendList, type PretendRow } from "./pretendList";

/** The list shows 600 of them at a time. */
const rowsOf = (name: string, count: number): PretendRow[] =>
  Array.from({ length: count }, (_, at) => ({ key: `${name}${at}`, kind: "result", height: 100 }));
const request = (key: string): PretendRow => ({
  key,
  kind: "approval",
  resolved: false,
  height: 100,
});
const FIELD = {} as TextInput;

/** A list that stands at its newest end. */
const listOf = (...newest: readonly PretendRow[]) =>
  new PretendList([...newest, ...rowsOf("old", 30)]);

test.each<[string, number, (list: PretendList) => void, number]>([
  ["a second line in the composer moves nothing", 500, (list) => list.resize(580), 520],
  ["nor do the commands that “/” lists there", 500, (list) => list.resize(319), 781],
  [
    "a keyboard pushes the text up, and the commands above it don’t",
    500,
    (list) => {
      // The composer gives up some room below it.
      list.resize(620, true);
      list.resize(300, true);
      list.resize(100, true);
    },
    680,
  ],
  [
    "another screen that lay over it changes nothing",
    500,
    ({ rules }) => {
      rules.resized(0, false);
      rules.scrolled(0, 0, 0);
      rules.contentResized();
      rules.resized(600, false);
    },
    500,
  ],
  [
    "new rows don’t take somebody away who reads",
    500,
    (list) => list.add(...rowsOf("new", 2)),
    700,
  ],
  ["they do at the newest end", 60, (list) => list.add(...rowsOf("new", 2)), 0],
  ["and so does a notice", 60, (list) => list.resize(560), 0],
  ["but not from under a message that is being edited", 60, works("old1"), 260],
  ["unless that is out of sight", 60, works("old9"), 0],
])("%s", (_name, offset, happens, expected) => {
  const list = listOf();
  list.drag(offset);
  happens(list);
  expect(list.offset).toBe(expected);
});

/** The agent works on while a message is edited. */
function works(edited: string) {
  return (list: PretendList) => {
    list.write(edited);
    list.add(...rowsOf("new", 2));
  };
}

test("an edited message comes back into sight until the user leaves it or writes elsewhere", () => {
  const list = listOf();
  list.drag(500);
  list.write("old9");
  list.resize(300, true);
  expect(list.offset).toBe(700);
  list.drag(0);
  list.resize(260, true);
  list.write(undefined);
  list.resize(240, true);
  expect(list.offset).toBe(0);
});

test("so does a card’s field", async () => {
  const list = listOf(request("question"));
  list.write(FIELD);
  list.resize(300, true);
  await Promise.resolve();
  list.pass();
  expect(list.offset).toBe(70);
  list.drag(900);
  list.resize(260, true);
  await Promise.resolve();
  list.pass();
  expect(list.offset).toBe(940);
});

test("whoever scrolls without a finger, as by a screen reader, stays there and is known to scroll", () => {
  const list = listOf();
  expect(list.rules.isUserScrolling()).toBe(false);
  list.scroll(700);
  list.pass();
  expect(list.rules.isUserScrolling()).toBe(true);
  list.add(...rowsOf("new", 2));
  expect([list.offset, list.held]).toEqual([900, {}]);
  list.wait(300);
  expect(list.rules.isUserScrolling()).toBe(false);
});

test("the list stands still while an open request is in sight, and then follows its end again", () => {
  const list = listOf(request("ask"));
  list.add(...rowsOf("new", 2));
  expect([list.offset, list.held, list.rules.isUserScrolling()]).toEqual([
    200,
    { key: "ask" },
    false,
  ]);
  list.remove("ask");
  expect([list.offset, list.held]).toEqual([0, undefined]);

  list.add(request("next"));
  list.drag(1000);
  expect(list.held).toEqual({});
});

test.each([
  ["moves a request only a little still waits at the newest end", 240, 0],
  ["goes back to read what came before it does not", 440, 340],
])("whoever %s", (_name, to, expected) => {
  const list = listOf(request("ask"));
  list.add(...rowsOf("new", 2));
  list.drag(to);
  list.remove("ask");
  expect(list.offset).toBe(expected);
});

test("after the user has sent something it follows its end in spite of the requests that were there", () => {
  const list = listOf(request("ask"));
  list.rules.toEnd();
  list.add(...rowsOf("new", 2));
  expect([list.offset, list.held]).toEqual([0, undefined]);
  list.add(request("next"));
  expect(list.held).toEqual({ key: "next" });
  list.rules.toEnd();
  list.drag(50);
  expect(list.held).toEqual({ key: "next" });
  list.rules.toEnd();
  list.add(...rowsOf("newer", 2));
  expect(list.held).toBeUndefined();
  list.rules.touched();
  expect(list.held).toEqual({ key: "next" });
});

test("the map’s button gives way only to an open request that it would lie on, whatever holds the list", () => {
  const list = listOf(request("ask"));
  const yields = () => list.rules.mapYields.getState();
  list.add(...rowsOf("new", 9));
  const yieldsAt = (offset: number) => {
    list.drag(offset);
    return yields();
  };
  expect([900, 700, 570, 500, 200].map(yieldsAt)).toEqual([false, false, true, false, false]);
  list.drag(570);
  list.remove("ask");
  expect(yields()).toBe(false);

  list.add(request("next"));
  list.rules.toEnd();
  list.add(...rowsOf("newer", 3));
  expect([list.held, yields()]).toEqual([undefined, true]);
});

test("so it does if they were editing a message while a request came", () => {
  const list = listOf();
  list.write("old0");
  list.add(...rowsOf("newer", 9), request("ask"), ...rowsOf("new", 9));
  list.rules.toEnd();
  list.write(undefined);
  expect([list.offset, list.held]).toEqual([0, undefined]);
});

test("a request that a keyboard pushes out of sight no longer holds the list", () => {
  const list = listOf(request("ask"));
  list.add(...rowsOf("new", 4));
  list.drag(0);
  expect(list.held).toEqual({ key: "ask" });
  list.resize(300, true);
  expect(list.held).toBeUndefined();
});

test("an edit that is out of sight takes nobody away from a request", () => {
  const list = listOf(request("ask"));
  list.write("old20");
  list.resize(580);
  expect([list.offset, list.held]).toEqual([0, { key: "ask" }]);
});

test("whoever edits a message stays there when a request beside it is answered elsewhere", () => {
  const list = listOf(request("first"));
  list.write("old0");
  list.add(request("second"), ...rowsOf("new", 9));
  list.remove("first");
  expect([list.standing("old0"), list.held]).toEqual([100, { key: "old0" }]);
});

test("a request that comes while a finger draws the list shows once that lets go", () => {
  const list = listOf(...rowsOf("newest", 9));
  list.rules.dragged(true);
  list.scroll(700);
  list.pass();
  list.add(request("ask"));
  expect(list.offset).toBe(800);
  list.rules.dragged(false);
  list.pass();
  expect([list.offset, list.held]).toEqual([0, { key: "ask" }]);
});

test("whoever gives up an edit at the newest end follows that again, whatever has come meanwhile", () => {
  const list = listOf();
  list.press("old1", () => {
    list.write("old1");
    // The field is higher than the message.
    list.grow("old1", 250);
  });
  list.add(...rowsOf("new", 6));
  expect(list.held).toEqual({ key: "old1" });
  list.write(undefined);
  list.grow("old1", 100);
  expect([list.offset, list.held]).toEqual([0, undefined]);
});

test.each([
  ["to whoever waits at the newest end", 0, 0],
  // Also if they move the list down as far as they had come up from there.
  ["to nobody who reads further up", 300, 350],
])("a request that has come during an edit shows after it, but %s", (_name, from, expected) => {
  const list = listOf();
  list.drag(from);
  list.write("old4");
  list.add(...rowsOf("new", 9), request("ask"), ...rowsOf("newer", 9));
  list.drag(list.offset - from + 50);
  list.write(undefined);
  expect(list.standing(from > 0 ? "old4" : "ask")).toBe(expected);
});

test("whoever folds a long text from its middle still sees it", () => {
  const list = listOf();
  list.grow("old9", 2000);
  list.drag(1900);
  list.press("old9", () => list.grow("old9", 200));
  expect(list.standing("old9")).toBe(400);
});

test("a request that comes while another one is in sight is shown once that is answered", () => {
  const list = listOf(request("first"));
  list.add(...rowsOf("newer", 9), request("second"), ...rowsOf("new", 9));
  expect([list.offset, list.held]).toEqual([1900, { key: "first" }]);
  // The answer was typed, and its field still has the focus.
  list.write(FIELD);
  list.remove("first");
  list.write(undefined);
  expect([list.offset, list.held]).toEqual([900, { key: "second" }]);
  // It still waits at the newest end.
  list.wait(500);
  list.drag(940);
  list.remove("second");
  expect(list.offset).toBe(0);
});

test.each([
  ["", 0],
  [", also after a while behind another page", 2000],
])("a request that comes shows above the user’s messages that wait there%s", (_name, covered) => {
  const queue = rowsOf("queued", 9);
  const list = listOf(...queue);
  if (covered > 0) list.resize(0);
  list.show((rows) => [...queue, request("ask"), ...rows.slice(9)]);
  list.wait(covered);
  list.resize(600);
  expect([list.offset, list.held]).toEqual([900, { key: "ask" }]);
});

test("when several requests come at once, those that are out of sight are shown as well", () => {
  const list = listOf();
  // The heights of rows that come are guesses at first.
  const many = rowsOf("new", 9).map((row) => ({ ...row, height: 180 }));
  list.add(request("second"), ...many, request("first"));
  expect(list.held).toEqual({ key: "second" });
  list.remove("second");
  expect([list.standing("first"), list.held]).toEqual([0, { key: "first" }]);
});
