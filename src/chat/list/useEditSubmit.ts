import { type RefObject, useState } from "react";
import { isRefusal, RepeatedWrite } from "@/core/api/repeatedWrite";
import { SEND_TIMEOUT_MS } from "@/core/outbox/outbox";
import { useServices } from "@/services/useServices";
import { inTime } from "../session/inTime";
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
  // The service knows an edit by the id of its message, should its first answer have been lost.
  const [edits] = useState(
    () => new RepeatedWrite({ randomId: runtime.randomId, now: () => Date.now() }),
  );
  const submit = async (seq: number, text: string, askedAt = Date.now()): Promise<void> => {
    const edit = { session_id: sessionId, seq, text };
    const request = JSON.stringify(edit);
    const running = isRunningState(stores.sessions.getState().byId[sessionId]?.state);
    // Once an answer got lost, the turn may be the edit's own.
    const mayBeMade = edits.lostWrite(request) !== undefined;
    if (running && !mayBeMade) {
      await inTime(runtime.scheduler, (options) =>
        api.call("session.StopTurn", { session_id: sessionId }, options),
      ).catch((error) => {
        throw new TurnNotStopped(error);
      });
    }
    try {
      await edits.send((idFor) => {
        const clientMsgId = idFor(request);
        return inTime(
          runtime.scheduler,
          ({ signal }) =>
            api.call("session.EditMessage", { ...edit, clientMsgId }, { signal, askedAt }),
          SEND_TIMEOUT_MS,
        );
      });
    } catch (error) {
      // It wasn't made, and another turn has begun since.
      if (mayBeMade && isRefusal(error)) return submit(seq, text, askedAt);
      throw error;
    }
    // The edit discards the rows that the list was anchored to, and the message is now the newest.
    timelineRef.current?.scrollToEnd();
  };
  return submit;
}
