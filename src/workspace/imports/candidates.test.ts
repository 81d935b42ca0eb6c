import { expect, it, test } from "vitest";
import {
  type CandidateFilter,
  checkState,
  dropKind,
  groupByProject,
  hiddenCount,
  type ImportCandidate,
  kindCounts,
  originLabel,
  sourceCounts,
  toggleIds,
  visibleCandidates,
} from "./candidates";

const candidate = (
  id: string,
  project: string,
  source: string,
  kind: ImportCandidate["kind"] = "normal",
): ImportCandidate => ({ id, title: `Title ${id}`, project, source, kind, updatedAt: "" });

const all = [
  candidate("a", "Tides", "codex"),
  candidate("b", "seeds", "cursor"),
  candidate("c", "Tides", "cursor", "temp"),
  candidate("d", "seeds", "codex", "own"),
  candidate("e", "seeds", "codex", "internal"),
  candidate("f", "seeds", "hermes", "imported"),
];
const idsOf = (some: readonly ImportCandidate[]) => some.map(({ id }) => id).join("");

it.each<[Partial<CandidateFilter>, string]>([
  [{}, "ab"],
  [{ shownKinds: ["temp", "own"] }, "abcd"],
  [{ shownKinds: ["internal"] }, "ab"],
  [{ source: "cursor", shownKinds: ["temp"] }, "bc"],
  [{ query: " TIDES " }, "a"],
  [{ query: "title b" }, "b"],
  [{ query: "b seeds" }, "b"],
  [{ query: "frogs" }, ""],
])("%j leaves “%s”", (filter, ids) => {
  const whole = { source: "all", query: "", shownKinds: [], ...filter };
  expect(idsOf(visibleCandidates(all, whole))).toBe(ids);
});

test("what is counted", () => {
  expect([hiddenCount(all, []), hiddenCount(all, ["temp"])]).toEqual([4, 3]);
  expect(kindCounts(all)).toEqual({ own: 1, temp: 1, internal: 1, imported: 1 });
  expect([...sourceCounts(all)]).toEqual([
    ["codex", 2],
    ["cursor", 2],
  ]);
  expect(groupByProject(all).map(({ project, rows }) => [project, idsOf(rows)])).toEqual([
    ["Tides", "ac"],
    ["seeds", "bdef"],
  ]);
});

test("what is selected", () => {
  const selected = ["a", "c"];
  expect(toggleIds(selected, [])).toBe(selected);
  expect(toggleIds(selected, ["c", "b", "b"])).toEqual(["a", "c", "b"]);
  expect(toggleIds(selected, ["c", "a"])).toEqual([]);
  expect(dropKind(selected, all, "temp")).toEqual(["a"]);
  expect([checkState(0, 0), checkState(1, 2), checkState(2, 2)]).toEqual(["off", "mixed", "on"]);
});

test("the service’s name of a source comes first, its id last", () => {
  const origins = [{ source: "codex", label: "Codex CLI" }];
  expect(originLabel("codex", origins)).toBe("Codex CLI");
  expect(originLabel("gemini", origins)).toBe("Gemini CLI");
  expect(originLabel("abacus")).toBe("abacus");
});
