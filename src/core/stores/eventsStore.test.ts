/*
 * Checks how the event log tracks missing numbers, drops duplicates and treats a history window.
 * `setUp` wraps a fresh store with a write counter and an `append` that takes and returns bare
 * sequence numbers, so each test can compare what was sent, what was added and how often listeners
 * ran.
 */
import { expect, test } from "vitest";
import type { SessionEvent } from "../contract/session";
import { appendEvents, createEventsStore, setEventsWindow, sortedEvents } from "./eventsStore";

const event = (seq: number, text = ""): SessionEvent => ({
  session_id: "s",
  seq,
  type: "message",
  payload: { text },
  created_at: "",
});

function setUp() {
  const store = createEventsStore();
  let writes = 0;
  store.subscribe(() => {
    writes += 1;
  });
  return {
    store,
    append: (...seqs: number[]) =>
      appendEvents(
        store,
        "s",
        seqs.map((seq) => event(seq)),
      ).map(({ seq }) => seq),
    log: () => store.getState().bySession.s,
    writes: () => writes,
  };
}

test("late events split and close the gaps that were skipped", () => {
  const { append, log } = setUp();
  // The rows build on one another in a single log. 7 after 3 leaves 4 to 6 open, 5 splits that
  // into two single numbers, and 10 opens 8 to 9; the remaining rows close the gaps out of order.
  const steps: [append: number[], gaps: [number, number][]][] = [
    [[1, 2, 3], []],
    [[7], [[4, 6]]],
    [
      [5],
      [
        [4, 4],
        [6, 6],
      ],
    ],
    [
      [10],
      [
        [4, 4],
        [6, 6],
        [8, 9],
      ],
    ],
    [
      [4],
      [
        [6, 6],
        [8, 9],
      ],
    ],
    [[9, 6], [[8, 8]]],
    [[8], []],
  ];
  for (const [seqs, gaps] of steps) {
    append(...seqs);
    expect(log()?.gaps).toEqual(gaps);
  }
  expect(sortedEvents(log()).map(({ seq }) => seq)).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10]);
  expect(log()?.maxSeq).toBe(10);
});

test("only what is new comes back, in order, and the first of two equal numbers stays", () => {
  const { store, append, log, writes } = setUp();
  append(1, 2, 3);
  const first = event(5, "first");
  // 3 is already in the log and the second 5 comes too late, so two of four events remain, sorted
  // to 5, 6.
  const added = appendEvents(store, "s", [event(6), first, event(5, "second"), event(3, "again")]);
  expect(added.map(({ seq }) => seq)).toEqual([5, 6]);
  expect(log()?.bySeq.get(5)).toBe(first);
  expect(writes()).toBe(2);

  const before = log();
  expect(append(3, 5)).toEqual([]);
  expect(log()).toBe(before);
  expect(writes()).toBe(2);
  // The `bySeq` map is the same one throughout, so the log object around it has to be replaced for
  // a change to show.
  append(7);
  expect(log()).not.toBe(before);
});

test.each([
  { minSeq: 100, first: 100, gaps: [] },
  { minSeq: 100, first: 103, gaps: [[100, 102]] },
  { minSeq: null, first: 3, gaps: [[1, 2]] },
])("with a window from $minSeq, a log that begins at $first misses $gaps", (row) => {
  const { store, append, log, writes } = setUp();
  // With `minSeq` 100 the log counts as complete up to 99, so starting at 103 misses 100 to 102.
  // With null it counts from 1, so starting at 3 misses 1 and 2.
  const window = { minSeq: row.minSeq, hasMoreBefore: true, cutMidTurn: false };
  setEventsWindow(store, "s", window);
  // An equal copy causes no second write, as windows are compared field by field.
  setEventsWindow(store, "s", { ...window });
  expect(writes()).toBe(1);
  append(row.first);
  expect(log()).toMatchObject({ gaps: row.gaps, window });
});
