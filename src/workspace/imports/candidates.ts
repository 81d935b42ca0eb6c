import type { ImportOrigin } from "@/core/contract/sessionImport";
import { countsOf } from "@/core/countsOf";
import { HARNESS_LABELS } from "@/data/models/harnesses";
import { textKey } from "@/i18n/textKey";

/** A session that an agent has recorded on this device, and that could be imported. */
export type ImportCandidate = {
  id: string;
  title: string;
  /** The folder or project that it belongs to. */
  project: string;
  /** The agent that recorded it, as an import origin. */
  source: string;
  kind: "normal" | HiddenKind;
  /** ISO 8601. */
  updatedAt: string;
};

export type HiddenKind = "own" | "temp" | "internal" | "imported";

/** What isn't listed by itself. */
export const HIDDEN_KINDS: readonly { kind: HiddenKind; text: string }[] = [
  { kind: "own", text: textKey("Sessions run in Corvane") },
  { kind: "temp", text: textKey("Sessions in temporary folders") },
  { kind: "internal", text: textKey("Internal tasks (auto reviews, subagents)") },
  { kind: "imported", text: textKey("Imported sessions") },
];

/** The hidden kinds that the user may show. */
export const SHOWABLE_KINDS: readonly HiddenKind[] = ["own", "temp"];

export type CandidateFilter = {
  source: "all" | (string & {});
  query: string;
  shownKinds: readonly HiddenKind[];
};

type Candidates = readonly ImportCandidate[];

/** Whether it can be imported at all. */
export const eligible = ({ kind }: Pick<ImportCandidate, "kind">) =>
  kind !== "internal" && kind !== "imported";

const isShown = (candidate: ImportCandidate, shownKinds: readonly HiddenKind[]) =>
  eligible(candidate) && (candidate.kind === "normal" || shownKinds.includes(candidate.kind));

export function visibleCandidates(
  candidates: Candidates,
  { source, query, shownKinds }: CandidateFilter,
): ImportCandidate[] {
  const wanted = query.trim().toLowerCase();
  return candidates.filter(
    (candidate) =>
      isShown(candidate, shownKinds) &&
      (source === "all" || candidate.source === source) &&
      `${candidate.title} ${candidate.project}`.toLowerCase().includes(wanted),
  );
}

export const hiddenCount = (candidates: Candidates, shownKinds: readonly HiddenKind[]) =>
  candidates.filter((candidate) => !isShown(candidate, shownKinds)).length;

export function kindCounts(candidates: Candidates): Record<HiddenKind, number> {
  const counts = { own: 0, temp: 0, internal: 0, imported: 0 };
  for (const { kind } of candidates) if (kind !== "normal") counts[kind] += 1;
  return counts;
}

/** How many can be imported from each source, in the order in which they first appear. */
export function sourceCounts(candidates: Candidates): ReadonlyMap<string, number> {
  return countsOf(candidates.filter(eligible).map(({ source }) => source));
}

export type CandidateGroup = { project: string; rows: readonly ImportCandidate[] };

export function groupByProject(candidates: Candidates): CandidateGroup[] {
  const groups = new Map<string, ImportCandidate[]>();
  for (const candidate of candidates) {
    const rows = groups.get(candidate.project);
    if (rows) rows.push(candidate);
    else groups.set(candidate.project, [candidate]);
  }
  return [...groups].map(([project, rows]) => ({ project, rows }));
}

/** Adds the ids to the selection, or takes them out of it if it has them all. */
export function toggleIds(selected: readonly string[], ids: readonly string[]): readonly string[] {
  if (ids.length === 0) return selected;
  const hasAll = ids.every((id) => selected.includes(id));
  return hasAll ? selected.filter((id) => !ids.includes(id)) : [...new Set([...selected, ...ids])];
}

export function checkState(selected: number, total: number): "off" | "on" | "mixed" {
  if (selected === 0 || total === 0) return "off";
  return selected >= total ? "on" : "mixed";
}

export function dropKind(
  selected: readonly string[],
  candidates: Candidates,
  kind: HiddenKind,
): string[] {
  const dropped = new Set(candidates.filter((each) => each.kind === kind).map(({ id }) => id));
  return selected.filter((id) => !dropped.has(id));
}

/** Of sources that the service doesn't name. */
const SOURCE_LABELS: ReadonlyMap<string, string> = new Map([
  ...HARNESS_LABELS,
  ["corvane", "Corvane"],
  ["gemini", "Gemini CLI"],
  ["cursor", "Cursor"],
]);

export const originLabel = (source: string, origins: readonly ImportOrigin[] = []): string =>
  origins.find((origin) => origin.source === source)?.label || SOURCE_LABELS.get(source) || source;
