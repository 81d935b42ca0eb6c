import { useState } from "react";
import type { DisplayRow } from "@/timeline/rows/displayRow";
import type { RunFold } from "../rows/runFold";
import type { KeptView } from "./keptView";
import { isOver, isRunOpen, lastRunHead } from "./runRules";

type Inputs = {
  rows: readonly DisplayRow[];
  busy: boolean;
  /** The list stays at its newest end. */
  following: boolean;
  kept: KeptView;
};

const NONE: ReadonlySet<string> = new Set();

/**
 * Which runs show their work. A run that is open while somebody reads further up stays so until the list
 * follows its newest end again, or they fold it: else its end would take the text away under their eyes.
 */
export function useRunFolds({ rows, busy, following, kept }: Inputs): RunFold {
  const [choices, setChoices] = useState(kept.choices);
  const [readIn, setReadIn] = useState(NONE);
  const newest = lastRunHead(rows);
  const liveRun = busy && !isOver(newest) ? newest : undefined;

  const isLive: RunFold["isLive"] = ({ runId }) => runId === liveRun?.runId;
  const isOpen: RunFold["isOpen"] = (head) =>
    isRunOpen(head, { isLive: isLive(head), choices, isReadIn: readIn.has(head.runId) });
  if (following) {
    if (readIn.size > 0) setReadIn(NONE);
  } else if (liveRun && !readIn.has(liveRun.runId) && isOpen(liveRun)) {
    setReadIn(new Set([...readIn, liveRun.runId]));
  }

  return {
    isLive,
    isOpen,
    toggle(head) {
      kept.choose(head.runId, !isOpen(head));
      setChoices(kept.choices);
      setReadIn(new Set([...readIn].filter((runId) => runId !== head.runId)));
    },
  };
}
