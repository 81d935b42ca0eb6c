import { useStore } from "zustand";
import { useForeground } from "@/common/load/useForeground";
import { useLoadFor } from "@/common/load/useLoadFor";
import type { LoadState } from "@/common/load/useLoadState";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import type { ScopeConfig } from "@/core/contract/config";
import type { Delivery } from "@/core/contract/values/events";
import { useServices, useSignedInService } from "@/services/useServices";
import { defaultDelivery, userConfig } from "./userConfig";

/** The record, read on mount and held for all views; `error` and `loading` are this view's own. */
export function useUserConfig(): Omit<LoadState<ScopeConfig>, "setData"> {
  const { waitingLoads } = useServices();
  const config = useSignedInService(userConfig);
  // The user may have changed it on the computer meanwhile. Until that is known, what is held stays.
  const { run: refresh } = useOneAtATime(() => waitingLoads.reach(config.read).catch(() => {}));
  useForeground(refresh);
  const data = useStore(config.store, (state) => state.record);
  const { error, loading, reload } = useLoadFor("config", config.read);
  return { data, error, loading, reload };
}

/** For a chat: it follows a choice at once, and a record that can't be read doesn't concern it. */
export const useDefaultDelivery = (): Delivery => defaultDelivery(useUserConfig().data);
