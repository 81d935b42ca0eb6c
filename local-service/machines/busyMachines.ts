/*
 * Fills the busy scenario with machines for two users. Mara gets four whose states exercise the
 * readiness check, plus a policy and a long command log for her desk; Ines gets one laptop. Times
 * are counted back from a single reading of the service clock, so they agree with each other.
 */
import type { Machine } from "@/core/contract/machine";
import { ines, mara } from "../accounts/people";
import { HOUR, isoTime } from "../clock";
import type { LocalService } from "../localService";
import { deskRecords } from "./busyRecords";

export function seedBusyMachines({ machines, clock }: LocalService): void {
  const now = clock.wall();
  // The fields are spread last and win over the derived ones: 900 hours away alone would give
  // "offline", but the old laptop passes "revoked".
  const machine = (
    id: string,
    name: string,
    hoursAway: number,
    fields: Partial<Machine>,
  ): Machine => ({
    machine_id: `mch_${id}`,
    device_id: `dev_${id}`,
    name,
    kind: "desktop",
    status: hoursAway > 0 ? "offline" : "online",
    last_seen_at: isoTime(now - hoursAway * HOUR),
    capabilities: ["exec", "sync"],
    exec_enabled: true,
    platform: "linux",
    client_version: "2.8.1",
    ...fields,
  });
  // `checkReady` lets the desk pass, answers CONFLICT for the shed (offline) and the cellar (exec
  // off), and NOT_FOUND for the revoked laptop.
  const own = machines.of(mara.user_id);
  // One that takes sessions, and one for each reason not to.
  own.add(
    machine("desk", "Mara’s desk", 0, {
      platform: "macos",
      os_name: "macOS",
      os_version: "26.1",
      capabilities: ["exec", "sync", "project_scan"],
    }),
    machine("shed", "Shed", 30, {}),
    machine("cellar", "cellar-server", 0, { kind: "server", exec_enabled: false }),
    machine("laptop", "Old laptop", 900, {
      status: "revoked",
      revoked_at: isoTime(now - 800 * HOUR),
    }),
  );
  // `policyOf` spreads this over its defaults, so "custom" replaces the "project" scope, while
  // `exec_enabled` still comes from the machine.
  own.policies.set("mch_desk", {
    exec_scope: "custom",
    exec_roots: ["~/projects", "~/文档/潮汐钟", "/Volumes/Archive/seed-library/photographs"],
    permission_cap: "auto",
    secret_allowlist_mode: "list",
    secret_allowlist: ["TIDES_API_KEY", "PRINTER_PIN"],
    sensitive_paths_mode: "deny",
    env_overrides: { PATH: "", EDITOR: "", HOMEBREW_NO_AUTO_UPDATE: "", PYTHONPATH: "" },
  });
  own.records.set("mch_desk", deskRecords(now));
  // Ines has no plan; her held message is offered this laptop instead.
  machines.of(ines.user_id).add({
    machine_id: "mch_laptop",
    name: "Ines’s laptop",
    kind: "desktop",
    platform: "linux",
    status: "online",
    capabilities: ["exec"],
  });
}
