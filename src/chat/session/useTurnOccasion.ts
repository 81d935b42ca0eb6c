import { useStore } from "zustand";
import { selectSession } from "@/core/stores/sessionsStore";
import { useServices } from "@/services/useServices";
import { isRunningState } from "./runningState";

/**
 * Changes whenever a session's agent begins or ends a turn: the occasion to load again what it makes, since
 * the service tells of no file that is written.
 */
export function useTurnOccasion(sessionId: string): string {
  return useStore(useServices().stores.sessions, (state) => {
    const session = selectSession(sessionId)(state);
    // Of two turns between which it never rests, only the time tells.
    return `${isRunningState(session?.state)} ${session?.last_turn_at}`;
  });
}
