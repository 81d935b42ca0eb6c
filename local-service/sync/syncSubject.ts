import type { SyncConflict } from "@/core/contract/sync";
import { PerUser } from "../perUser";
import type { Subject } from "../subject";
import { seedBusySync } from "./busySync";
import { SyncDevices } from "./devices";
import { Sync } from "./sync";
import { resolveConflict, syncOperations } from "./syncOperations";

type State = { sync: PerUser<Sync>; syncDevices: PerUser<SyncDevices> };

export const syncSubject: Subject<State> = {
  create: ({ random }) => ({
    sync: new PerUser(() => new Sync()),
    syncDevices: new PerUser(() => new SyncDevices(random)),
  }),

  operations: syncOperations,

  seed: { busy: seedBusySync },

  troubles: {
    conflict({ accounts, sync, hub, notifications }, wanted: SyncConflict) {
      for (const { user_id } of accounts.all) {
        const own = sync.of(user_id);
        const { sync_folder_id, project_id, conflict_id, path = "" } = wanted;
        if (!own.folders.some((folder) => folder.sync_folder_id === sync_folder_id)) continue;
        own.raise(wanted);
        hub.tellUser(user_id, "sync.conflict", { conflict_id, project_id });
        const ref = `sync_conflict:${conflict_id}`;
        notifications.raise(user_id, { kind: "sync_conflict", ref, project_id, name: path });
      }
    },

    /** As if somebody had chosen on a computer. */
    resolveConflict(service, conflict_id: string) {
      for (const { user_id } of service.accounts.all) {
        const known = service.sync.of(user_id).conflicts;
        if (!known.some((conflict) => conflict.conflict_id === conflict_id)) continue;
        resolveConflict(service, user_id, conflict_id);
      }
    },
  },
};
