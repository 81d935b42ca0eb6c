import { useEffect, useState } from "react";
import { ApiError } from "@/core/api/errors";
import { FATAL_BACKFILL_CODES } from "@/core/realtime/sessionSubscription";
import type { SessionEventLog } from "@/core/stores/eventsStore";
import { useServices } from "@/services/useServices";
import { openSessionSync } from "@/timeline/sync/openSessionSync";

/** What is new in a known session shows at once or after this, whatever comes first. */
const KNOWN_HOLD_MS = 1500;
/** A session that was never open shows its past as a whole, not page by page. */
const FIRST_HOLD_MS = 60_000;

/** The last event up to which nothing is missing: from there on the log has to be fetched. */
const unbrokenUpTo = (log: SessionEventLog | undefined): number =>
  log?.gaps[0] ? log.gaps[0][0] - 1 : (log?.maxSeq ?? 0);

/**
 * Keeps the session live as long as the view stands. Tells whether its past is still on its way for
 * the first time, so that there is nothing to show yet.
 */
export function useSessionSync(sessionId: string, on: boolean): boolean {
  const { realtime, stores, runtime, outbox } = useServices();
  const [fetching, setFetching] = useState<string>();

  useEffect(() => {
    if (!on) return;
    const log = stores.events.getState().bySession[sessionId];
    const since = unbrokenUpTo(log);
    const settled = () => setFetching(undefined);
    if (!log) setFetching(sessionId);
    const close = openSessionSync(
      {
        client: realtime,
        stores,
        scheduler: runtime.scheduler,
        outbox,
        holdBackfillRowsMs: log ? KNOWN_HOLD_MS : FIRST_HOLD_MS,
      },
      sessionId,
      since,
      {
        onBackfillDone: settled,
        // After any other failure the client tries again by itself.
        onError: (error) => {
          if (error instanceof ApiError && FATAL_BACKFILL_CODES.includes(error.code)) settled();
        },
      },
    );
    return () => {
      settled();
      close();
    };
  }, [realtime, stores, runtime, outbox, sessionId, on]);

  return fetching === sessionId;
}
