import type { ClientCore } from "@/core/clientCore";
import type { SessionEvent } from "@/core/contract/session";
import type { Scheduler } from "@/core/ports";
import { FrameBatcher } from "@/core/realtime/frameBatcher";
import { appendEvents } from "@/core/stores/eventsStore";

/**
 * Keeps a session's log in the events store, a frame's worth at a time, and tells the outbox which
 * messages have arrived. Returns the function that ends it.
 */
export function followLog(
  { realtime, stores, outbox }: ClientCore,
  scheduler: Scheduler,
  sessionId: string,
  onProblem: (problem: string) => void = () => {},
): () => void {
  let reached = 0;
  const batcher = new FrameBatcher<SessionEvent>(scheduler, (events) => {
    outbox.confirmEcho(sessionId, appendEvents(stores.events, sessionId, events));
  });
  const end = realtime.subscribeSession(sessionId, 0, {
    onPersistent(event) {
      if (event.seq !== reached + 1) onProblem(`event ${event.seq} came after ${reached}`);
      reached = event.seq;
      batcher.push(event);
    },
    onError(error) {
      if (error.message.includes("已跳过")) onProblem(error.message);
    },
  });
  return () => {
    end();
    batcher.flushNow();
    batcher.dispose();
  };
}
