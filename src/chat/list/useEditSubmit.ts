import type { RefObject } from "react";
import { useServices } from "@/services/useServices";
import { isRunningState } from "../session/runningState";
import type { TimelineHandle } from "./scroll/timelineHandle";

/** The edit wasn't sent, because the running turn could not be stopped. */
export class TurnNotStopped extends Error {
  constructor(cause: unknown) {
    super("the running turn was not stopped", { cause });
    this.name = "TurnNotStopped";
  }
}

/** Sends an edited message. The agent can't go back to it while it works, so its turn is stopped first. */
export function useEditSubmit(
  sessionId: string,
  timelineRef: RefObject<TimelineHandle | null>,
): (seq: number, text: string) => Promise<void> {
  const { api, runtime, stores } = useServices();
  return async (seq, text) => {
    if (isRunningState(stores.sessions.getState().byId[sessionId]?.state)) {
      await api.call("session.StopTurn", { session_id: sessionId }).catch((error) => {
        throw new TurnNotStopped(error);
      });
    }
    const edit = { session_id: sessionId, seq, clientMsgId: runtime.randomId(), text };
    await api.call("session.EditMessage", edit);
    // The edit discards the rows that the list was anchored to, and the message is now the newest.
    timelineRef.current?.scrollToEnd();
  };
}
