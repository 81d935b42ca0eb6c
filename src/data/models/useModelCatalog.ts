import { useStore } from "zustand";
import { useCall } from "@/common/load/useCall";
import { useLoadFor } from "@/common/load/useLoadFor";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import type { HarnessCapabilities, ModelChoices } from "@/core/contract/catalog";
import { selectAccountRevision } from "@/core/stores/accountStore";
import { useServices } from "@/services/useServices";
import { type Plan, usePlan } from "../plan/usePlan";

export type ModelCatalog = Omit<Plan, "reload"> & {
  /** Both absent until they have come for this very harness. */
  caps: HarnessCapabilities | undefined;
  choices: ModelChoices | undefined;
  /** The capabilities have neither come nor failed yet. */
  capsAwaited: boolean;
  /** What the last try for the choices threw; nothing while another is under way. */
  choicesError: unknown;
  /** Asks again for all but the capabilities. */
  reloadChoices(): void;
};

/** What one harness can do and run with, and how the user's plan stands. Nothing is toasted. */
export function useModelCatalog(harness?: string, workspaceId?: string): ModelCatalog {
  const { api, stores } = useServices();
  // Not `useCall`: what is known of the harness stays while it is asked for in another workspace.
  const caps = useLoadFor(harness || undefined, async (harness) => {
    const { items = [] } = await api.call("catalog.GetEffectiveCapabilities", {
      harness,
      workspace_id: workspaceId,
    });
    return items.find((item) => item.harness === harness)?.capabilities;
  });
  useReloadOnChange(caps, workspaceId);
  const choices = useCall("catalog.ListModelChoices", harness ? { harness } : undefined);
  useReloadOnChange(choices, useStore(stores.account, selectAccountRevision));
  const { reload: reloadPlan, ...plan } = usePlan();

  return {
    ...plan,
    caps: caps.data,
    capsAwaited: caps.loading && caps.data === undefined,
    choices: choices.data,
    choicesError: choices.loading ? undefined : choices.error,
    reloadChoices: () => {
      void choices.reload();
      reloadPlan();
    },
  };
}
