const CODE_SPAN = /(?<!`)(`+)(?!`)[^`]+\1(?!`)/g;

const BLOCK_TAG =
  /<(\/?)(?:details|div|section|article|aside|figure|table|blockquote|center|dl|ol|ul|fieldset|form|nav|header|footer|main)(?=[\s/>])[^>]*>/gi;

/** What stands open at some place in Markdown: HTML blocks, by their number, and a comment. */
export type HtmlNesting = { readonly depth: number; readonly inComment: boolean };

export const NO_HTML: HtmlNesting = { depth: 0, inComment: false };

export function isInHtml({ depth, inComment }: HtmlNesting): boolean {
  return depth > 0 || inComment;
}

/** The nesting behind a line, from the one in front of it. For lines outside fenced code only. */
export function readHtml(before: HtmlNesting, line: string): HtmlNesting {
  if (!before.inComment && !line.includes("<")) return before;
  let { depth, inComment } = before;
  let rest = line.replace(CODE_SPAN, "");
  for (;;) {
    const mark = inComment ? "-->" : "<!--";
    const at = rest.indexOf(mark);
    if (!inComment) depth = depthBehind(depth, at < 0 ? rest : rest.slice(0, at));
    if (at < 0) return { depth, inComment };
    inComment = !inComment;
    rest = rest.slice(at + mark.length);
  }
}

function depthBehind(before: number, text: string): number {
  // Without a ">" to come, each unfinished tag would be searched to the end of the text.
  const whole = text.slice(0, text.lastIndexOf(">") + 1);
  let depth = before;
  for (const [tag, slash] of whole.matchAll(BLOCK_TAG)) {
    if (tag.endsWith("/>")) continue;
    depth = slash ? Math.max(0, depth - 1) : depth + 1;
  }
  return depth;
}
