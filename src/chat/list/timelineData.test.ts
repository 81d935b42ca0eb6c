import { expect, test } from "vitest";
import type { DisplayRow } from "@/timeline/rows/displayRow";
import { isHiddenRow } from "./timelineData";

const file = { id: "att_1", kind: "attached_file" };

test.each([
  ["an answer’s files without pictures", { kind: "media", images: [], files: [file] }, false],
  ["a caption alone", { kind: "media", images: [], caption: "Look" }, false],
  ["media without anything", { kind: "media", images: [] }, true],
  ["a message that is still held", { kind: "planGate", state: "open", done: false }, false],
  ["the latest that was let through", { kind: "planGate", state: "cleared", done: true }, false],
  ["one before it", { kind: "planGate", state: "cleared", done: false }, true],
])("what takes a place in the list: %s", (_case, row, hidden) => {
  expect(isHiddenRow(row as unknown as DisplayRow)).toBe(hidden);
});
