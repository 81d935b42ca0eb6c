import { expect, test } from "vitest";
import type { Machine } from "@/core/contract/machine";
import { deviceIcon, deviceType, lastSeenLabel, splitMachines } from "./devices";

const machine = (fields: Partial<Machine>): Machine => ({ machine_id: "m", ...fields });

test("the first cloud computer counts; phones and revoked machines never show", () => {
  const desk = machine({ kind: "desktop" });
  const server = machine({ kind: "server" });
  const cloud = machine({ kind: "cloud_vm" });
  const machines = [
    machine({ kind: "cloud_vm", status: "revoked" }),
    desk,
    cloud,
    machine({ kind: "cloud_vm" }),
    machine({ kind: "mobile" }),
    machine({ kind: "desktop", revoked_at: "2026-03-01T00:00:00Z" }),
    server,
  ];
  const split = splitMachines(machines);
  expect(split.cloud).toBe(cloud);
  expect(split.local).toEqual([desk, server]);
  expect(splitMachines(undefined)).toEqual({ cloud: undefined, local: [] });
});

test.each<[Partial<Machine>, string, string]>([
  [{ kind: "appliance", platform: "macos" }, "server", "Server"],
  [{ kind: "desktop", platform: "macos" }, "laptop", "Laptop"],
  [{ kind: "desktop", platform: "linux" }, "desktop", "Desktop PC"],
])("%o looks like a %s", (fields, icon, type) => {
  expect([deviceIcon(machine(fields)), deviceType(machine(fields))]).toEqual([icon, type]);
});

const SECOND = 1000;
const HOUR = 3600 * SECOND;

test.each([
  [-HOUR, "Last seen just now", "刚刚在线"],
  [59 * SECOND, "Last seen just now", "刚刚在线"],
  [HOUR - 1, "Last seen 59m ago", "59 分钟前在线"],
  [HOUR, "Last seen 1h ago", "1 小时前在线"],
  [47 * HOUR, "Last seen 1d ago", "1 天前在线"],
])("%i ms away reads “%s”", (away, en, zh) => {
  const now = Date.UTC(2026, 2, 10);
  expect(lastSeenLabel(new Date(now - away).toISOString(), now)).toEqual({ en, zh });
});

test("without a time a device is just offline", () => {
  expect([lastSeenLabel(undefined, 0).en, lastSeenLabel("soon", 0).en]).toEqual([
    "Offline",
    "Offline",
  ]);
});
