import { expect, test } from "vitest";
import type { DisplayRow } from "@/timeline/rows/displayRow";
import { questionFate, storedItems, toItems } from "./chatItems";

const question = (key: string, clientMsgId?: string): DisplayRow => ({
  key,
  kind: "user",
  turnId: "1",
  text: `Question ${key}`,
  clientMsgId,
});

const chunk = (messageId: string, index: number, markdown: string): DisplayRow => ({
  key: `${messageId}#${index}`,
  kind: "answerChunk",
  turnId: "1",
  messageId,
  index,
  markdown,
  last: true,
});

const turn = (end?: "done" | "fail"): DisplayRow => ({
  key: "gap",
  kind: "turnGap",
  turnId: "1",
  end,
});

test("chunks are joined before their blocks are read, and what streams follows once", () => {
  const rows = [
    question("a"),
    chunk("m1", 0, "Here:\n```wb-action\n"),
    question("b"),
    chunk("m1", 1, '{"kind":"open_page","title":"Plus","route":"/plus"}\n```'),
  ];
  const live = [
    { messageId: "m1", text: "Here" },
    { messageId: "thought", text: "" },
    { messageId: "m2", text: "And **now**" },
  ];
  expect(toItems(rows, live)).toMatchObject([
    { id: "a", role: "user", text: "Question a", actions: [] },
    { id: "m1", role: "assistant", text: "Here:", actions: [{ title: "Plus" }] },
    { id: "b" },
    { id: "m2", text: "And now", live: true },
  ]);
});

test("finished answers aren’t split again", () => {
  const rows = [question("a"), chunk("m1", 0, "One")];
  const before = storedItems(rows);
  const after = storedItems([...rows, chunk("m1", 1, " more"), chunk("m2", 0, "Two")]);
  expect(after[0]).toBe(before[0]);
  expect(after[1]?.text).toBe("One more");
  expect(storedItems([...rows])[1]?.text).toBe("One");
});

const ERROR: DisplayRow = { key: "e", kind: "error", turnId: "1", text: "No" };
const LIVE = [{ messageId: "m2", text: "Be" }];

test.each([
  { of: "before its echo", rows: [chunk("m1", 0, "Old")], live: LIVE, fate: "open" },
  { of: "with its turn begun", rows: [question("a", "c1"), turn()], fate: "open" },
  { of: "with an answer streaming", rows: [question("a", "c1")], live: LIVE, fate: "answered" },
  {
    of: "with a stored answer",
    rows: [question("a", "c1"), turn("done"), chunk("m1", 0, "Yes")],
    fate: "answered",
  },
  {
    of: "failed",
    rows: [question("a", "c1"), turn("fail"), ERROR, { ...ERROR, text: "Failed" }],
    fate: { error: ERROR },
  },
  { of: "stopped", rows: [question("a", "c1"), turn("done")], fate: { error: undefined } },
])("what has come of a question $of", ({ rows, live = [], fate }) => {
  expect(questionFate("c1", rows, live)).toEqual(fate);
});
