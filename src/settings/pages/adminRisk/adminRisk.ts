import type { ApiClient } from "@/core/api/apiClient";
import type { KvStorage } from "@/core/ports";
import type { Account } from "@/data/account/account";
import { textKey } from "@/i18n/textKey";
import { markVmAdminConfirmed } from "@/services/remembered/vmAdminConfirm";

export const ADMIN_RISKS: readonly string[] = [
  textKey("Your agent gets admin rights on the computer and can read credentials stored on it."),
  textKey("Approvals and branch limits become advisory, not enforced."),
  textKey(
    "Turning it off doesn’t undo changes already made. Rebuild the computer to fully reset it.",
  ),
  textKey(
    "There’s no automatic repair yet; a broken system file may mean rebuilding the computer.",
  ),
];

/** Where the sheet leads once the risks are accepted. */
export function adminRiskNext(
  mode: string,
  sessionId?: string,
): { kind: "chat"; sessionId: string } | { kind: "back" } {
  return mode === "first" && sessionId ? { kind: "chat", sessionId } : { kind: "back" };
}

type Acceptance = {
  api: Pick<ApiClient, "call">;
  account: Account;
  storage: KvStorage;
  /** With "first" admin access is on already; any other mode turns it on. */
  mode: string;
  /** The user as the token names them, if one is at hand. */
  tokenUserId: string | undefined;
};

/** Throws what a call throws; nothing is remembered then. */
export async function acceptAdminRisks({ api, account, storage, mode, tokenUserId }: Acceptance) {
  if (mode !== "first") {
    await api.call("workspace.UpdateSettings", {
      workspace_id: await account.workspaceId(),
      settings: { vm_admin_enabled: true },
    });
  }
  const me = tokenUserId ? account.store.getState().me : await account.me();
  // The two may differ, and a screen that asks later may know either.
  for (const userId of new Set([tokenUserId, me?.user_id])) {
    if (userId) await markVmAdminConfirmed(storage, userId);
  }
}
