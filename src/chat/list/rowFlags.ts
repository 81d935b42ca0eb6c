import type { DisplayRow } from "@/timeline/rows/displayRow";
import { isOver, lastRunHead } from "./runRules";

/** What a row's view must know of the rows around it, as keys. */
export type RowFlags = {
  /** Part of a run's work, folded or not. */
  readonly process: ReadonlySet<string>;
  /** Belongs to the turn that the agent is at work on. */
  readonly live: ReadonlySet<string>;
  /** Offers to send the newest message again. */
  readonly retry: ReadonlySet<string>;
};

export function rowFlags(rows: readonly DisplayRow[], busy: boolean): RowFlags {
  const process = new Set<string>();
  for (const row of rows) {
    if (row.kind === "runHead") for (const key of row.process) process.add(key);
  }
  return {
    process,
    live: busy && !isOver(lastRunHead(rows)) ? turnInProgress(rows) : NONE,
    retry: busy ? NONE : retryKeys(rows),
  };
}

const NONE: ReadonlySet<string> = new Set();

function turnInProgress(rows: readonly DisplayRow[]): ReadonlySet<string> {
  const keys = new Set<string>();
  for (let at = rows.length - 1; at >= 0; at--) {
    const row = rows[at] as DisplayRow;
    if (row.kind === "turnGap" || row.kind === "user") break;
    keys.add(row.key);
  }
  return keys;
}

/**
 * The rows that offer a retry: a retryable error that only the end of its turn follows, and status
 * rows. Both only in a turn that the user's newest message began, since that is the one that would be sent
 * again: an order that was carried out would be carried out twice.
 */
function retryKeys(rows: readonly DisplayRow[]): ReadonlySet<string> {
  const keys = new Set<string>();
  let atEnd = true;
  let isNewestTurn = true;
  for (let at = rows.length - 1; at >= 0; at--) {
    const row = rows[at] as DisplayRow;
    if (row.kind === "user") return row.autoResume ? NONE : keys;
    if (row.kind === "turnGap") {
      // This one has done what was asked. The newest began by itself, since subagents had ended.
      if (!isNewestTurn && row.end === "done") return NONE;
      isNewestTurn = false;
    }
    if (row.kind === "status") keys.add(row.key);
    else if (row.kind === "error" && !row.retryable) continue;
    else if (row.kind !== "turnGap" && row.kind !== "runHead" && row.kind !== "result") {
      if (atEnd && row.kind === "error") keys.add(row.key);
      atEnd = false;
    }
  }
  return keys;
}
