import { type StreamingStore, selectStreaming } from "@/core/stores/streamingStore";
import { type RowsStore, selectRows } from "@/timeline/rows/rowsStore";
import type { StreamItem, TimelineItem } from "../rows/timelineItem";
import { runHasWork } from "./runRules";
import { blockTurnId, StreamChunker, streamItems } from "./streamItems";

type Stores = { rows: RowsStore; streaming: StreamingStore };

/**
 * What the agent is writing in one session. While a text only grows, its own row re-renders and the
 * list doesn't: the list holds each item as it was when it first appeared.
 */
export class LiveItems {
  private readonly chunker = new StreamChunker();
  private listed: readonly StreamItem[] = [];
  private current: readonly StreamItem[] = [];
  private madeOf: readonly unknown[] = [];

  constructor(
    private readonly stores: Stores,
    private readonly sessionId: string,
  ) {}

  readonly subscribe = (changed: () => void): (() => void) => {
    const leave = [this.stores.rows.subscribe(changed), this.stores.streaming.subscribe(changed)];
    return () => {
      for (const stop of leave) stop();
    };
  };

  /** The same list until an item comes or goes. */
  readonly list = (): readonly StreamItem[] => {
    this.refresh();
    return this.listed;
  };

  /** The item's current version. Items that aren't being written are returned unchanged. */
  latest(item: TimelineItem): TimelineItem {
    if (!isWritten(item)) return item;
    this.refresh();
    return this.current.find(({ key }) => key === item.key) ?? item;
  }

  private refresh(): void {
    const { stores, sessionId, listed } = this;
    const rows = selectRows(sessionId)(stores.rows.getState());
    const entry = selectStreaming(sessionId)(stores.streaming.getState());
    if (this.madeOf[0] === rows && this.madeOf[1] === entry) return;
    this.madeOf = [rows, entry];
    this.current = streamItems(entry, this.chunker, blockTurnId(rows), runHasWork(rows));
    const isSame =
      this.current.length === listed.length &&
      this.current.every(({ key }, at) => key === listed[at]?.key);
    if (!isSame) this.listed = this.current;
  }
}

export const isWritten = ({ kind }: TimelineItem) =>
  kind === "streamAnswer" || kind === "streamThinking";
