/*
 * Checks the pure model functions of this folder, without rendering or a service. Time is passed
 * in as `NOW`, so results don't depend on the clock. Small builders supply valid records, and each
 * test overrides only the fields it is about. Many cases aim at the edges: missing fields, unknown
 * words, inherited property names and times exactly on a limit. Expected texts are the English
 * text keys themselves.
 */
import { expect, test } from "vitest";
import type { ExecRecord, Machine } from "@/core/contract/machine";
import {
  CAPABILITIES,
  capabilityNumber,
  featureState,
  featureTitle,
  infoCapability,
} from "./capabilities";
import { execLine, execResult, mergeRecords } from "./execRecords";
import { exportProgress, exportStage } from "./exports";
import {
  envNames,
  execScopeText,
  machineSub,
  permissionCapKey,
  scannable,
  secretScopeKey,
  sensitivePathsKey,
  visibleMachines,
} from "./machines";
import { isTextFile, parentDir } from "./paths";
import { discoveredState, importPaths, scanErrorKey } from "./scans";
import { daysLeft, shareState, validDays } from "./shares";

/**
 * Months count from 0 in `Date.UTC`, so 2 is March.
 */
const NOW = Date.UTC(2026, 2, 2, 9);
const DAY = 86_400_000;
/**
 * A time that many days from `NOW`. Fractions work, as in `at(1.2)`, and `at(0)` is exactly `NOW`,
 * which tests the limit itself.
 */
const at = (days: number) => new Date(NOW + days * DAY).toISOString();

test("the index has 18 rows, each with a way of its own", () => {
  // Indexes 8 and 9 are where the number goes from padded to two real digits.
  expect(CAPABILITIES.map((_, index) => capabilityNumber(index)).slice(8, 10)).toEqual([
    "09",
    "10",
  ]);
  expect(CAPABILITIES).toHaveLength(18);
  // A set drops duplicates, so its size falls below 18 if two rows share a scene.
  expect(new Set(CAPABILITIES.map(({ scene }) => scene)).size).toBe(18);
});

// The last column says whether the feature has a card. "plus" is an unknown id, and "constructor"
// is a name that every plain object inherits, so it must not pass for a title.
test.each([
  ["log", "Execution log", false],
  ["machines", "Device management", false],
  ["slash", "Input and slash commands", true],
  ["sensitive", "Sensitive paths", true],
  ["plus", "Workspace", false],
  ["constructor", "Workspace", false],
])("the feature %s is titled “%s”", (featureId, title, hasCard) => {
  expect(featureTitle(featureId)).toBe(title);
  expect(infoCapability(featureId) !== undefined).toBe(hasCard);
});

test("only a project’s page begins with the project", () => {
  expect(featureState("policy", undefined, "prj")).toBeUndefined();
  // The empty state must count as none, or the page would open without its project.
  expect(featureState("export", "", "prj")).toBe("prj");
  expect(featureState("export", "other", "prj")).toBe("other");
  expect(featureState("policy", "mch", "prj")).toBe("mch");
});

/**
 * An online desktop computer whose id is its name, unless `fields` says otherwise.
 */
const machine = (name: string, fields: Partial<Machine> = {}): Machine => ({
  machine_id: name,
  name,
  kind: "desktop",
  status: "online",
  ...fields,
});

test("cloud computers come first, and revoked machines not at all", () => {
  // "gone" is revoked by its time and "off" by its status; either is enough. The rest are out of
  // order on purpose, so the test fails without both sorting rules.
  const machines = [
    machine("shed"),
    machine("two", { kind: "cloud_vm" }),
    machine("gone", { revoked_at: at(-1) }),
    machine("off", { status: "revoked" }),
    machine("attic"),
    machine("one", { kind: "cloud_vm" }),
  ];
  expect(visibleMachines(machines).map(({ name }) => name)).toEqual([
    "one",
    "two",
    "attic",
    "shed",
  ]);
  expect(visibleMachines(undefined)).toEqual([]);
});

test.each<[Partial<Machine>, string]>([
  [{ platform: "linux", client_version: "2.8.1" }, "Linux · v2.8.1"],
  [{ os_name: "macOS", os_version: "26.1", platform: "macos" }, "macOS 26.1"],
  [{}, ""],
])("%o reads “%s”", (fields, sub) => {
  expect(machineSub(machine("m", fields))).toBe(sub);
});

test("only a desktop computer that is online and able can scan", () => {
  const able = { capabilities: ["project_scan"] };
  expect(scannable(machine("m", able))).toBe(true);
  // Each entry breaks one condition of `scannable` and leaves the others met. Filtering for those
  // that still pass means a failure shows the offending entry.
  const unable = [
    { capabilities: [] },
    { kind: "server" },
    { status: "offline" },
    { revoked_at: at(0) },
  ];
  expect(unable.filter((fields) => scannable(machine("m", { ...able, ...fields })))).toEqual([]);
});

test("what a policy doesn’t say has a meaning too", () => {
  expect(execScopeText({}).key).toBe("Project folders");
  expect(execScopeText({ exec_enabled: false, exec_scope: "global" }).key).toBe("Execution off");
  expect(execScopeText({ exec_scope: "custom", exec_roots: ["~/a", "~/b"] }).roots).toBe(
    "~/a · ~/b",
  );
  // "toString" is inherited by every object, so a plain index lookup would return a function here
  // instead of falling back.
  expect(permissionCapKey({ permission_cap: "toString" })).toBe("No limit");
  expect(sensitivePathsKey({ sensitive_paths_mode: "ask twice" })).toBe("Confirm each time");
  expect(secretScopeKey({ secret_allowlist_mode: "list" }).key).toBe("No secrets sent");
  // A leftover list must not count while the mode is "all".
  expect(secretScopeKey({ secret_allowlist_mode: "all", secret_allowlist: ["A"] }).key).toBe(
    "All workspace secrets",
  );
  // The default sort compares UTF-16 code units, so capital letters come before small ones.
  expect(envNames({ env_overrides: { b: 1, B: 1, a: 1 } })).toEqual(["B", "a", "b"]);
});

const record = (record_id: string, started_at: string, fields: Partial<ExecRecord> = {}) => ({
  record_id,
  started_at,
  ...fields,
});

test("records are merged by id, the newest first", () => {
  // Start times are compared as strings, so "1" to "3" do for an order.
  const held = [record("b", "2"), record("a", "1", { result: "running" })];
  const merged = mergeRecords(held, [record("a", "1", { result: "ok" }), record("c", "3")]);
  expect(merged.map(({ record_id }) => record_id)).toEqual(["c", "b", "a"]);
  // In the order c, b, a: the first two have no result and read as running, while the later
  // fetched "ok" has replaced the "running" held for a.
  expect(merged.map((one) => execResult(one).key)).toEqual(["Running", "Running", "Done"]);
});

// The exit code is shown only for "exec" and only if it isn't 0. The last case has no summary, and
// the space left after "list" must be trimmed.
test.each<[Partial<ExecRecord>, string]>([
  [{ op: "exec", summary: "npm test", exit_code: 0 }, "npm test"],
  [{ op: "exec", summary: "npm test", exit_code: 2 }, "npm test · exit 2"],
  [{ op: "read", summary: "notes.md" }, "read notes.md"],
  [{ op: "list" }, "list"],
])("%o is the line “%s”", (fields, line) => {
  expect(execLine(record("r", "1", fields))).toBe(line);
});

test("a share ends with its time, unless that can’t be read", () => {
  const state = (status: string, expires_at: string) =>
    shareState({ share_id: "s", status, expires_at }, NOW);
  // A share is over at the very moment of its expiry, not just after it.
  expect(state("active", at(0))).toBe("expired");
  // "soon" parses to NaN, and NaN <= now is false, so the status stands.
  expect(state("active", "soon")).toBe("active");
  // Only an active share turns into an expired one; a paused one keeps its status even a day past
  // its time.
  expect(state("paused", at(-1))).toBe("paused");
  // 1.2 days round up to 2, since a day that has begun counts; -3 is raised to 0.
  expect([daysLeft(at(1.2), NOW), daysLeft(at(-3), NOW)]).toEqual([2, 0]);
  expect(daysLeft("soon", NOW)).toBeUndefined();
});

test("a share lasts 1 to 30 whole days", () => {
  // Spaces around the number are trimmed, and "01" has two digits and reads as 1.
  expect([" 7 ", "30", "01"].map(validDays)).toEqual([7, 30, 1]);
  // "0" and "31" have the right form but are out of range. The others fail the pattern of one or
  // two digits, "007" by its length.
  expect(["0", "31", "1.5", "007", "-1", ""].map(validDays)).toEqual(Array(6).fill(null));
});

test("a finished export is ready while its package and link are there", () => {
  const done = { status: "succeeded", download_url: "https://x" };
  expect(exportStage(undefined, NOW)).toBe("confirm");
  expect(exportStage(done, NOW)).toBe("ready");
  // The link is still there, but the package ends exactly now, and that is enough. The next case
  // has no end time but lacks the link.
  expect(exportStage({ ...done, archive_expires_at: at(0) }, NOW)).toBe("expired");
  expect(exportStage({ status: "succeeded" }, NOW)).toBe("expired");
  expect(exportStage({ status: "cancelled" }, NOW)).toBe("error");
});

test("an upload’s share is known with its total only", () => {
  const uploading = (uploaded_bytes: number, total_bytes: number) =>
    exportProgress({ phase: "uploading", uploaded_bytes, total_bytes }).fraction;
  // 2048 of 1024 bytes would be 2, so the fraction is capped at 1.
  expect([uploading(512, 1024), uploading(2048, 1024)]).toEqual([0.5, 1]);
  // A total of 0 counts as unknown, which also avoids dividing by it.
  expect(uploading(512, 0)).toBeUndefined();
});

test("a scan tells why it failed", () => {
  const scan = { scan_id: "s" };
  expect(scanErrorKey({ ...scan, status: "failed" })).toBe("The scan failed on the device.");
  // The expired status decides before the reason is looked at, so the offline text must not
  // appear.
  expect(scanErrorKey({ ...scan, status: "expired", error_reason: "machine_offline" })).toBe(
    "Scan results expired. Scan again.",
  );
});

test("new folders are imported fifty at a time", () => {
  // 61 new folders and one already imported: the first call gives 50, starting after "/old", and
  // with those marked as sent the second gives the remaining 11.
  const folders = Array.from({ length: 61 }, (_, index) => ({ path: `/p/${index}` }));
  const projects = [{ path: "/old", imported_project_id: "prj" }, ...folders];
  const first = importPaths(projects, new Set());
  expect([first.length, first[0]]).toEqual([50, "/p/0"]);
  expect(importPaths(projects, new Set(first))).toHaveLength(11);
  // An imported project stays "imported" even while its path is among the sent ones.
  expect(discoveredState({ path: "/old", imported_project_id: "prj" }, new Set(["/old"]))).toBe(
    "imported",
  );
});

test.each([
  ["/", null],
  ["", null],
  ["src", ""],
  ["/a/b/c/", "a/b"],
])("above “%s” is %o", (folder, parent) => {
  // "/a/b/c/" is stripped to "a/b/c" and cut at its last slash. "src" has no slash, so its parent
  // is the root, "".
  expect(parentDir(folder)).toBe(parent);
});

test("a file’s name tells whether it is text", () => {
  // Case doesn't matter, and the dot in "build.d" belongs to a folder, so that Makefile still
  // counts as having no extension.
  const texts = ["Makefile", "App.TSX", ".env.example", "build.d/Makefile", "x.cjs", ".gitignore"];
  expect(texts.filter((path) => !isTextFile(path))).toEqual([]);
  expect(["logo.PNG", "notes.env", "a/b.tar.gz"].filter(isTextFile)).toEqual([]);
});
