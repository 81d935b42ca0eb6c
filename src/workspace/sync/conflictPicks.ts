import type { ApiClient } from "@/core/api/apiClient";
import { isCode } from "@/core/api/errors";
import type { ConflictChoice, SyncConflict } from "@/core/contract/sync";

/** What was chosen, by conflict. */
export type Picks = ReadonlyMap<string, ConflictChoice>;

export function allChosen(conflicts: readonly SyncConflict[], picks: Picks): boolean {
  return conflicts.length > 0 && conflicts.every(({ conflict_id }) => picks.has(conflict_id));
}

export const baseName = (path: string): string => path.slice(path.lastIndexOf("/") + 1);

/** Sends the choices one by one. A conflict that somebody else has resolved meanwhile is done too. */
export async function sendChoices(
  api: Pick<ApiClient, "call">,
  conflicts: readonly SyncConflict[],
  picks: Picks,
): Promise<void> {
  for (const { conflict_id } of conflicts) {
    const choice = picks.get(conflict_id);
    if (!choice) continue;
    try {
      await api.call("sync.ResolveConflict", { conflict_id, choice });
    } catch (error) {
      if (!isCode(error, "CONFLICT")) throw error;
    }
  }
}
