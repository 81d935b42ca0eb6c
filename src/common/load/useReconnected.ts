import { useEffect, useEffectEvent } from "react";
import { useServices } from "@/services/useServices";

/** Calls back each time the live connection opens: what it would have told before is to be fetched. */
export function useReconnected(onOpen: () => void): void {
  const { realtime } = useServices();
  const opened = useEffectEvent(onOpen);
  useEffect(() => realtime.onStatusChange((status) => status === "open" && opened()), [realtime]);
}
