import { useStore } from "zustand";
import { useServices } from "@/services/useServices";
import { useNow } from "./useNow";

/** The same as `useNow` by the service's clock, for what has run since a time that the service told. */
export function useServiceNow(intervalMs = 1000, active = true): number {
  const { serviceClock } = useServices();
  return useNow(intervalMs, active) + useStore(serviceClock.store, ({ aheadMs }) => aheadMs);
}
