import type { Session } from "@/core/contract/session";
import { taskStatusOf } from "@/timeline/labels/taskStatus";
import { isVisible } from "./isVisible";

/** The mark of a session's row: the agent waits for an answer, works, or failed at the last turn. */
export type RowState = "needs" | "running" | "failed" | undefined;

/** Speaks for the session and the visible ones that it spawned; only its own failure counts. */
export function rowState(session: Session, descendants: readonly Session[] = []): RowState {
  const all = [session, ...descendants.filter(isVisible)];
  if (all.some((each) => taskStatusOf(each) === "wait")) return "needs";
  if (all.some((each) => taskStatusOf(each) === "run" || (each.background_subagents ?? 0) > 0)) {
    return "running";
  }
  return session.last_turn_outcome === "failed" ? "failed" : undefined;
}

/** The mark of a folded group. */
export function rollup(states: readonly RowState[]): RowState {
  return (["needs", "running"] as const).find((state) => states.includes(state));
}
