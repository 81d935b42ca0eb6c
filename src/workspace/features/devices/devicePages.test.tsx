// @vitest-environment jsdom

import { byRole, press } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { leaveAndReturn } from "@testing/showApp";
import { watchToast } from "@testing/watchToast";
import type { ComponentType } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import type { FeatureProps } from "../featureProps";
import { LogFeature } from "../log/LogFeature";
import { RediscoverFeature } from "../project/RediscoverFeature";
import { MachinesFeature } from "./MachinesFeature";
import { PolicyFeature } from "./PolicyFeature";
import { RuntimeFeature } from "./RuntimeFeature";

const told = watchToast();

async function open(
  Page: ComponentType<FeatureProps>,
  state?: string,
  options: Parameters<typeof renderWithService>[1] = {},
) {
  const props = { go: vi.fn(), navigate: vi.fn(), setState: vi.fn() };
  const page = await renderWithService(<Page {...props} state={state} />, {
    scenario: "busy",
    ...options,
  });
  const select = async (machineId: string) => {
    await page.draw(<Page {...props} state={machineId} />);
    await page.settle();
  };
  const has = (text: string) => (page.host.textContent ?? "").includes(text);
  return { ...page, ...props, select, has };
}

test("a page of one device’s log that comes late shows nothing under another device", async () => {
  const { service, settle, select, has } = await open(LogFeature, "mch_desk");
  const count = () => document.body.textContent?.match(/git status/g)?.length;
  const first = count();
  await press(byRole("button", "Load more"));
  await settle();
  expect(count()).toBeGreaterThan(first ?? 0);

  service.trouble.call({ operation: "machine.ListExecRecords", hold: true, code: "FORBIDDEN" });
  await press(byRole("button", "Load more"));
  await select("mch_shed");
  await settle(() => service.trouble.release());
  expect([has("git status"), has("No execution records yet")]).toEqual([false, true]);
  expect(told()).toBeUndefined();
});

test("a further page that fails leaves the log as it was", async () => {
  const { service, settle, has } = await open(LogFeature, "mch_desk");
  service.trouble.call({ operation: "machine.ListExecRecords", code: "FORBIDDEN" });
  await press(byRole("button", "Load more"));
  await settle();
  expect(told()).toBe("You don’t have permission to do this");
  expect(has("git push")).toBe(true);
  byRole("button", "Load more");
});

test("without a choice the log is that of the first device online", async () => {
  const { has } = await open(LogFeature, undefined, {
    prepare: ({ service }) =>
      service.machines.of("usr_mara").change({ machine_id: "mch_cloud", status: "offline" }),
  });
  expect(has("cellar-serverConnected")).toBe(true);
});

test("a policy never stands under another device’s name", async () => {
  const { service, select, settle, has } = await open(PolicyFeature, "mch_desk");
  expect(has("2 workspace secrets")).toBe(true);
  service.trouble.call({ operation: "machine.GetMachinePolicy", code: "FORBIDDEN" });
  await select("mch_shed");
  expect([has("2 workspace secrets"), has("You don’t have permission")]).toEqual([false, true]);
  await press(byRole("button", "Retry"));
  await settle();
  expect(has("Project folders")).toBe(true);
  // One that isn't listed: the first device counts, for its name and its policy.
  await select("mch_laptop");
  expect([has("Cloud computer"), has("Whole device")]).toEqual([true, true]);
});

test("whoever has changed a policy on the device, as the page says, comes back to the new one", async () => {
  const { service, settle, has } = await open(PolicyFeature, "mch_desk");
  expect(has("Permission limitAuto")).toBe(true);
  const { policies } = service.machines.of("usr_mara");
  policies.set("mch_desk", { ...policies.get("mch_desk"), permission_cap: "full" });
  await settle(leaveAndReturn);
  expect(has("Permission limitFull access")).toBe(true);
});

test("each device tells what its own policy allows", async () => {
  const { has } = await open(RuntimeFeature);
  expect(has("Mara’s deskAuto")).toBe(true);
  expect(has("ShedDevice offline")).toBe(true);
});

test("a computer that is started to be scanned shows by itself, and then nobody asks for it any more", async () => {
  vi.useFakeTimers({ toFake: ["setInterval", "clearInterval"] });
  onTestFinished(() => void vi.useRealTimers());
  const desk = { machine_id: "mch_desk", status: "offline" };
  const { service, settle, calls, has } = await open(RediscoverFeature, undefined, {
    prepare: ({ service }) => service.machines.of("usr_mara").change(desk),
  });
  expect(has("No device can scan right now")).toBe(true);
  service.machines.of("usr_mara").change({ ...desk, status: "online" });
  const wait = () => settle(() => vi.advanceTimersByTime(15_000));
  await wait();
  byRole("button", "Scan selected device");
  const asked = calls().length;
  await wait();
  expect(calls()).toHaveLength(asked);
});

test("a device is chosen and let go by its row; the cloud computer can’t be removed", async () => {
  const { host, settle, has, go } = await open(MachinesFeature);
  const row = (name: string) =>
    [...host.querySelectorAll('[role="button"]')].find((each) =>
      each.textContent?.startsWith(name),
    );
  const choose = async (name: string) => {
    await press(row(name) ?? host);
    await settle();
  };
  expect(has("Old laptop")).toBe(false);
  await choose("Mara’s desk");
  expect([has("Custom folders"), has("Remove device")]).toEqual([true, true]);
  await press(byRole("button", "View permissions"));
  expect(go).toHaveBeenCalledWith("policy", "mch_desk");
  await choose("Cloud computer");
  expect([has("Whole device"), has("Remove device")]).toEqual([true, false]);
  await choose("Cloud computer");
  expect(has("View permissions")).toBe(false);
});
