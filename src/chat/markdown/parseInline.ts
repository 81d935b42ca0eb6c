import { type InlineMark, inlineMarks, isBlank } from "./inlineMarks";
import { type FoundLink, LinkReader } from "./linkReader";
import type { InlineToken, LinkToken } from "./nodes";

/** Text in deeper emphasis comes out as it was written. */
const MAX_DEPTH = 16;

export function parseInline(text: string): InlineToken[] {
  return new InlineReader(text, true).read(0, text.length, 0, 0);
}

type Delimited = {
  type: "strong" | "em";
  /** Where the delimiters begin and end, and what stands between them. */
  at: number;
  end: number;
  from: number;
  to: number;
};

const LETTER_OR_DIGIT = /[\p{L}\p{N}]/u;

class InlineReader {
  private readonly marks: readonly InlineMark[];
  private links: LinkReader | undefined;

  constructor(
    private readonly text: string,
    private readonly mayLink: boolean,
  ) {
    this.marks = inlineMarks(text);
  }

  /**
   * The tokens between two offsets. The search for marks starts at `index`, which must not be past
   * the first mark in that range.
   */
  read(from: number, to: number, index: number, depth: number): InlineToken[] {
    const { text, marks } = this;
    const tokens: InlineToken[] = [];
    let plain = "";
    let plainFrom = from;
    let at = from;
    const add = (token: InlineToken, start: number, end: number) => {
      const before = plain + text.slice(plainFrom, start);
      if (before) tokens.push({ type: "text", text: before });
      tokens.push(token);
      plain = "";
      plainFrom = at = end;
    };

    for (let next = index; next < marks.length; next += 1) {
      const mark = marks[next] as InlineMark;
      if (mark.at >= to) break;
      if (mark.end <= at) continue;
      at = Math.max(at, mark.at);
      switch (mark.kind) {
        case "escape":
          plain += text.slice(plainFrom, at);
          plainFrom = at + 1;
          at = mark.end;
          break;
        case "break":
          add({ type: "br" }, at, mark.end);
          break;
        case "code":
          if (at === mark.at && mark.end <= to) {
            add({ type: "codespan", text: mark.code ?? "" }, at, mark.end);
          }
          break;
        case "*":
        case "_": {
          const found = this.delimited(mark, at, from, to);
          if (!found) break;
          const tokens =
            depth < MAX_DEPTH
              ? this.read(found.from, found.to, next, depth + 1)
              : [{ type: "text" as const, text: text.slice(found.from, found.to) }];
          add({ type: found.type, tokens }, found.at, found.end);
          break;
        }
        default: {
          if (at !== mark.at || !this.mayLink) break;
          this.links ??= new LinkReader(text);
          const link = this.links.read(mark, from, to);
          if (link) add(linkToken(link), at, link.end);
        }
      }
    }
    const rest = plain + text.slice(plainFrom, to);
    if (rest) tokens.push({ type: "text", text: rest });
    return tokens;
  }

  /**
   * What a run of delimiters opens, if it has a closer. Four or more, as in "____", are plain text.
   */
  private delimited(mark: InlineMark, at: number, from: number, to: number): Delimited | undefined {
    const runEnd = Math.min(mark.end, to);
    if (runEnd - at > 3) return undefined;
    for (let start = at; start < runEnd - 1; start += 1) {
      const found = this.strong(mark, start, from, to);
      if (found) return found;
    }
    return this.emphasis(mark, runEnd - 1, from, to);
  }

  private strong(mark: InlineMark, at: number, from: number, to: number): Delimited | undefined {
    const closer = this.marks[mark.strongCloser ?? -1];
    if (!closer || closer.at + 2 > to || isBlank(this.text, at + 2)) return undefined;
    const size = Math.min(closer.end, to) - closer.at;
    // "***a** b*": the strong text lies within the emphasis.
    const around = size === 2 && mark.end - at === 3 && this.emphasis(mark, at, from, to);
    if (around) return around;
    // "**a *b***": the emphasis within ends first.
    const openWithin = ((closer.odd ?? 0) - (mark.odd ?? 0)) % 2 === 1;
    const close = closer.at + (size === 3 && openWithin ? 1 : 0);
    return { type: "strong", at, end: close + 2, from: at + 2, to: close };
  }

  private emphasis(mark: InlineMark, at: number, from: number, to: number): Delimited | undefined {
    const { text } = this;
    const closer = this.marks[mark.emCloser ?? -1];
    if (!closer || closer.at >= to || isBlank(text, at + 1)) return undefined;
    const close = Math.min(closer.end, to) - 1;
    if ((close - closer.at) % 2 === 1) return undefined;
    if (mark.kind === "_") {
      // snake_case is a name.
      const before = at > from && LETTER_OR_DIGIT.test(text.charAt(at - 1));
      const behind = close + 1 < to && LETTER_OR_DIGIT.test(text.charAt(close + 1));
      if (before || behind) return undefined;
    }
    return { type: "em", at, end: close + 1, from: at + 1, to: close };
  }
}

/** A label can't hold another link. */
function linkToken({ href, label }: FoundLink): LinkToken {
  if (label === undefined)
    return { type: "link", href, text: href, tokens: [{ type: "text", text: href }] };
  const tokens = new InlineReader(label, false).read(0, label.length, 0, 0);
  return { type: "link", href, text: label, tokens };
}
