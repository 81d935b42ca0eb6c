import { parseTime } from "../text/parseTime";
import type { FoldItem, ThinkingItem } from "./foldItem";

/** Thinking that took less doesn't stand on its own. */
export const THINK_KEEP_MS = 3000;

/** Thinking that is still being written has no end yet. */
export type LiveThinkingItem = ThinkingItem & { streaming?: boolean; startedAt?: number };

/** A run of thinking, read as one. */
export type ThinkingSegment = {
  kind: "thinkseg";
  key: string;
  items: readonly LiveThinkingItem[];
  durationMs: number;
  /** Without the empty ones. */
  lines: readonly string[];
  streaming: boolean;
  /** Milliseconds since the epoch. */
  startedAt?: number;
};

/** The items with each run of thinking put together. */
export function segmentThinking(
  items: readonly (FoldItem | LiveThinkingItem)[],
): (FoldItem | ThinkingSegment)[] {
  const out: (FoldItem | ThinkingSegment)[] = [];
  let run: LiveThinkingItem[] = [];
  const close = () => {
    if (run.length > 0) out.push(segmentOf(run));
    run = [];
  };
  for (const item of items) {
    if (item.kind === "thinking") {
      run.push(item);
    } else {
      close();
      out.push(item);
    }
  }
  close();
  return out;
}

export function keepThinking(segment: ThinkingSegment): boolean {
  return !segment.streaming && segment.lines.length > 0 && segment.durationMs >= THINK_KEEP_MS;
}

function segmentOf(items: readonly LiveThinkingItem[]): ThinkingSegment {
  const [first] = items;
  const startedAt = first?.startedAt ?? parseTime(first?.at);
  return {
    kind: "thinkseg",
    key: `th-${first?.mid ?? first?.key}`,
    items,
    durationMs: items.reduce((sum, item) => sum + (item.durationMs ?? 0), 0),
    lines: items
      .flatMap((item) => item.text.split("\n"))
      .map((line) => line.trim())
      .filter(Boolean),
    streaming: items.some((item) => item.streaming),
    ...(startedAt !== undefined && { startedAt }),
  };
}
