import type { Translator } from "@/i18n/translator";
import { type RunState, runElapsedMs, runState } from "@/timeline/labels/runHead";
import type { DisplayRow, RunHeadRow } from "@/timeline/rows/displayRow";
import { runHeadText } from "../rows/run/runHeadText";

/**
 * What a screen reader says of the agent's work: what the head of a run reads after each change. The
 * log alone decides. The session's record follows it a moment later, and would have a change said twice.
 */
export class RunNews {
  /** By run: what it was when its head was last looked at. */
  private readonly known = new Map<string, RunState>();
  private last?: RunState;
  /** The turn that was the newest then. */
  private turnId?: string;

  /** Says nothing of what is in the chat already. */
  constructor(rows: readonly DisplayRow[]) {
    this.changes(rows);
  }

  /** What to say about the changes since the last call, oldest first. */
  since(rows: readonly DisplayRow[], translator: Translator): string[] {
    return this.changes(rows).map(({ head, state }) =>
      runHeadText(state, runElapsedMs(head, state, Date.now()), translator),
    );
  }

  private changes(rows: readonly DisplayRow[]): { head: RunHeadRow; state: RunState }[] {
    const heads = rows.filter((row) => row.kind === "runHead");
    const { turnId } = this;
    this.turnId = heads.at(-1)?.turnId;
    return heads.flatMap((head, at) => {
      const next = heads[at + 1];
      if (goesOn(head, next)) return [];
      const state = runState(!head.end, head.end, head.requests);
      if (this.known.get(head.runId) === state) return [];
      this.known.set(head.runId, state);
      // Of many turns that come at once, after an outage, the newest tells how things stand.
      if (next && head.turnId !== turnId) return [];
      // The agent goes on without a break, under the head of another run.
      if (state === "run" && this.last === "run") return [];
      this.last = state;
      return { head, state };
    });
  }
}

/** Whether the work goes on under the next head: after an answer, or with the message that steered it. */
function goesOn({ runId, end }: RunHeadRow, next: RunHeadRow | undefined): boolean {
  if (end === "steer") return true;
  return next !== undefined && (!end || next.runId.startsWith(`${runId}~`));
}
