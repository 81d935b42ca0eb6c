import type { DisplayRow, SubagentRow, ThinkingRow } from "./displayRow";

/** Steps that each go over a block's rows once, replacing rows in the list but changing none. */

/** The service may repeat an id: the second row with it ends in "~1", the third in "~2". */
export function uniqueKeys(rows: DisplayRow[]): void {
  const uses = new Map<string, number>();
  rows.forEach((row, position) => {
    const before = uses.get(row.key) ?? 0;
    uses.set(row.key, before + 1);
    if (before > 0) rows[position] = { ...row, key: `${row.key}~${before}` };
  });
}

/** Thinking that came in several pieces reads as one; `starts` are the rows that begin anew. */
export function mergeThinking(rows: DisplayRow[], starts: ReadonlySet<number>): void {
  for (let from = 0; from < rows.length; from++) {
    const first = rows[from];
    if (first?.kind !== "thinking") continue;
    const run: ThinkingRow[] = [first];
    for (let next = from + 1; !starts.has(next); next++) {
      const row = rows[next];
      if (row?.kind !== "thinking" || row.parent !== first.parent) break;
      run.push(row);
    }
    if (run.length === 1) continue;
    const durationMs = run.reduce((sum, row) => sum + (row.durationMs ?? 0), 0);
    const texts = run.map((row) => row.text).filter((text) => text.trim() !== "");
    run.forEach((row, offset) => {
      rows[from + offset] =
        offset === 0
          ? { ...row, segment: { durationMs, text: texts.join("\n") } }
          : { ...row, merged: true };
    });
    from += run.length - 1;
  }
}

/** Subagents that started one after the other are drawn together, by the first of them. */
export function groupSubagents(rows: DisplayRow[]): void {
  for (let from = 0; from < rows.length; from++) {
    const run: SubagentRow[] = [];
    for (let next = from; ; next++) {
      const row = rows[next];
      if (row?.kind !== "subagent") break;
      run.push(row);
    }
    if (run.length < 2) continue;
    run.forEach((row, offset) => {
      rows[from + offset] =
        offset === 0
          ? { ...row, group: run.map((member) => member.toolCallId) }
          : { ...row, grouped: true };
    });
    from += run.length - 1;
  }
}
