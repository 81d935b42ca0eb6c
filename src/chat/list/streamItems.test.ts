import { createClock } from "@testing/clock";
import { sessionLog } from "@testing/sessionLog";
import { expect, test } from "vitest";
import { keyed } from "@/core/keyed";
import type { SessionSubscriptionHandlers } from "@/core/realtime/sessionSubscription";
import { createCoreStores } from "@/core/stores/coreStores";
import type { StreamingEntry } from "@/core/stores/streamingStore";
import { createRowsStore } from "@/timeline/rows/rowsStore";
import { createSubagentsStore } from "@/timeline/subagents/subagentsStore";
import { openSessionSync } from "@/timeline/sync/openSessionSync";
import { blockTurnId, StreamChunker, streamItems } from "./streamItems";

test("what is being written has the keys of the rows that it becomes", async () => {
  const { scheduler, advance } = createClock();
  const stores = {
    ...createCoreStores(),
    rows: createRowsStore(),
    subagents: createSubagentsStore(),
  };
  let handlers: SessionSubscriptionHandlers | undefined;
  const client = {
    subscribeSession(_id: string, _lastSeq: number, given: SessionSubscriptionHandlers) {
      handlers = given;
      return () => {};
    },
  };
  openSessionSync({ stores, client, scheduler }, "s1", 0);
  const rows = () => stores.rows.getState().bySession.s1 ?? [];
  const chunker = new StreamChunker();

  let compared = 0;
  for (const event of sessionLog({ events: 400 })) {
    const { type, payload } = event;
    const isWritten = type === "thinking" || (type === "message" && payload.role === "assistant");
    if (isWritten) {
      handlers?.onEphemeral?.({ stream: "ephemeral", session_id: "s1", type, payload });
      await advance(16);
    }
    const entry = stores.streaming.getState().bySession.s1;
    const live = streamItems(entry, chunker, blockTurnId(rows()));
    handlers?.onPersistent(event, { backfill: false });
    await advance(16);
    if (!isWritten) continue;
    const keys = new Set(rows().map(({ key }) => key));
    expect(live.length).toBeGreaterThan(0);
    expect(live.filter(({ key }) => !keys.has(key))).toEqual([]);
    compared += live.length;
  }
  expect(compared).toBeGreaterThan(50);
});

const paragraph = `${"word ".repeat(320)}\n\n`;
const entryOf = (text: string, more: Partial<StreamingEntry> = {}): StreamingEntry => ({
  turnId: "7",
  answers: keyed({ m1: { messageId: "m1", text } }),
  thinking: keyed(),
  order: ["m1"],
  ...more,
});

test("while an answer grows, only its last chunk is another object", () => {
  const chunker = new StreamChunker();
  const first = streamItems(entryOf(`${paragraph}${paragraph}And`), chunker, "3");
  const next = streamItems(entryOf(`${paragraph}${paragraph}And so`), chunker, "3");
  expect(next.map(({ key }) => key)).toEqual([0, 1, 2].map((n) => `3:answerChunk:m1#${n}`));
  expect(next.map((item, at) => item === first[at])).toEqual([true, true, false]);

  const rewritten = streamItems(entryOf(`No. ${paragraph}And so`), chunker, "3");
  expect(
    rewritten.map((item) => item.kind === "streamAnswer" && item.chunk.markdown).join(""),
  ).toBe(`No. ${paragraph}And so`);
});

test("a subagent's words don't show; the first thinking is told from later ones", () => {
  const thinking = (messageId: string, parent?: string) => ({
    messageId,
    text: "Hm",
    startedAt: 0,
    parent,
  });
  const items = streamItems(
    entryOf("Let me look.", {
      answers: keyed({
        sub: { messageId: "sub", text: "I am inside", parent: "t1" },
        m1: { messageId: "m1", text: "Let me look." },
      }),
      thinking: keyed({ sub: thinking("sub", "t1"), a: thinking("a"), b: thinking("b") }),
      order: ["sub", "a", "m1", "b"],
    }),
    new StreamChunker(),
  );
  expect(items.map((item) => [item.key, "initial" in item])).toEqual([
    ["7:thinking:a", true],
    ["7:answerChunk:m1#0", false],
    ["7:thinking:b", false],
  ]);
});
