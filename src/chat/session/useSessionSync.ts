import { useEffect, useState } from "react";
import { endsBackfill } from "@/core/realtime/sessionSubscription";
import type { SessionEventLog } from "@/core/stores/eventsStore";
import { report } from "@/services/platform/report";
import { useServices } from "@/services/useServices";
import { openSessionSync } from "@/timeline/sync/openSessionSync";

/** What was missed shows as a whole. On a line that takes longer for it, a part is better than nothing. */
const HELD_MS = 60_000;

/**
 * Starting the sync of a long session takes longer than a frame, so the stored rows render first.
 */
const SHOW_FIRST_MS = 100;

/** The last event up to which nothing is missing: from there on the log has to be fetched. */
const unbrokenUpTo = (log: SessionEventLog | undefined): number =>
  log?.gaps[0] ? log.gaps[0][0] - 1 : (log?.maxSeq ?? 0);

export type SyncProgress = {
  /** The history of a session that was never open before is still loading. */
  fetching: boolean;
  /** The stores hold all that had happened when the session was opened. */
  caughtUp: boolean;
};

/** Keeps the session live while the component is mounted. */
export function useSessionSync(sessionId: string, on: boolean): SyncProgress {
  const { realtime, stores, runtime, outbox } = useServices();
  const { scheduler } = runtime;
  const [fetching, setFetching] = useState<string>();
  const [caughtUp, setCaughtUp] = useState<string>();

  useEffect(() => {
    if (!on) return;
    const known = () => stores.events.getState().bySession[sessionId];
    const open = () => {
      const log = known();
      const settled = () => setFetching(undefined);
      if (!log) setFetching(sessionId);
      const close = openSessionSync(
        { client: realtime, stores, scheduler, outbox, report, holdBackfillRowsMs: HELD_MS },
        sessionId,
        unbrokenUpTo(log),
        {
          onBackfillDone() {
            settled();
            setCaughtUp(sessionId);
          },
          onError: (error) => {
            if (endsBackfill(error)) settled();
          },
        },
      );
      return () => {
        settled();
        setCaughtUp(undefined);
        close();
      };
    };
    if (!known()) return open();

    let close = () => {};
    const opening = scheduler.idle(() => {
      close = open();
    }, SHOW_FIRST_MS);
    return () => {
      scheduler.cancelIdle(opening);
      close();
    };
  }, [realtime, stores, scheduler, outbox, sessionId, on]);

  return { fetching: fetching === sessionId, caughtUp: caughtUp === sessionId };
}
