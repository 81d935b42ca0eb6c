import { useStore } from "zustand";
import { useCall } from "@/common/load/useCall";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { selectAccountRevision } from "@/core/stores/accountStore";
import { useServices } from "@/services/useServices";

/**
 * What pays for the user's models. It is loaded again whenever the page comes back from another one,
 * and when a change is saved after its own page was left.
 */
export function useModelConfig() {
  const config = useCall("account.GetModelConfig", {});
  useReloadOnFocus(() => void config.reload());
  useReloadOnChange(config, useStore(useServices().stores.account, selectAccountRevision));
  return config;
}

/**
 * To be called after each change of what pays for models: whatever lists them is loaded again. Also
 * after one that failed: its reply alone may have been lost, or what it was for may be gone.
 */
export function useModelsChanged(): () => void {
  const { stores } = useServices();
  return () => stores.account.getState().invalidate();
}
