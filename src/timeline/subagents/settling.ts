import type { TimelineBlock } from "../fold/timelineBlock";
import type { BlockScan, RunMark } from "./blockScan";
import type { SubagentView } from "./subagentsResult";
import { subagentFinished } from "./subagentView";

/**
 * A subagent may never report that it ended. What ends it then is a mark in the log, or, for want of
 * one, that the session is idle.
 */
export type SubagentEnd = RunMark | "idle";

export function sameEnd(a: SubagentEnd | undefined, b: SubagentEnd | undefined): boolean {
  if (typeof a === "object" && typeof b === "object") return a.seq === b.seq;
  return a === b;
}

/**
 * What ended a subagent, given the marks from its block on. Ordinary ones end with their turn.
 * Background ones go on after it, until the session has nothing left to do (`sessionIdle`), their run
 * fails or another run begins.
 */
export function subagentEndMark(
  { seq, background }: Pick<SubagentView, "seq" | "background">,
  launchRun: string | undefined,
  marks: Iterable<RunMark>,
  sessionIdle: boolean,
  beginsRun: (mark: RunMark) => boolean,
): SubagentEnd | undefined {
  if (seq === undefined) return undefined;
  const ends = (mark: RunMark) => {
    switch (mark.kind) {
      case "turnEnd":
        return !background || sessionIdle;
      case "end":
        return !launchRun || mark.runId === launchRun;
      case "run":
        return Boolean(launchRun) && mark.runId !== launchRun && beginsRun(mark);
    }
  };
  for (const mark of marks) if (mark.seq > seq && ends(mark)) return mark;
  return sessionIdle ? "idle" : undefined;
}

/**
 * Events of one run may lie in several blocks, and only the first of them begins it. The test reads
 * all marks at most once, and not before it is needed.
 */
export function runBeginnings(scans: readonly BlockScan[]): (mark: RunMark) => boolean {
  let first: Map<string | undefined, number> | undefined;
  return (mark) => {
    if (!first) {
      first = new Map();
      for (const { kind, runId, seq } of scans.flatMap((scan) => scan.marks)) {
        if (kind === "run" && !first.has(runId)) first.set(runId, seq);
      }
    }
    return first.get(mark.runId) === mark.seq;
  };
}

/** The view as it reads once the subagent has ended; one that ended by itself stays as it is. */
export function settleSubagentView(view: SubagentView, end: SubagentEnd | undefined): SubagentView {
  if (!end || subagentFinished(view.status)) return view;
  return {
    ...view,
    status: "stopped",
    settled: true,
    steps: view.steps.map((step) => (step.status === "run" ? { ...step, status: "done" } : step)),
    endedAt: (end === "idle" ? undefined : end.at) ?? lastActivity(view),
  };
}

/** The latest time that a view knows of. */
export function lastActivity({ startedAt, steps }: SubagentView): number | undefined {
  const times = [startedAt, ...steps.flatMap((step) => [step.startedAt, step.endedAt])];
  const known = times.filter((time) => time !== undefined);
  return known.length > 0 ? Math.max(...known) : undefined;
}

/** Also true for a session without a turn. */
export function lastTurnEnded(blocks: readonly TimelineBlock[]): boolean {
  const turn = blocks.findLast((block) => block.turnIdx >= 0);
  const item = turn?.items[turn.turnIdx];
  return item?.kind !== "turn" || item.end !== undefined;
}
