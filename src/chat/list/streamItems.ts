import type { StreamingEntry } from "@/core/stores/streamingStore";
import type { DisplayRow } from "@/timeline/rows/displayRow";
import { rowKey } from "@/timeline/rows/rowKey";
import { type ChunkedAnswer, splitAnswerChunks } from "@/timeline/text/answerChunks";
import { stripLeakedToolMarkup } from "@/timeline/text/leakedToolMarkup";
import type { StreamItem, StreamThinkingItem } from "../rows/timelineItem";

const NO_CHUNKS: ChunkedAnswer = { chunks: [], committed: 0, committedLength: 0 };
const NO_ITEMS: readonly StreamItem[] = [];

type HeldAnswer = { text: string; shown: string; answer: ChunkedAnswer };

/**
 * Remembers how live texts were cut, and what was handed out for them, so that only what changed
 * comes as a new object. One for each session on the screen.
 */
export class StreamChunker {
  private readonly answers = new Map<string, HeldAnswer>();
  private readonly items = new Map<string, StreamItem>();

  chunks(messageId: string, text: string): ChunkedAnswer {
    const held = this.answers.get(messageId);
    if (held?.text === text) return held.answer;
    const shown = stripLeakedToolMarkup(text, { streaming: true });
    const answer = shown ? splitAnswerChunks(shown, this.reusable(held, shown)) : NO_CHUNKS;
    this.answers.set(messageId, { text, shown, answer });
    return answer;
  }

  /** The item handed out before, if it says the same. */
  item(item: StreamItem): StreamItem {
    const held = this.items.get(item.key);
    if (held && isSame(held, item)) return held;
    this.items.set(item.key, item);
    return item;
  }

  /** Forgets all but the given answers and items. */
  prune(messageIds: ReadonlySet<string>, keys: ReadonlySet<string>): void {
    for (const id of this.answers.keys()) if (!messageIds.has(id)) this.answers.delete(id);
    for (const key of this.items.keys()) if (!keys.has(key)) this.items.delete(key);
  }

  /** A text that was rewritten from further up is cut anew. */
  private reusable(held: HeldAnswer | undefined, shown: string): ChunkedAnswer | undefined {
    if (!held) return undefined;
    const { committedLength } = held.answer;
    const isKept = shown.slice(0, committedLength) === held.shown.slice(0, committedLength);
    return isKept ? held.answer : undefined;
  }
}

/** The block that new rows join, so that live items can carry the keys of the rows to come. */
export function blockTurnId(rows: readonly DisplayRow[]): string | undefined {
  return rows.at(-1)?.turnId;
}

/**
 * What the agent is writing, in order. `turnId` is that of the newest rows. Each item has the key
 * of the row that the finished text gets, so its component stays mounted when the text moves into
 * the log.
 */
export function streamItems(
  entry: StreamingEntry | undefined,
  chunker: StreamChunker,
  turnId?: string,
  hasWork = false,
): readonly StreamItem[] {
  const items: StreamItem[] = [];
  const messageIds = new Set<string>();
  const base = turnId || entry?.turnId || "stream";
  let initial = !hasWork;

  for (const messageId of entry?.order ?? []) {
    const thinking = entry?.thinking[messageId];
    // What a subagent says shows with the subagent.
    if (thinking && !thinking.parent) {
      const { text, startedAt, ended, durationMs } = thinking;
      const item: StreamThinkingItem = {
        key: rowKey(base, "thinking", messageId),
        kind: "streamThinking",
        messageId,
        text,
        startedAt,
        ...(ended && { ended }),
        ...(durationMs !== undefined && { durationMs }),
        ...(initial && { initial }),
      };
      items.push(chunker.item(item));
    }
    const answer = entry?.answers[messageId];
    if (!answer?.text || answer.parent) continue;
    initial = false;
    messageIds.add(messageId);
    const { chunks } = chunker.chunks(messageId, answer.text);
    for (const chunk of chunks) {
      const key = rowKey(base, "answerChunk", `${messageId}#${chunk.index}`);
      const last = chunk.index === chunks.length - 1;
      items.push(chunker.item({ key, kind: "streamAnswer", messageId, chunk, last }));
    }
  }
  chunker.prune(messageIds, new Set(items.map((item) => item.key)));
  return items.length === 0 ? NO_ITEMS : items;
}

function isSame(one: StreamItem, other: StreamItem): boolean {
  if (one.kind === "streamAnswer") {
    return other.kind === "streamAnswer" && one.chunk === other.chunk && one.last === other.last;
  }
  return (
    other.kind === "streamThinking" &&
    one.text === other.text &&
    one.ended === other.ended &&
    one.durationMs === other.durationMs &&
    one.startedAt === other.startedAt &&
    one.initial === other.initial
  );
}
