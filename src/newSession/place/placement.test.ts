/*
 * Checks the rules for where a session may run, from the status of a single host or folder up to
 * what a sheet begins with and what a pick changes. The tests share one set of machines and
 * projects, whose names tell their state, and one context; each case spreads its differences over
 * that context instead of changing it. Many tables pair facts that would block for several reasons
 * at once, so they also fix the order in which reasons win.
 */
import { describe, expect, test } from "vitest";
import type { Machine } from "@/core/contract/machine";
import type { Project } from "@/core/contract/project";
import { whereDevices } from "./devices";
import { type NewSessionContext, newSessionContext } from "./placementContext";
import { newSessionFolderOptions, newSessionHostOptions } from "./placementOptions";
import { folderStatus, hostStatus, preferredHost } from "./placementStatus";
import { changeNewSession, reconcileNewSession, resolveNewSession } from "./selection";
import { pickFolder, pickHost, shellChoice } from "./shellChoice";

/**
 * The defaults describe an online desktop that can run sessions, so a case names only what departs
 * from that. The device id is derived from the machine id: "laptop" gets "dev_laptop".
 */
const machine = (id: string, fields: Partial<Machine> = {}): Machine => ({
  machine_id: id,
  device_id: `dev_${id}`,
  name: id,
  kind: "desktop",
  status: "online",
  capabilities: ["exec"],
  ...fields,
});

/**
 * The device is given by its short name and prefixed to match machine(); without one,
 * local_device_id stays undefined.
 */
const on = (id: string, device?: string, run_location = "local"): Project => ({
  project_id: id,
  name: id,
  run_location,
  local_device_id: device && `dev_${device}`,
});

/**
 * "deskBefore" and "desk" are two records of one device, as both have the device id "dev_desk".
 * The offline one comes first, so a lookup that just took the first match would be caught.
 */
const machines = [
  machine("vm", { kind: "cloud_vm" }),
  machine("deskBefore", { device_id: "dev_desk", name: "desk", status: "offline" }),
  machine("desk", { last_seen_at: "2026-03-01T10:00:00Z" }),
  machine("laptop", { last_seen_at: "2026-03-02T10:00:00Z" }),
  machine("shed", { status: "offline", exec_enabled: false }),
  machine("locked", { exec_enabled: false }),
  machine("sold", { revoked_at: "2026-01-01T00:00:00Z" }),
  machine("phone", { capabilities: ["sync"] }),
];

/**
 * "linked" and "linkedAway" run in the cloud but name a device, the first online and the second
 * offline. "nowhere" is local and names none.
 */
const projects = [
  on("plain", undefined, "cloud"),
  on("copied", undefined, "cloud"),
  on("linked", "desk", "cloud"),
  on("linkedAway", "shed", "cloud"),
  on("onDesk", "desk"),
  on("inShed", "shed"),
  on("onSold", "sold"),
  on("nowhere"),
];

/**
 * Only "copied" has an entry in replicas, so it is the one cloud project whose copies are checked;
 * the others count as present on any device.
 */
const ctx: NewSessionContext = {
  here: { local: false },
  features: ["local_exec"],
  machines,
  projects,
  replicas: { copied: ["desk"] },
};

/**
 * Makes this client the desk itself, so both desk records stand for the local host.
 */
const atDesk = { here: { local: true, deviceId: "dev_desk" } };
type Differing = Partial<NewSessionContext>;

// The columns are host, project, differences and expected block. "vm" is judged as the cloud
// computer because its id is normalized first. "shed" with "onDesk" is both offline and the wrong
// device, and offline wins. In the last row "desk" becomes the local host, where neither the
// feature nor the harness is checked, so nothing blocks.
test.each<[string, string | null, Differing, string | null]>([
  ["cloud", "plain", {}, null],
  ["cloud", "onDesk", {}, "project_local_only"],
  ["vm", "onDesk", {}, "project_local_only"],
  ["desk", null, { features: [] }, "feature_off"],
  ["gone", null, { machines: undefined }, null],
  ["gone", null, {}, "removed"],
  ["sold", null, {}, "removed"],
  ["phone", null, {}, "removed"],
  ["shed", "onDesk", {}, "offline"],
  ["locked", "onDesk", {}, "exec_disabled"],
  ["desk", null, { execDisabled: new Set(["desk"]) }, "exec_disabled"],
  ["laptop", "onDesk", { harness: "pi" }, "not_on_device"],
  ["laptop", "copied", {}, "not_on_device"],
  ["laptop", "plain", {}, null],
  ["desk", "copied", { harness: "codex" }, null],
  ["desk", "onDesk", { harness: "pi" }, "harness_unsupported"],
  ["desk", null, { harness: "codex", localExec: false }, "harness_unsupported"],
  ["local", null, {}, "no_local"],
  ["local", "copied", atDesk, null],
  ["local", "inShed", atDesk, "not_on_device"],
  ["desk", "onDesk", { ...atDesk, features: [], harness: "pi" }, null],
])("host %s for %s with %o is blocked by %s", (host, projectId, differing, block) => {
  expect(hostStatus({ ...ctx, ...differing }, host, projectId).block).toBe(block);
});

// The columns are project, differences, block, offline and preferred host. "linkedAway" falls back
// to the cloud because its device is offline, while "inShed" keeps "shed", having no other place.
// Lists that haven't arrived give no block: "onSold" counts as removed only once the machines are
// known.
test.each<[string, Differing, string | null, boolean, string]>([
  ["plain", {}, null, false, "cloud"],
  ["unknown", {}, "missing", false, "cloud"],
  ["unknown", { projects: undefined }, null, false, "cloud"],
  ["linked", {}, null, false, "desk"],
  ["linkedAway", {}, null, false, "cloud"],
  ["onDesk", {}, null, false, "desk"],
  ["onDesk", { features: [], machines: [] }, "feature_off", false, "cloud"],
  ["onDesk", { ...atDesk, features: [] }, null, false, "local"],
  ["inShed", {}, null, true, "shed"],
  ["onSold", {}, "device_removed", false, "cloud"],
  ["onSold", { machines: undefined }, null, false, "cloud"],
  ["nowhere", {}, "no_device", false, "cloud"],
])("folder %s with %o: blocked by %s, offline %s, on %s", (id, differing, block, offline, host) => {
  const context = { ...ctx, ...differing };
  expect(folderStatus(context, id)).toEqual({ block, offline });
  expect(preferredHost(context, id)).toBe(host);
});

test("the offline device of a local project can be chosen, but not sent to", () => {
  // The cloud is refused because the project is local only, and the other devices because it isn't
  // on them, which leaves "shed" alone.
  const choosable = newSessionHostOptions(ctx, "inShed").filter(({ disabled }) => !disabled);
  expect(choosable).toMatchObject([{ host: "shed", reason: "offline", offline: true }]);
  expect(shellChoice({ ctx, entryProjectId: "inShed" })).toEqual({
    sel: { host: "shed", projectId: "inShed" },
    send: { ok: false, reason: "device_offline" },
    awaitsDevice: true,
  });
  // "linkedAway" can run in the cloud, so its offline device may not be picked.
  expect(pickHost(ctx, { host: "cloud", projectId: "linkedAway" }, undefined, "shed")).toBeNull();
});

test("only what could ever run is offered", () => {
  const hosts = (context: NewSessionContext) => newSessionHostOptions(context).map((o) => o.host);
  // Both desk records are offered here; merging records of one device is left to whereDevices.
  // "sold" and "phone" are left out, and "vm" appears only as "cloud".
  expect(hosts(ctx)).toEqual(["cloud", "deskBefore", "desk", "laptop", "shed", "locked"]);
  // Both desk records give way to the single "local" entry.
  expect(hosts({ ...ctx, ...atDesk })).toEqual(["cloud", "local", "laptop", "shed", "locked"]);
  expect(hosts({ ...ctx, features: [] })).toEqual(["cloud"]);
  // "nowhere" is the last project but is filtered out, so the last two options are "inShed" and
  // "onSold".
  expect(newSessionFolderOptions(ctx).slice(-2)).toEqual([
    { projectId: "inShed", disabled: false, offline: true },
    { projectId: "onSold", disabled: true, reason: "device_removed", offline: false },
  ]);
});

test("of a device's several records the list keeps those online, else the last seen, and the selected", () => {
  const away = (id: string, last_seen_at?: string) =>
    machine(id, { name: " attic ", status: "offline", last_seen_at });
  // The three records share kind and name and are all offline, so only "a2", with the latest
  // last_seen_at, is kept.
  const all = [...machines, away("a1"), away("a2", "2026-02-02"), away("a3", "2026-02-01")];
  const listed = (selected?: string) => whereDevices(all, selected).map((m) => m.machine_id);
  // Selecting "sold" doesn't bring it back, since a revoked machine is dropped before the
  // selection is looked at.
  expect(listed("sold")).toEqual(["desk", "laptop", "shed", "locked", "a2"]);
  // "deskBefore" is offline beside an online namesake, so only being selected keeps it in the
  // list.
  expect(listed("deskBefore")).toContain("deskBefore");
});

// The columns are the account, the machines passed in, the machines held and readiness. With the
// feature off, an absent list is held as empty and doesn't delay readiness. With it on, undefined
// means still loading and null means failed; neither is ready, but the failed one is held as an
// empty list.
test.each([
  [{ features: [] }, undefined, [], true],
  [{ features: ["local_exec"] }, undefined, undefined, false],
  [{ features: ["local_exec"] }, null, [], false],
  [{ features: ["local_exec"] }, machines, machines, true],
  [undefined, machines, [], false],
])("the context waits for machines only where they count (%#)", (me, loaded, held, ready) => {
  const made = newSessionContext({ me, machines: loaded, projects });
  expect([made.ctx.machines, made.ready]).toEqual([held, ready]);
});

describe("where a sheet begins", () => {
  const asleep = { ...ctx, machines: [machine("shed", { status: "offline" })] };

  // The columns are what was remembered, the entry project, the host, the project and what fell
  // back. An offline folder such as "inShed" drops the remembered host with it, though "laptop"
  // alone would be usable. An entry project ignores the remembered host and stays even if blocked;
  // only a missing one lets that host count again, and the remembered project still doesn't.
  test.each([
    [{}, undefined, "cloud", null, []],
    [{ host: "laptop", projectId: "plain" }, undefined, "laptop", "plain", []],
    [{ host: "vm" }, undefined, "cloud", null, []],
    [{ host: "shed", projectId: "linked" }, undefined, "desk", "linked", ["host"]],
    [{ host: "laptop", projectId: "onSold" }, undefined, "laptop", null, ["projectId"]],
    [{ host: "laptop", projectId: "inShed" }, undefined, "cloud", null, ["projectId", "host"]],
    [{ host: "laptop" }, "plain", "cloud", "plain", []],
    [{ host: "laptop" }, "onSold", "cloud", "onSold", []],
    [{ host: "laptop", projectId: "plain" }, "unknown", "laptop", null, []],
  ])("remembering %o, opened for %s: on %s in %s", (prefs, id, host, projectId, fellBack) => {
    const entry = id ? { projectId: id } : undefined;
    expect(resolveNewSession({ ...ctx, prefs, entry })).toMatchObject({
      host,
      projectId,
      fellBack,
    });
  });

  test("a model or an effort that is no longer allowed gives way to the default", () => {
    const resolved = resolveNewSession({
      ...ctx,
      prefs: { model: { harness: "pi" }, effort: "max" },
      defaults: { model: { harness: "codex" }, effort: "low" },
      // Only "codex" passes, so the remembered "pi" is dropped first, and the efforts are then
      // asked for the default model. "max" isn't among them and gives way to "low".
      modelOk: ({ harness }) => harness === "codex",
      effortsFor: () => ["low"],
    });
    const fellBack = ["model", "effort"];
    expect(resolved).toMatchObject({ model: { harness: "codex" }, effort: "low", fellBack });
  });

  // Without a plan the host becomes "laptop", seen a day after "desk", unless the remembered
  // project is "copied", which only "desk" holds. A harness that can't run on devices leaves it in
  // the cloud. In the last row the named "shed" stays although it is offline and isn't the
  // project's device.
  test.each([
    [{ plus: "none" }, "laptop"],
    [{ plus: "none", prefs: { projectId: "copied" } }, "desk"],
    [{ plus: "none", entryProjectId: "plain" }, "cloud"],
    [{ plus: "none", ctx: { ...ctx, harness: "pi" } }, "cloud"],
    [{ plus: "active" }, "cloud"],
    [{ execMachineId: "shed", entryProjectId: "onDesk" }, "shed"],
  ] as const)("no plan moves it to a device, a named device stays (%#)", (grounds, host) => {
    expect(shellChoice({ ctx, ...grounds }).sel.host).toBe(host);
  });

  // The sheet stays on the cloud in each row. Waiting is expected only in the first; in the others
  // a plan, the project, the harness or disabled execution means that no device would be taken on
  // waking.
  test.each([
    [{}, true],
    [{ plus: "active" }, false],
    [{ entryProjectId: "plain" }, false],
    [{ prefs: { projectId: "copied" } }, false],
    [{ ctx: { ...asleep, harness: "pi" } }, false],
    [{ ctx: { ...asleep, machines: [machine("locked", { exec_enabled: false })] } }, false],
  ] as const)(
    "a device that sleeps is waited for only if it would be taken (%#)",
    (grounds, awaits) => {
      // The grounds are spread last, so a row's own ctx or plus replaces the defaults before it.
      const choice = shellChoice({ ctx: asleep, plus: "none", ...grounds });
      expect([choice.sel.host, choice.awaitsDevice]).toEqual(["cloud", awaits]);
    },
  );
});

describe("picks", () => {
  const start = { host: "cloud", projectId: null };

  test("a host picked by hand counts more than a named one and than having no plan", () => {
    const result = pickHost(ctx, start, undefined, "cloud");
    expect(result?.writes).toEqual({ host: "cloud" });
    // Both having no plan and the named "desk" would pull the sheet to a device, yet the earlier
    // pick of the cloud has to hold.
    const grounds = { ctx, picked: result?.picked, plus: "none", execMachineId: "desk" } as const;
    expect(shellChoice(grounds).sel).toEqual(start);
  });

  // The columns are whether a host was picked by hand, the folder, the resulting host and what is
  // remembered. Without a picked host, "plain" follows the "laptop" passed in. With one, the cloud
  // stays for "plain" but can't take "onDesk", and only that forced move is written as a host.
  test.each([
    [false, "plain", "laptop", { projectId: "plain" }],
    [false, "onDesk", "desk", { projectId: "onDesk" }],
    [true, "plain", "cloud", { projectId: "plain" }],
    [true, "onDesk", "desk", { projectId: "onDesk", host: "desk" }],
  ])("host picked %s, then folder %s: on %s", (host, projectId, expected, writes) => {
    expect(
      pickFolder(ctx, start, { sel: start, host, folder: false }, projectId, "laptop"),
    ).toEqual({
      picked: { sel: { host: expected, projectId }, host, folder: true },
      writes,
    });
  });

  test("a blocked folder isn't taken", () => {
    expect(pickFolder(ctx, start, undefined, "onSold")).toBeNull();
  });

  test("a pick gives way to what is learnt later, and is otherwise the same object", () => {
    const sel = { host: "laptop", projectId: "copied" };
    // Until the replicas are known, "copied" counts as present on "laptop", so nothing changes.
    // toBe checks identity, which toEqual would not.
    expect(reconcileNewSession({ ...ctx, replicas: undefined }, sel)).toBe(sel);
    // Now only "desk" is known to hold the copy. The project names no device of its own, so its
    // home is the cloud and not "desk".
    expect(reconcileNewSession(ctx, sel)).toEqual({ host: "cloud", projectId: "copied" });
    const folderOf = (projectId: string, entry: boolean) =>
      reconcileNewSession(ctx, { host: "cloud", projectId }, { entry }).projectId;
    // A blocked entry project stays so that its reason can be shown; the same project without
    // entry is cleared, and a missing one is cleared either way.
    expect([folderOf("onSold", true), folderOf("onSold", false), folderOf("gone", true)]).toEqual([
      "onSold",
      null,
      null,
    ]);
  });

  test("a model that lacks the effort takes it out of what is remembered", () => {
    const model = { harness: "codex" } as const;
    const writes = (efforts: string[]) =>
      changeNewSession(ctx, start, { model }, { effort: "max", effortsFor: () => efforts }).writes;
    // toStrictEqual is needed because toEqual treats an undefined effort like an absent one. Here
    // the key must be absent when the effort is kept and present as undefined when it is dropped.
    expect(writes(["max"])).toStrictEqual({ model });
    expect(writes(["low"])).toStrictEqual({ model, effort: undefined });
  });
});
