import { useState } from "react";
import type { DisplayRow } from "@/timeline/rows/displayRow";
import type { RunFold } from "../rows/runFold";
import { isOver, isRunOpen, lastRunHead, ofRun, type RunChoices } from "./runRules";

export type RunFoldInputs = {
  rows: readonly DisplayRow[];
  busy: boolean;
  /** The list stays at its newest end. */
  following: boolean;
  /** What the user chose so far. */
  choices?: RunChoices;
  onChoose(choices: RunChoices): void;
};

const NONE: RunChoices = new Map();

/**
 * Which runs show their work. A run that is open while somebody reads further up stays so until the list
 * follows its newest end again, or they fold it: else its end would take the text away under their eyes.
 */
export function useRunFolds({
  rows,
  busy,
  following,
  choices = NONE,
  onChoose,
}: RunFoldInputs): RunFold {
  /** What stands open or folded before somebody who reads further up. */
  const [readIn, setReadIn] = useState(NONE);
  const heads = rows.filter((row) => row.kind === "runHead");
  const newest = lastRunHead(rows);
  const liveRun = busy && !isOver(newest) ? newest : undefined;

  const isLive: RunFold["isLive"] = ({ runId }) => runId === liveRun?.runId;
  const isOpen: RunFold["isOpen"] = (head) =>
    isRunOpen(head, { isLive: isLive(head), choices, isReadIn: ofRun(readIn, head.runId) });
  if (following) {
    if (readIn.size > 0) setReadIn(NONE);
  } else if (heads.some((head) => readIn.get(head.runId) !== isOpen(head))) {
    setReadIn(new Map(heads.map((head) => [head.runId, isOpen(head)])));
  }

  return {
    isLive,
    isOpen,
    toggle(head) {
      const next = new Map(choices);
      // The parts that were opened with the whole are from now on opened and folded by themselves.
      for (const { runId } of heads) next.set(runId, ofRun(next, runId));
      next.set(head.runId, !isOpen(head));
      onChoose(next);
      setReadIn(new Map([...readIn, [head.runId, false]]));
    },
  };
}
