import { useLoadState } from "@/common/load/useLoadState";
import type { Plus } from "@/core/contract/billing";
import type { HarnessCapabilities, ModelChoices } from "@/core/contract/catalog";
import type { ManagedQuota } from "@/core/contract/modelquota";
import { useServices } from "@/services/useServices";

export type ModelCatalog = {
  /** Both absent until they have come for this very harness. */
  caps: HarnessCapabilities | undefined;
  choices: ModelChoices | undefined;
  /** What the last try for the choices threw; nothing while another is under way. */
  choicesError: unknown;
  plus: Plus | undefined;
  /** The plan is missing only because its answer is still on the way. */
  plusPending: boolean;
  quota: ManagedQuota | undefined;
  /** Asks again for all but the capabilities. */
  reloadChoices(): void;
};

/** What one harness can do and run with, and how the user's plan stands. Nothing is toasted. */
export function useModelCatalog(harness?: string, workspaceId?: string): ModelCatalog {
  const { api } = useServices();

  const caps = useLoadState(async () => {
    if (!harness) return undefined;
    const workspace = workspaceId ? { workspace_id: workspaceId } : {};
    const { items = [] } = await api.call("catalog.GetEffectiveCapabilities", {
      harness,
      ...workspace,
    });
    return { harness, found: items.find((item) => item.harness === harness)?.capabilities };
  }, [api, harness, workspaceId]);

  const choices = useLoadState(async () => {
    if (!harness) return undefined;
    return {
      harness,
      found: await api.call("catalog.ListModelChoices", { harness }),
    };
  }, [api, harness]);

  const plus = useLoadState(async () => (await api.call("billing.GetSubscription")).plus, [api]);
  const quota = useLoadState(() => api.call("modelquota.GetManagedQuota"), [api]);

  return {
    caps: caps.data?.harness === harness ? caps.data?.found : undefined,
    choices: choices.data?.harness === harness ? choices.data?.found : undefined,
    choicesError: choices.loading ? undefined : choices.error,
    plus: plus.data,
    plusPending: plus.loading && !plus.data,
    quota: quota.data,
    reloadChoices: () => {
      void choices.reload();
      void plus.reload();
      void quota.reload();
    },
  };
}
