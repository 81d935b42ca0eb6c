import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { useLatest } from "@/common/load/useLatest";
import { saveSetting } from "@/core/api/saveSetting";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { vmAdminEnabled } from "@/services/remembered/vmAdminConfirm";
import { useServices } from "@/services/useServices";
import { AdminApply, adminStateOf } from "./adminApply";
import type { Cloud, useCloud } from "./useCloud";

/** How admin access stands on the page's cloud computer, and the way to save it. */
export function useAdminApply(cloud: ReturnType<typeof useCloud>, { workspace, env }: Cloud) {
  const { api, runtime } = useServices();
  const { t } = useT();
  const latest = useLatest({ cloud, workspace, t });
  const [apply] = useState(
    () =>
      new AdminApply({
        scheduler: runtime.scheduler,
        async save(vm_admin_enabled) {
          const { cloud, workspace } = latest.current;
          const { workspace_id } = workspace;
          const settings = { vm_admin_enabled };
          const saved = await saveSetting({
            save: () => api.call("workspace.UpdateSettings", { workspace_id, settings }),
            read: () => api.call("workspace.Get", { workspace_id }),
            isSaved: (stored) => vmAdminEnabled(stored.settings) === vm_admin_enabled,
          });
          cloud.setData((held) => held && { ...held, workspace: saved });
          void cloud.reload();
        },
        reload: () => void latest.current.cloud.reload(),
        tell: (text) => showToast(latest.current.t(text)),
      }),
  );
  const { saving, awaited } = useStore(apply.store);
  const enabled = vmAdminEnabled(workspace.settings);
  const state = adminStateOf(enabled, env, awaited);
  const { loading } = cloud;
  useEffect(() => apply.follow(state, loading), [apply, state, loading]);
  useEffect(() => apply.stop, [apply]);
  return {
    enabled,
    state,
    saving,
    save: (wanted: boolean) => void apply.save(wanted, env?.vm_admin_reported_at),
  };
}
