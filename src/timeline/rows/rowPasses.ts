import type { DisplayRow } from "./displayRow";

/** Steps that each go over a block's rows once, replacing rows in the list but changing none. */

/** The service may repeat an id: the second row with it ends in "~1", the third in "~2". */
export function uniqueKeys(rows: DisplayRow[]): void {
  if (new Set(rows.map((row) => row.key)).size === rows.length) return;
  const uses = new Map<string, number>();
  rows.forEach((row, position) => {
    const before = uses.get(row.key) ?? 0;
    uses.set(row.key, before + 1);
    if (before > 0) rows[position] = { ...row, key: `${row.key}~${before}` };
  });
}

/** Thinking that came in several pieces reads as one; `starts` are the rows that begin anew. */
export function mergeThinking(rows: DisplayRow[], starts: ReadonlySet<number>): void {
  joinRuns(rows, "thinking", starts, (run) => {
    const durationMs = run.reduce((sum, row) => sum + (row.durationMs ?? 0), 0);
    const texts = run.map((row) => row.text).filter((text) => text.trim() !== "");
    const segment = { durationMs, text: texts.join("\n") };
    return run.map((row, at) => (at === 0 ? { ...row, segment } : { ...row, merged: true }));
  });
}

/** Subagents that started one after the other are drawn together, by the first of them. */
export function groupSubagents(rows: DisplayRow[]): void {
  joinRuns(rows, "subagent", NO_STARTS, (run) => {
    const group = run.map((row) => row.toolCallId);
    return run.map((row, at) => ({ ...row, ...(at === 0 ? { group } : { grouped: true }) }));
  });
}

const NO_STARTS: ReadonlySet<number> = new Set();

type RowOf<Kind> = Extract<DisplayRow, { kind: Kind }>;

/** Has several rows of a kind that follow each other replaced together. */
function joinRuns<Kind extends DisplayRow["kind"]>(
  rows: DisplayRow[],
  kind: Kind,
  starts: ReadonlySet<number>,
  join: (run: readonly RowOf<Kind>[]) => readonly RowOf<Kind>[],
): void {
  let to = 0;
  for (let from = 0; from < rows.length; from = to) {
    to = from + 1;
    if (rows[from]?.kind !== kind) continue;
    while (rows[to]?.kind === kind && !starts.has(to)) to++;
    if (to - from === 1) continue;
    const joined = join(rows.slice(from, to) as RowOf<Kind>[]);
    rows.splice(from, joined.length, ...joined);
  }
}
