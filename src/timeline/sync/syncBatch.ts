import type { RealtimeEvent } from "@/core/contract/frames";
import type { SessionEvent } from "@/core/contract/session";
import type { HistoryWindow } from "@/core/stores/eventsStore";
import { endsTurn } from "../fold/blockCut";

/** What the realtime client delivered for a session, waiting for the next commit. */
export type SessionSyncItem =
  | { kind: "persistent"; msg: SessionEvent; meta: { backfill: boolean } }
  | { kind: "window"; info: HistoryWindow }
  | { kind: "older"; msgs: readonly SessionEvent[]; info: HistoryWindow }
  | { kind: "ephemeral"; ev: RealtimeEvent }
  | { kind: "state"; state: string; ev: RealtimeEvent }
  /** Only brings about a commit, so that a repair runs. */
  | { kind: "repair" };

export type SyncBatch = {
  older: SessionEvent[];
  fresh: SessionEvent[];
  /** Those of the fresh events that came over the socket. */
  liveSeqs: Set<number>;
  ephemeral: RealtimeEvent[];
  windows: HistoryWindow[];
  /** The latest. */
  state?: { state: string; payload: unknown };
};

export function sortBatch(items: readonly SessionSyncItem[]): SyncBatch {
  const batch: SyncBatch = {
    older: [],
    fresh: [],
    liveSeqs: new Set(),
    ephemeral: [],
    windows: [],
  };
  for (const item of items) {
    switch (item.kind) {
      case "persistent":
        batch.fresh.push(item.msg);
        if (!item.meta.backfill) batch.liveSeqs.add(item.msg.seq);
        // What was being written when a turn ended is over, and must not show up again.
        if (endsTurn(item.msg)) batch.ephemeral = batch.ephemeral.filter(isStatus);
        break;
      case "older":
        batch.older.push(...item.msgs);
        batch.windows.push(item.info);
        break;
      case "window":
        batch.windows.push(item.info);
        break;
      case "ephemeral":
        batch.ephemeral.push(item.ev);
        break;
      case "state":
        batch.state = { state: item.state, payload: item.ev.payload };
    }
  }
  return batch;
}

function isStatus({ type }: RealtimeEvent): boolean {
  return type !== "message" && type !== "thinking";
}
