import type { SessionEvent } from "@/core/contract/session";
import { endsTurn } from "../fold/blockCut";

export type CurrentTurn = {
  /** What happened since the last turn ended; with no turn since, the end itself stands first. */
  events: readonly SessionEvent[];
  started: boolean;
  /** The turn's number. */
  turn?: number;
};

/** The part of the log that texts still being written can belong to. */
export function currentTurn(log: readonly SessionEvent[]): CurrentTurn {
  let start: SessionEvent | undefined;
  for (let at = log.length - 1; at >= 0; at--) {
    const event = log[at] as SessionEvent;
    if (endsTurn(event)) return { events: log.slice(start ? at + 1 : at), ...told(start) };
    if (event.type === "status" && event.payload?.status === "turn_started") start ??= event;
  }
  return { events: log, ...told(start) };
}

function told(start: SessionEvent | undefined): Pick<CurrentTurn, "started" | "turn"> {
  const turn = start?.payload.turn;
  return { started: start !== undefined, ...(typeof turn === "number" && { turn }) };
}
