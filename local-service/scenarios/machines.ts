import type { Holdings } from "../accounts/holdings";
import { isoTime } from "../clock";

const HOUR = 60 * 60_000;

/** One that takes sessions, and one for each reason not to. */
export function busyMachines(now: number): Holdings["machines"] {
  const machine = (id: string, name: string, hoursAway: number, fields: object) => ({
    machine_id: `mch_${id}`,
    device_id: `dev_${id}`,
    name,
    kind: "desktop",
    status: hoursAway > 0 ? "offline" : "online",
    last_seen_at: isoTime(now - hoursAway * HOUR),
    capabilities: ["exec", "sync"],
    exec_enabled: true,
    platform: "linux",
    ...fields,
  });
  return [
    machine("desk", "Mara’s desk", 0, { platform: "macos", os_name: "macOS", os_version: "26.1" }),
    machine("shed", "Shed", 30, {}),
    machine("cellar", "cellar-server", 0, { kind: "server", exec_enabled: false }),
    machine("laptop", "Old laptop", 900, {
      status: "revoked",
      revoked_at: isoTime(now - 800 * HOUR),
    }),
    machine("cloud", "Cloud computer", 0, { kind: "cloud_vm" }),
  ];
}
