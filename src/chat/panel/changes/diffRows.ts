import type { ChangedFile } from "@/core/contract/project";
import { cutText } from "@/timeline/text/cutText";
import { diffStat, type PatchLine, parsePatch } from "@/timeline/text/patch";

export type SessionDiffFile = ChangedFile & { add: number; del: number };

type Line = PatchLine & { kind: Exclude<PatchLine["kind"], "meta"> };

/** Which corners of its file's block a line carries. */
type Edge = "only" | "first" | "last";

export type DiffRow =
  | { kind: "file"; key: string; file: SessionDiffFile; open: boolean }
  | { kind: "line"; key: string; line: Line["kind"]; text: string; edge?: Edge }
  | { kind: "empty"; key: string; path: string };

export function withCounts(file: ChangedFile): SessionDiffFile {
  const { added, removed } = diffStat(file.patch);
  return { ...file, add: added, del: removed };
}

/** More than any screen shows of a line. Android would lay out all of a minified file. */
const LINE_LETTERS = 2000;

const parsed = new WeakMap<ChangedFile, readonly DiffRow[]>();

/** The files and, under those that are open, the lines of their patches, as one list. */
export function diffRows(
  files: readonly SessionDiffFile[],
  openPaths: ReadonlySet<string>,
): readonly DiffRow[] {
  return files.flatMap((file) => {
    const open = openPaths.has(file.path);
    const head: DiffRow = { kind: "file", key: `f:${file.path}`, file, open };
    return open ? [head, ...linesOf(file)] : [head];
  });
}

/** A record is parsed once, however often its file is opened. */
function linesOf(file: SessionDiffFile): readonly DiffRow[] {
  const known = parsed.get(file);
  if (known) return known;
  const lines = parsePatch(file.patch).filter((line): line is Line => line.kind !== "meta");
  const rows: readonly DiffRow[] =
    lines.length === 0
      ? [{ kind: "empty", key: `e:${file.path}`, path: file.path }]
      : lines.map(({ kind: line, text }, at) => ({
          kind: "line",
          key: `l:${file.path}:${at}`,
          line,
          text: cutText(text, LINE_LETTERS),
          edge: edgeOf(at, lines.length),
        }));
  parsed.set(file, rows);
  return rows;
}

function edgeOf(at: number, count: number): Edge | undefined {
  if (count === 1) return "only";
  if (at === 0) return "first";
  return at === count - 1 ? "last" : undefined;
}

export function diffTotals(files: readonly SessionDiffFile[]) {
  const sum = (side: "add" | "del") => files.reduce((total, file) => total + file[side], 0);
  return { files: files.length, add: sum("add"), del: sum("del") };
}
