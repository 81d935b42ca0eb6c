import { useState } from "react";
import type { DisplayRow } from "@/timeline/rows/displayRow";
import type { RunFold } from "./runFold";
import { isRunOpen, lastRunHead } from "./runRules";

const NONE: ReadonlySet<string> = new Set();

/**
 * Which runs show their work. A run that ends while somebody reads further up stays open until the
 * list follows its newest end again: folding it would take the text away under their eyes.
 */
export function useRunFolds(
  rows: readonly DisplayRow[],
  busy: boolean,
  following: boolean,
): RunFold {
  const [choices, setChoices] = useState<ReadonlyMap<string, boolean>>(new Map());
  const [kept, setKept] = useState(NONE);
  const liveRun = busy ? lastRunHead(rows)?.runId : undefined;
  if (following) {
    if (kept.size > 0) setKept(NONE);
  } else if (liveRun !== undefined && !kept.has(liveRun)) {
    setKept(new Set([...kept, liveRun]));
  }

  const isLive: RunFold["isLive"] = ({ runId }) => runId === liveRun;
  const isOpen: RunFold["isOpen"] = (head) =>
    isRunOpen(head, { isLive: isLive(head), choices, isKept: kept.has(head.runId) });
  return {
    isLive,
    isOpen,
    toggle: (head) => setChoices(new Map([...choices, [head.runId, !isOpen(head)]])),
  };
}
