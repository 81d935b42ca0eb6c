import { eventsOf } from "@testing/sessionLog";
import { expect, it } from "vitest";
import { keepThinking, segmentThinking, THINK_KEEP_MS } from "./thinkingSegments";
import { TimelineDeriver } from "./timelineDeriver";

it("each run of thinking becomes one segment, and everything else stays where it was", () => {
  const deriver = new TimelineDeriver();
  deriver.append(
    eventsOf([
      ["thinking", { message_id: "a", text: "One", duration_ms: THINK_KEEP_MS - 1 }],
      ["tool", { tool_call_id: "t", tool: "Bash" }],
      ["thinking", { text: "Two\n\n three ", duration_ms: THINK_KEEP_MS }],
      ["thinking", { text: " " }],
    ]),
  );
  const [short, tool, long] = segmentThinking(deriver.items);
  expect(tool).toBe(deriver.items[1]);
  expect(short).toMatchObject({ key: "th-a", lines: ["One"], items: [{ mid: "a" }] });
  expect(long).toMatchObject({
    key: "th-s3",
    lines: ["Two", "three"],
    durationMs: THINK_KEEP_MS,
    startedAt: Date.UTC(2026, 2, 2, 9, 0, 2),
  });
  const kept = [short, long].map((item) => item?.kind === "thinkseg" && keepThinking(item));
  expect(kept).toEqual([false, true]);
});
