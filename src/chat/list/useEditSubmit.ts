import { type RefObject, useState } from "react";
import { RepeatedWrite } from "@/core/api/repeatedWrite";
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
  return async (seq, text) => {
    const askedAt = Date.now();
    if (isRunningState(stores.sessions.getState().byId[sessionId]?.state)) {
      await inTime(runtime.scheduler, (options) =>
        api.call("session.StopTurn", { session_id: sessionId }, options),
      ).catch((error) => {
        throw new TurnNotStopped(error);
      });
    }
    await edits.send((idFor) => {
      const edit = { session_id: sessionId, seq, text };
      const clientMsgId = idFor(JSON.stringify(edit));
      return inTime(
        runtime.scheduler,
        ({ signal }) =>
          api.call("session.EditMessage", { ...edit, clientMsgId }, { signal, askedAt }),
        SEND_TIMEOUT_MS,
      );
    });
    // The edit discards the rows that the list was anchored to, and the message is now the newest.
    timelineRef.current?.scrollToEnd();
  };
}
