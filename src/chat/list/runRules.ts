import type { DisplayRow, RunHeadRow } from "@/timeline/rows/displayRow";
import { runDefaultOpen } from "@/timeline/rows/runDefaultOpen";

export function hasPendingApproval({ approvals }: Pick<RunHeadRow, "approvals">): boolean {
  return approvals.some((approval) => !approval.resolved);
}

/** By run: whether it shows its work. */
export type RunChoices = ReadonlyMap<string, boolean | undefined>;

/** What may decide whether a run shows its work, beside the run itself. */
export type RunOpening = {
  isLive: boolean;
  /** What the user chose. */
  choices: RunChoices;
  /** Somebody who reads further up had this run open, and would lose their place. */
  isReadIn?: boolean;
};

/**
 * What is known of a run. An answered request cuts off what follows as a run of its own, whose id begins with
 * that of the whole. Until something is known of such a part, it stays open if the whole was.
 */
export function ofRun(known: RunChoices, runId: string): boolean | undefined {
  const cut = runId.lastIndexOf("~");
  if (known.has(runId) || cut < 0) return known.get(runId);
  return ofRun(known, runId.slice(0, cut)) || undefined;
}

/**
 * A question to the user always shows, and so does what somebody reads. Then the user's choice counts, then
 * how the run ended.
 */
export function isRunOpen(head: RunHeadRow, { isLive, choices, isReadIn }: RunOpening): boolean {
  if (hasPendingApproval(head) || isReadIn) return true;
  const choice = ofRun(choices, head.runId);
  if (choice !== undefined) return choice;
  return runDefaultOpen(isLive || head.end ? head : { ...head, end: "done" });
}

/** The rows without the work of folded runs; the same list when none is folded. */
export function visibleRows(
  rows: readonly DisplayRow[],
  isOpen: (head: RunHeadRow) => boolean,
): readonly DisplayRow[] {
  const folded = new Set<string>();
  for (const row of rows) {
    if (row.kind !== "runHead" || row.process.length === 0 || isOpen(row)) continue;
    for (const key of row.process) folded.add(key);
  }
  return folded.size === 0 ? rows : rows.filter((row) => !folded.has(row.key));
}

/** The head of the run that answers the newest message, if it has begun. */
export function lastRunHead(rows: readonly DisplayRow[]): RunHeadRow | undefined {
  for (let at = rows.length - 1; at >= 0; at--) {
    const row = rows[at];
    if (row?.kind === "runHead") return row;
    if (row?.kind === "user") return undefined;
  }
  return undefined;
}

/**
 * Whether a run has ended and left nothing going on. A busy agent may have taken up the next message
 * then, before that shows.
 */
export function isOver(head: RunHeadRow | undefined): boolean {
  return head?.end !== undefined && !head.forceOpen && !hasPendingApproval(head);
}

/** Whether the newest run already shows something that it did. */
export function runHasWork(rows: readonly DisplayRow[]): boolean {
  for (let at = rows.length - 1; at >= 0; at--) {
    switch (rows[at]?.kind) {
      case "actionGroup":
      case "subagent":
      case "answerChunk":
        return true;
      case "user":
      case "result":
        return false;
    }
  }
  return false;
}
