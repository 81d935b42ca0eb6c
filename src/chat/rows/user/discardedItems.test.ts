import { eventsOf } from "@testing/sessionLog";
import { expect, test } from "vitest";
import { discardedItems, fetchDiscarded } from "./discardedItems";

test("an edit's discarded history is what people and agent said, in order", () => {
  const events = eventsOf([
    ["message", { role: "assistant", text: "Done" }, { superseded_by_seq: 9 }],
    ["message", { role: "user", text: "Fix it" }, { seq: 0, superseded_by_seq: 9 }],
    ["message", { role: "assistant", text: "Do", delta: true }, { superseded_by_seq: 9 }],
    ["message", { role: "assistant", text: "" }, { superseded_by_seq: 9 }],
    ["message", { role: "system", text: "Note" }, { superseded_by_seq: 9 }],
    ["thinking", { text: "Hm" }, { superseded_by_seq: 9 }],
    ["message", { role: "user", text: "Of another edit" }, { superseded_by_seq: 4 }],
  ]);
  expect(discardedItems(events, 9)).toEqual([
    { seq: 0, role: "user", text: "Fix it" },
    { seq: 1, role: "assistant", text: "Done" },
  ]);
});

test.each([
  [100, 130, [[99, 50]]],
  [10, 200, [[9, 200]]],
  [0, 5, [[0, 50]]],
  // The edit is followed by more, which nobody asked for.
  [
    3,
    1203,
    [
      [2, 500],
      [502, 500],
      [1002, 500],
    ],
  ],
])(
  "all that was discarded from event %i to %i is read, in as few pages",
  async (fromSeq, newSeq, pages) => {
    const log = eventsOf(
      Array.from({ length: 2000 }, (_, at) => [
        "message",
        { role: "assistant", text: `${at + 1}` },
        { seq: at + 1, superseded_by_seq: at + 1 < newSeq ? newSeq : undefined },
      ]),
    );
    const asked: unknown[] = [];
    const items = await fetchDiscarded(
      async ({ since_seq = 0, limit = 0 }) => {
        asked.push([since_seq, limit]);
        return { messages: log.slice(since_seq, since_seq + limit), has_more: true };
      },
      { fromSeq, newSeq },
    );
    expect(asked).toEqual(pages);
    expect(items.at(-1)?.seq).toBe(newSeq - 1);
  },
);
