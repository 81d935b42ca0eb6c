/*
 * Checks which rows the two list layouts produce, and in what order, by comparing their keys. Both
 * tests share one set of sessions: a pinned one, seven in a project and one whose project isn't
 * listed.
 */
import { expect, test } from "vitest";
import type { SessionItem } from "@/data/feed/sessionItems";
import { rowsByProject, rowsByTime, type SessionListRow } from "./sessionListRows";

/**
 * Each session is active at this very moment, so the unpinned ones land under today.
 */
const NOW = new Date(2026, 2, 10, 12).getTime();

const item = (session_id: string, fields: object = {}): SessionItem => ({
  session: { session_id, last_activity_at: new Date(NOW).toISOString(), ...fields } as never,
  state: undefined,
});

const inSeeds = (id: string) => item(id, { project_id: "seeds" });

const items = [
  item("pinned", { pinned: true, project_id: "seeds" }),
  ...["a", "b", "c", "d", "e", "f", "g"].map(inSeeds),
  item("elsewhere", { project_id: "deleted" }),
];
const projects = [
  { project_id: "seeds", name: "Seeds" },
  { project_id: "empty", name: "Empty" },
];

const keys = (rows: readonly SessionListRow[]) => rows.map((row) => row.key);

test("a folder shows five sessions until it is asked for more", () => {
  const rows = rowsByProject(items, projects, {});
  expect(keys(rows)).toEqual([
    ...["sec:pinned", "pinned", "sec:projects", "p:seeds", "a", "b", "c", "d", "e"],
    ...["more:seeds", "p:empty", "empty:p:empty", "sec:recent", "elsewhere"],
  ]);
  // The row carries just the sessions beyond the fifth.
  const more = rows.find((row) => row.kind === "more");
  expect(more?.items.map(({ session }) => session.session_id)).toEqual(["f", "g"]);

  const all = keys(rowsByProject(items, projects, { "more:seeds": true, "p:empty": true }));
  // The first eight keys run from the pinned head to `d`. Unfolded, the “more” row stays, now
  // after `g`, and folding `p:empty` takes its note away.
  expect(all.slice(8, 13)).toEqual(["e", "f", "g", "more:seeds", "p:empty"]);
});

test("what is folded in one layout is folded in the other", () => {
  // One record serves both layouts; a key that a layout doesn't have is simply never looked up.
  const folds = { "sec:pinned": true, "sec:projects": true, "day:today": true, "sec:recent": true };
  expect(keys(rowsByTime(items, folds, NOW))).toEqual(["sec:pinned", "day:today"]);
  expect(keys(rowsByProject(items, projects, folds))).toEqual([
    "sec:pinned",
    "sec:projects",
    "sec:recent",
  ]);
});
