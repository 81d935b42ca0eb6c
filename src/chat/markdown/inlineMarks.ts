/**
 * The places of a text where inline Markdown may begin or end, found in one pass from left to right.
 * Each delimiter already knows who could close it, so that no opener has to search: a text full of
 * unclosed ones costs no more than any other.
 */
export type InlineMark = {
  readonly kind: "escape" | "code" | "break" | "bracket" | "address" | "*" | "_";
  readonly at: number;
  readonly end: number;
  /** Of code: what stands in it. */
  readonly code?: string;
  /** Of delimiters, places in the list of marks: the next that closes strong text, and emphasis. */
  strongCloser?: number;
  emCloser?: number;
  /** How many delimiters of this kind with an odd length stand before it. */
  odd?: number;
};

const MARK = /\\[\\`*_[\]()#+\-.!>~|]|`+|\*+|_+|\n|\[|<?https?:\/\//g;

const KINDS: Record<string, InlineMark["kind"]> = {
  "\\": "escape",
  "\n": "break",
  "[": "bracket",
  "*": "*",
  _: "_",
};

export function inlineMarks(text: string): InlineMark[] {
  const marks: InlineMark[] = [];
  let codeEnds: ReadonlyMap<number, CodeEnd> | undefined;
  MARK.lastIndex = 0;
  for (let match = MARK.exec(text); match; match = MARK.exec(text)) {
    const [found] = match;
    const at = match.index;
    const end = at + found.length;
    if (found.startsWith("`")) {
      codeEnds ??= findCodeEnds(text);
      const close = codeEnds.get(at);
      if (!close) continue;
      const code = trimCode(text.slice(end, close.at));
      marks.push({ kind: "code", at, end: close.at + found.length, code });
      // What a longer closing run has left is plain text.
      MARK.lastIndex = close.runEnd;
    } else {
      marks.push({ kind: KINDS[found.charAt(0)] ?? "address", at, end });
    }
  }
  joinDelimiters(text, marks);
  return marks;
}

type CodeEnd = { readonly at: number; readonly runEnd: number };

/** For each run of backticks the next one that is at least as long, if there is any. */
function findCodeEnds(text: string): Map<number, CodeEnd> {
  const ends = new Map<number, CodeEnd>();
  const waiting: { at: number; length: number }[] = [];
  for (const { 0: run, index: at } of text.matchAll(/`+/g)) {
    // The waiting runs are a stack of decreasing lengths, so the latest ones are closed first.
    for (let last = waiting.at(-1); last && last.length <= run.length; last = waiting.at(-1)) {
      ends.set(last.at, { at, runEnd: at + run.length });
      waiting.pop();
    }
    waiting.push({ at, length: run.length });
  }
  return ends;
}

/** Removes the spaces that pad code which itself begins or ends with a backtick. */
function trimCode(code: string): string {
  const apart = code.length > 2 && code.startsWith(" ") && code.endsWith(" ");
  return apart && !code.includes("\n") ? code.slice(1, -1) : code;
}

function joinDelimiters(text: string, marks: readonly InlineMark[]): void {
  const odd = { "*": 0, _: 0 };
  for (const mark of marks) {
    if (mark.kind !== "*" && mark.kind !== "_") continue;
    mark.odd = odd[mark.kind];
    odd[mark.kind] += (mark.end - mark.at) % 2;
  }
  const strong: { "*"?: number; _?: number } = {};
  const em: { "*"?: number; _?: number } = {};
  for (let index = marks.length - 1; index >= 0; index -= 1) {
    const mark = marks[index];
    if (mark?.kind !== "*" && mark?.kind !== "_") continue;
    const { kind, at, end } = mark;
    mark.strongCloser = strong[kind];
    mark.emCloser = em[kind];
    // After white space a delimiter can only open.
    if (at === 0 || isBlank(text, at - 1)) continue;
    if (end - at > 1) strong[kind] = index;
    // Two together belong to strong text within the emphasis.
    if ((end - at) % 2 === 1) em[kind] = index;
  }
}

export const isBlank = (text: string, at: number) => /\s/.test(text.charAt(at));
