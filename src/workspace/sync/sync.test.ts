/*
 * Checks the sync helpers at two levels. The first tests feed hand-made folders and conflicts to
 * the pure functions, with a fixed time, so that states and requests can be compared exactly. The
 * last one starts the app with a test service, signs in and sends real calls through the api, in
 * an order that matters: each step builds on what the earlier ones resolved.
 */
import { createDevice, startApp } from "@testing/testApp";
import { describe, expect, it, test } from "vitest";
import type { SyncFolder } from "@/core/contract/sync";
import { allChosen, baseName, type Picks, sendChoices } from "./conflictPicks";
import { conflictProjects, projectSync } from "./projectSync";
import { loadConflicts, loadSync } from "./syncData";
import { allPaused, pauseRequests } from "./syncFolders";
import { modeFooterKey, overrideKey, userMode } from "./syncModes";

/**
 * Months count from 0 in Date.UTC, so this is 2 March 2026, 09:00, five minutes after the time of
 * the last sync below.
 */
const NOW = Date.UTC(2026, 2, 2, 9);
const synced = "2026-03-02T08:55:00Z";
/**
 * A healthy, connected folder of project p1; each test overrides just the fields it is about.
 */
const folder = (fields: Partial<SyncFolder> = {}): SyncFolder => ({
  ...{ sync_folder_id: "f1", project_id: "p1", status: "syncing", channel_state: "connected" },
  last_synced_at: synced,
  ...fields,
});
/**
 * This folder and the next differ in the reason for their pause, which decides whether the user
 * may resume them.
 */
const paused = folder({ sync_folder_id: "f2", status: "paused", pause_reason: "user" });
const clashing = folder({ sync_folder_id: "f3", status: "paused", pause_reason: "conflict" });
const broken = folder({ sync_folder_id: "f4", status: "error" });
const away = folder({ channel_state: "disconnected" });

describe("a project’s state", () => {
  // Several rows hold two folders to pin down which state wins: an error beats a synced folder,
  // open conflicts beat an error, and a paused folder is ignored beside an active one. A time that
  // can't be parsed still counts as synced, with an empty text.
  it.each([
    [[], { kind: "cloud" }],
    [[folder()], { kind: "synced", at: { key: "{n}m", vars: { n: 5 } } }],
    [[folder({ last_synced_at: "soon" })], { kind: "synced", at: { key: "" } }],
    [[folder(), folder({ last_synced_at: undefined })], { kind: "syncing" }],
    [[folder({ initial_upload: true })], { kind: "syncing" }],
    [[folder(), broken], { kind: "error" }],
    [[paused, clashing], { kind: "paused" }],
    [[paused, away], { kind: "offline" }],
    [[paused, folder()], { kind: "synced", at: { key: "{n}m", vars: { n: 5 } } }],
    [[broken, folder({ open_conflicts: 2 })], { kind: "conflict", n: 2 }],
    [[folder({ project_id: "p2" })], { kind: "cloud" }],
  ])("of %j is %j", (folders, state) => {
    // No run location is given, which is why projects without folders of their own come out as
    // "cloud".
    expect(projectSync({ project_id: "p1" }, folders, [], NOW)).toEqual(state);
  });

  it("counts open conflicts, and tells a computer’s project from the cloud’s", () => {
    // The third one is being resolved and no longer open, so both functions must count 2 and not
    // 3.
    const conflicts = ["open", "open", "resolving"].map((status, index) => ({
      ...{ conflict_id: `c${index}`, project_id: "p1" },
      status,
    }));
    expect(projectSync({ project_id: "p1" }, [], conflicts, NOW)).toEqual({
      kind: "conflict",
      n: 2,
    });
    expect(conflictProjects(conflicts)).toEqual([{ projectId: "p1", n: 2 }]);
    const local = projectSync({ project_id: "p2", run_location: "local" }, [], conflicts, NOW);
    expect(local).toEqual({ kind: "local" });
  });
});

test("pausing leaves alone what rests already, and folders with conflicts", () => {
  const folders = [folder(), paused, clashing, broken];
  // The broken folder is paused too, since anything that isn't paused yet gets a request; the two
  // resting ones are left out.
  expect(pauseRequests(folders, true)).toEqual([
    { sync_folder_id: "f1", status: "paused" },
    { sync_folder_id: "f4", status: "paused" },
  ]);
  // Resuming reaches only the folder that the user paused; the one resting for its conflict stays
  // as it is.
  expect(pauseRequests(folders, false)).toEqual([{ sync_folder_id: "f2", resume: true }]);
  // In turn: some folders still run; nothing can be paused, which doesn't count as paused; and the
  // conflict folder is ignored, leaving one that is paused.
  expect([allPaused(folders), allPaused([clashing]), allPaused([paused, clashing])]).toEqual([
    false,
    false,
    true,
  ]);
});

test("modes that this client doesn’t know count as the default", () => {
  // "inherit" is a mode for projects, so as the user's own mode it falls back to "auto", like a
  // missing one.
  expect(["auto", "manual", "custom", "inherit", undefined].map(userMode)).toEqual([
    ...["auto", "manual", "custom", "auto", "auto"],
  ]);
  expect(modeFooterKey("inherit")).toBe("Local and cloud stay the same.");
  expect([overrideKey("custom"), overrideKey(undefined)]).toEqual(Array(2).fill("Follow default"));
});

test("choices: each conflict needs one, and one resolved elsewhere stops no other", async () => {
  const { services, service, clock, signIn } = await startApp(createDevice({ scenario: "busy" }));
  await signIn("usr_mara");
  const { api } = services;
  const { conflicts, deviceOf, projectName } = await loadConflicts(api, "prj_seeds");
  expect([conflicts.length, projectName]).toEqual([3, "seed-library"]);
  expect(deviceOf.get(conflicts[0]?.sync_folder_id ?? "")).toBe("Mara’s desk");
  expect((await loadConflicts(api)).conflicts.length).toBe(4);

  const picks: Picks = new Map(conflicts.map(({ conflict_id }) => [conflict_id, "keep_both"]));
  // An empty list of conflicts is not "all chosen", although every() alone would say so.
  expect([
    allChosen(conflicts, picks),
    allChosen(conflicts, new Map()),
    allChosen([], picks),
  ]).toEqual([true, false, false]);
  // Resolved ahead of the batch, so that sendChoices meets a conflict that is already done and has
  // to carry on with the rest.
  await api.call("sync.ResolveConflict", { conflict_id: "cnf_poster", choice: "keep_local" });
  await sendChoices(api, conflicts, picks);
  expect((await loadConflicts(api, "prj_seeds")).conflicts).toEqual([]);
  // Gives the service time to finish before the folders are loaded again and expected to be
  // synced.
  await clock.advance(10_000);
  const { folders, projects } = await loadSync(api);
  const seeds = projects.find(({ project_id }) => project_id === "prj_seeds");
  expect(seeds && projectSync(seeds, folders, [], clock.wall())).toMatchObject({ kind: "synced" });

  // Any code other than CONFLICT must come out of sendChoices instead of being swallowed.
  service.trouble.call({ operation: "sync.ResolveConflict", code: "FORBIDDEN" });
  const soup = (await loadConflicts(api)).conflicts;
  const failing = sendChoices(api, soup, new Map([["cnf_soup", "keep_local"]]));
  await expect(failing).rejects.toMatchObject({ code: "FORBIDDEN" });
  // Without a slash lastIndexOf gives -1, so the slice starts at 0 and keeps the whole name.
  expect([baseName("a/b.txt"), baseName("b.txt")]).toEqual(["b.txt", "b.txt"]);
});
