/** The single commands of a shell text, each as it was written. */
export function splitCommands(text: string): string[] {
  return splitCommandsDetailed(text).segments;
}

/**
 * Splits a shell text where a shell would begin a new command. Quotes, substitutions, comments and
 * the bodies of heredocs are read past; nothing is expanded. `unclosed` tells that the text ends
 * inside a quote or a substitution, so that the segments may be wrong.
 */
export function splitCommandsDetailed(text: string): { segments: string[]; unclosed: boolean } {
  const segments: string[] = [];
  let heredocTags: string[] = [];
  let segment = "";
  let depth = 0;
  let openQuote = false;
  let at = 0;

  const take = (length: number) => {
    segment += text.slice(at, at + length);
    at += length;
  };
  const endSegment = () => {
    const command = segment.trim();
    if (command) segments.push(command);
    segment = "";
  };

  while (at < text.length) {
    PLAIN.lastIndex = at;
    if (PLAIN.test(text)) take(PLAIN.lastIndex - at);
    const char = text.charAt(at);
    const next = text.charAt(at + 1);

    if (char === "\\" && next) {
      if (next === "\n") {
        segment += " ";
        at += 2;
      } else {
        take(2);
      }
    } else if (char === "'" || char === '"' || char === "`") {
      const end = quoteEnd(text, at);
      openQuote = end < 0;
      take((openQuote ? text.length : end) - at);
    } else if (char === "$" && next === "(") {
      depth++;
      take(2);
    } else if (depth > 0) {
      if (char === ")") depth--;
      take(1);
    } else if (char === "#" && (at === 0 || " \t\n\r;&|(".includes(text.charAt(at - 1)))) {
      at = lineEnd(text, at);
    } else if (text.startsWith("<<<", at)) {
      take(3);
    } else if (char === "<" && next === "<") {
      const heredoc = readHeredoc(text, at);
      if (heredoc) {
        heredocTags.push(heredoc.tag);
        segment += " ";
        at = heredoc.end;
      } else {
        take(2);
      }
    } else if (char === "\n") {
      endSegment();
      at = heredocTags.reduce((from, tag) => heredocEnd(text, from, tag), at + 1);
      heredocTags = [];
    } else if (char === "&" && (next === ">" || "<>".includes(text.charAt(at - 1) || " "))) {
      take(1);
    } else if (char === ";" || char === "|" || char === "&") {
      endSegment();
      at += char !== ";" && next === char ? 2 : 1;
    } else {
      take(1);
    }
  }
  endSegment();
  return { segments, unclosed: openQuote || depth > 0 };
}

/** Text that means nothing to a shell here. Most is, and going by single characters is slow. */
const PLAIN = /[^\\'"`$()#<\n;|&]+/y;

/** Behind the quote that closes the one at `start`, or -1. */
function quoteEnd(text: string, start: number): number {
  const quote = text.charAt(start);
  if (quote === "'") return text.indexOf(quote, start + 1) + 1 || -1;
  for (let at = start + 1; at < text.length; at++) {
    if (text.charAt(at) === "\\") at++;
    else if (text.charAt(at) === quote) return at + 1;
  }
  return -1;
}

function lineEnd(text: string, start: number): number {
  const end = text.indexOf("\n", start);
  return end < 0 ? text.length : end;
}

const HEREDOC = /<<-?[ \t]*(?:'([^']+)'|"([^"]+)"|\\?([A-Za-z_][\w.-]*))/y;

function readHeredoc(text: string, start: number): { tag: string; end: number } | undefined {
  HEREDOC.lastIndex = start;
  const match = HEREDOC.exec(text);
  if (!match) return undefined;
  return { tag: match[1] ?? match[2] ?? match[3] ?? "", end: HEREDOC.lastIndex };
}

/** Where the text goes on after a heredoc's body and the line with its tag. */
function heredocEnd(text: string, start: number, tag: string): number {
  let at = start;
  while (at < text.length) {
    const end = lineEnd(text, at);
    const line = text.slice(at, end);
    at = end + 1;
    if (line.trim() === tag) break;
  }
  return Math.min(at, text.length);
}
