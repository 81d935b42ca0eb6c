import type { ApiClient } from "@/core/api/apiClient";
import type { WorkspaceSettings } from "@/core/contract/workspace";
import type { KvStorage } from "@/core/ports";

const NAMESPACE = "prefs";
export const vmAdminConfirmKey = (userId: string) => `mobile.vmAdminConfirmed.${userId}`;

/** Who has accepted since the app started, whether or not the storage took it. */
const confirmed = new WeakMap<KvStorage, Set<string>>();

/** The agent has admin rights on the cloud computer unless they were switched off. */
export function vmAdminEnabled(settings: WorkspaceSettings | null | undefined): boolean {
  return settings?.vm_admin_enabled !== false;
}

/** Whether the user has accepted the risks of admin access, on this device. */
export async function hasConfirmedVmAdmin(storage: KvStorage, userId: string): Promise<boolean> {
  if (confirmed.get(storage)?.has(userId)) return true;
  return (await storage.get(NAMESPACE, vmAdminConfirmKey(userId)).catch(() => false)) === true;
}

/** Counts at once. If it can't be stored, the user is asked again after the next start. */
export async function markVmAdminConfirmed(storage: KvStorage, userId: string): Promise<void> {
  confirmed.set(storage, (confirmed.get(storage) ?? new Set<string>()).add(userId));
  await storage.set(NAMESPACE, vmAdminConfirmKey(userId), true).catch(() => {});
}

/**
 * Whether a session on the cloud computer must wait for that confirmation. False when the setting
 * can't be loaded.
 */
export async function needsVmAdminFirstConfirm(
  api: Pick<ApiClient, "call">,
  storage: KvStorage,
  userId: string,
): Promise<boolean> {
  if (await hasConfirmedVmAdmin(storage, userId)) return false;
  try {
    const { settings } = await api.call("workspace.Get");
    return vmAdminEnabled(settings);
  } catch {
    return false;
  }
}
