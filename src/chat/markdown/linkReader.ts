import type { InlineMark } from "./inlineMarks";

export type FoundLink = {
  readonly href: string;
  readonly end: number;
  /** Missing where an address links itself. */
  readonly label?: string;
};

/** Full-width punctuation ends an address too: Chinese text goes on behind it without a blank. */
const ADDRESS_END = /[\s<>()（），。；：！？、《》「」『』【】“”‘’…]/g;
const BEFORE_ADDRESS = /[\s(（]/;
const SENTENCE_MARKS = ".,;:!?'\"";
const ANGLE_END = /[\s>]/g;
const LABEL_END = /\]/g;
const LINE_END = /\n/g;
const TARGET_END = /[\s)]/g;
const LINK_END = /(?:\s+"[^"]*")?\)/y;

/** Recognises the links of one text. Asked from left to right, it reads the text a fixed number of times. */
export class LinkReader {
  private readonly addressEnd: Seek;
  private readonly angleEnd: Seek;
  private readonly labelEnd: Seek;
  private readonly lineEnd: Seek;
  private readonly targetEnd: Seek;
  /** The end of a label that turned out to have no address. */
  private noLinkAt = -1;

  constructor(private readonly text: string) {
    this.addressEnd = seek(text, ADDRESS_END);
    this.angleEnd = seek(text, ANGLE_END);
    this.labelEnd = seek(text, LABEL_END);
    this.lineEnd = seek(text, LINE_END);
    this.targetEnd = seek(text, TARGET_END);
  }

  /** The link that begins at a mark, if it ends before `to`. */
  read(mark: InlineMark, from: number, to: number): FoundLink | undefined {
    if (mark.kind === "bracket") return this.bracketLink(mark.at, to);
    return this.text.charAt(mark.at) === "<" ? this.angleLink(mark, to) : this.bare(mark, from, to);
  }

  private bracketLink(at: number, to: number): FoundLink | undefined {
    const { text } = this;
    const labelEnd = this.labelEnd(at + 1);
    const hasLabel = labelEnd > at + 1 && this.lineEnd(at + 1) > labelEnd;
    if (!hasLabel || labelEnd === this.noLinkAt || text.charAt(labelEnd + 1) !== "(")
      return undefined;

    const start = labelEnd + 2;
    let targetEnd = this.targetEnd(start);
    if (text.charAt(targetEnd) === ")" && text.slice(start, targetEnd).includes("(")) {
      // An address may hold one pair of parentheses, as those of encyclopedias do.
      TARGET_END.lastIndex = targetEnd + 1;
      const next = TARGET_END.exec(text)?.index ?? text.length;
      if (text.charAt(next) === ")") targetEnd = next;
    }
    LINK_END.lastIndex = targetEnd;
    const end = targetEnd > start && LINK_END.test(text) ? LINK_END.lastIndex : Infinity;
    if (end > to) {
      this.noLinkAt = labelEnd;
      return undefined;
    }
    return { href: text.slice(start, targetEnd), end, label: text.slice(at + 1, labelEnd) };
  }

  private angleLink({ at, end }: InlineMark, to: number): FoundLink | undefined {
    const close = this.angleEnd(end);
    if (close === end || close >= to || this.text.charAt(close) !== ">") return undefined;
    return { href: this.text.slice(at + 1, close), end: close + 1 };
  }

  private bare({ at, end: start }: InlineMark, from: number, to: number): FoundLink | undefined {
    const { text } = this;
    if (at > from && !BEFORE_ADDRESS.test(text.charAt(at - 1))) return undefined;
    let end = Math.min(this.addressEnd(start), to);
    while (end > start && SENTENCE_MARKS.includes(text.charAt(end - 1))) end -= 1;
    return end - start < 2 ? undefined : { href: text.slice(at, end), end };
  }
}

/** The next match at or behind a place, the text's length if there is none. */
type Seek = (from: number) => number;

function seek(text: string, pattern: RegExp): Seek {
  let asked = 0;
  let found = -1;
  return (from) => {
    if (from < asked || from > found) {
      pattern.lastIndex = from;
      found = pattern.exec(text)?.index ?? text.length;
      asked = from;
    }
    return found;
  };
}
