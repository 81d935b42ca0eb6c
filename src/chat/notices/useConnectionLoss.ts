import { useEffect, useState, useSyncExternalStore } from "react";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { useServices } from "@/services/useServices";

export type ConnectionLoss = {
  /** The connection is lost, and the user hasn't dismissed the notice. */
  shown: boolean;
  retrying: boolean;
  retry(): void;
  /** Until the connection has been back and is lost again. */
  dismiss(): void;
};

export function useConnectionLoss(sessionId: string): ConnectionLoss {
  const { realtime } = useServices();
  const [dismissed, setDismissed] = useState(false);

  const lost = useSyncExternalStore(
    (changed) => realtime.onInfoChange(changed),
    () => {
      const { status, returning } = realtime.connectionInfo;
      // Closed is also what the connection is before the first session asks for it.
      const isWanted = realtime.lastSeq(sessionId) !== undefined;
      return !returning && (status === "reconnecting" || (status === "closed" && isWanted));
    },
  );
  useEffect(
    () => realtime.onStatusChange((status) => status === "open" && setDismissed(false)),
    [realtime],
  );

  const { run: retry, underWay: retrying } = useOneAtATime(() => {
    realtime.retryNow();
    return realtime.resync(sessionId);
  });
  return { shown: lost && !dismissed, retrying, retry, dismiss: () => setDismissed(true) };
}
