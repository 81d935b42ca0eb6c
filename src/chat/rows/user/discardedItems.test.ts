import { eventsOf } from "@testing/sessionLog";
import { expect, test } from "vitest";
import { discardedItems, discardedPage } from "./discardedItems";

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
  [100, 130, 99, 50],
  [10, 200, 9, 200],
  [0, 5, 0, 50],
])("events %i to %i are all within the page that is asked for", (fromSeq, newSeq, since, limit) => {
  expect(discardedPage({ fromSeq, newSeq })).toMatchObject({ since_seq: since, limit });
});
