import { resetStore } from "@/core/stores/resetStore";
import { createRowsStore, type RowsStore } from "../rows/rowsStore";
import { createSubagentsStore, type SubagentsStore } from "../subagents/subagentsStore";

/** What is derived from the sessions' logs. Stands beside the core's stores in one record. */
export type TimelineStores = { rows: RowsStore; subagents: SubagentsStore };

export function createTimelineStores(): TimelineStores {
  return { rows: createRowsStore(), subagents: createSubagentsStore() };
}

/** Forgets what sessions contain, so that the next user of the device can't read it. */
export function clearTimelineStores({ rows, subagents }: TimelineStores): void {
  resetStore(rows);
  resetStore(subagents);
}
