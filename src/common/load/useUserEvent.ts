import { useEffect, useEffectEvent } from "react";
import type { RealtimeEvent } from "@/core/contract/frames";
import { useServices } from "@/services/useServices";

/** Hears the user's events of these types. They come while anything else keeps the connection open. */
export function useUserEvent(
  types: readonly string[],
  onEvent: (event: RealtimeEvent) => void,
): void {
  const { realtime } = useServices();
  const heard = useEffectEvent((event: RealtimeEvent) => {
    if (types.includes(event.type)) onEvent(event);
  });
  useEffect(() => realtime.onUserEvent((event) => heard(event)), [realtime]);
}
