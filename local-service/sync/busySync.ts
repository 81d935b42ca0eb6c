/*
 * Fills the "busy" scenario's sync state for one user: folders, one override and conflicts. It
 * builds on projects that must have been seeded before, and also adds the syncing machines to
 * those projects' replicas.
 */
import type { SyncConflict, SyncFolder } from "@/core/contract/sync";
import { mara } from "../accounts/people";
import { DAY, HOUR, isoTime, MINUTE } from "../clock";
import type { LocalService } from "../localService";

/** A folder in each state that a project can be in, and two projects with conflicts. */
export function seedBusySync({ sync, projects, clock }: LocalService): void {
  const own = sync.of(mara.user_id);
  const ago = (ms: number) => isoTime(clock.wall() - ms);
  // By default a folder is syncing and was last synced four minutes ago. "seeds" and "desk" give
  // `fld_seeds_desk`, `prj_seeds` and `dev_desk`.
  const folder = (project: string, device: string, fields: Partial<SyncFolder>): SyncFolder => ({
    sync_folder_id: `fld_${project}_${device}`,
    project_id: `prj_${project}`,
    device_id: `dev_${device}`,
    status: "syncing",
    last_synced_at: ago(4 * MINUTE),
    ...fields,
  });
  // The explicit `undefined` for "benches" replaces the default time, as its first upload isn't
  // over. "books" keeps the default time despite its error.
  own.folders = [
    folder("seeds", "desk", { last_synced_at: ago(2 * HOUR) }),
    folder("cookbook", "desk", { last_synced_at: ago(DAY) }),
    folder("books", "desk", { status: "error" }),
    folder("choir", "desk", { status: "paused", pause_reason: "user" }),
    folder("newsletter", "shed", { last_synced_at: ago(30 * HOUR) }),
    folder("benches", "desk", { last_synced_at: undefined, initial_upload: true }),
    folder("reading_room", "desk", {}),
    folder("minutes", "cellar", { last_synced_at: ago(HOUR) }),
  ];
  for (const { project_id, device_id = "" } of own.folders) {
    const { replicas } = projects.get(mara.user_id, project_id ?? "");
    // A device and its machine differ only in the prefix: `dev_desk` belongs to `mch_desk`.
    const machine = device_id.replace("dev_", "mch_");
    // Adds to the project's own list, and only once, since the project may name the machine
    // already.
    if (!replicas.includes(machine)) replicas.push(machine);
  }
  own.override("prj_choir", "manual");

  // The folder's id always ends in `_desk`, so a project named here needs a folder on that device
  // above, as "seeds" and "cookbook" have.
  const conflict = (id: string, project: string, fields: Partial<SyncConflict>) =>
    own.raise({
      conflict_id: `cnf_${id}`,
      project_id: `prj_${project}`,
      sync_folder_id: `fld_${project}_desk`,
      ...fields,
    });
  conflict("names", "seeds", {
    path: "site/names.json",
    copy_path: "site/names (Mara’s desk).json",
    copy_side: "local",
  });
  conflict("poster", "seeds", {
    path: "posters/print.png",
    copy_path: "posters/print (cloud).png",
    copy_side: "cloud",
    is_binary: true,
  });
  conflict("sowing", "seeds", {
    path: "notes/2026/spring/sowing-dates-for-the-beds-behind-the-library-and-the-school.md",
    copy_path:
      "notes/2026/spring/sowing-dates-for-the-beds-behind-the-library-and-the-school (cloud).md",
    copy_side: "cloud",
  });
  conflict("soup", "cookbook", {
    path: "soups/lentil.md",
    copy_path: "soups/lentil (Mara’s desk).md",
    copy_side: "local",
  });
}
