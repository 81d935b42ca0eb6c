import type { Machine } from "@/core/contract/machine";
import { ines, mara } from "../accounts/people";
import { HOUR, isoTime } from "../clock";
import type { LocalService } from "../localService";

export function seedBusyMachines({ machines, clock }: LocalService): void {
  const now = clock.wall();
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
  // One that takes sessions, and one for each reason not to.
  machines.of(mara.user_id).add(
    machine("desk", "Mara’s desk", 0, { platform: "macos", os_name: "macOS", os_version: "26.1" }),
    machine("shed", "Shed", 30, {}),
    machine("cellar", "cellar-server", 0, { kind: "server", exec_enabled: false }),
    machine("laptop", "Old laptop", 900, {
      status: "revoked",
      revoked_at: isoTime(now - 800 * HOUR),
    }),
  );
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
