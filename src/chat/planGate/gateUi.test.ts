import { expect, test } from "vitest";
import type { Machine } from "@/core/contract/machine";
import { lastSeenMachine } from "@/data/account/machines";
import { gateUi } from "./gateUi";
import { switchableDevices, switchParams } from "./switchDevice";

const none = { hide: true, provisioning: false, canSwitch: false };

test.each([
  ["has started", { done: true, card: true }, none, { tail: "done" }],
  ["with the plan", { card: true }, { hide: false }, { lead: "plus" }],
  [
    "while the plan is set up",
    { card: true },
    { provisioning: true },
    { lead: "plus", tail: "provisioning" },
  ],
  ["on an older row", { card: false }, { provisioning: true }, { lead: "unavailable" }],
  [
    "with a device of one's own",
    { card: true },
    { canSwitch: true },
    { lead: "unavailable", tail: "switch" },
  ],
])("a held message %s", (_case, row, env, ui) => {
  expect(gateUi({ done: false, ...row }, { ...none, ...env })).toEqual(ui);
});

test("a held message may go to the user's own device that was there last", () => {
  const desk: Machine = { machine_id: "desk", capabilities: ["exec"], status: "online" };
  const studio = { ...desk, machine_id: "studio", last_seen_at: "2026-03-01T10:00:00Z" };
  const away = { ...desk, machine_id: "away", status: "offline" };
  const machines = [
    desk,
    studio,
    away,
    { ...desk, machine_id: "cloud", kind: "cloud_vm" },
    { ...desk, machine_id: "off", exec_enabled: false },
    { ...desk, machine_id: "phone", capabilities: [] },
  ];
  const user = { features: ["local_exec"] };
  const devices = switchableDevices(machines, user, "claude_code");
  expect(devices).toEqual([desk, studio, away]);
  expect(lastSeenMachine(devices)).toBe(studio);
  expect(lastSeenMachine([desk])).toBe(desk);
  expect(switchableDevices(machines, user, "codex")).toEqual([]);
  expect(switchableDevices(machines, {}, "claude_code")).toEqual([]);

  const session = { session_id: "s", state: "idle", project_id: "p" };
  const held = { key: "u", kind: "user", turnId: "1", text: "Go on", clientMsgId: "m" } as const;
  expect(switchParams(session, [held], "m", "studio")).toEqual({
    projectId: "p",
    text: "Go on",
    execMachineId: "studio",
  });
  expect(switchParams({ ...session, standalone: true }, [held], "other", undefined)).toEqual({});
});
