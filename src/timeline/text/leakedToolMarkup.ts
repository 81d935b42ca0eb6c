import { closesFence, opensFence, readFenceLine } from "./codeFence";

/**
 * A model sometimes writes its vendor's markup for tool calls into its answer instead of calling a
 * tool. Readers never see it. A block element wraps the calls; each tag may have a namespace.
 *
 * The names stand here in pieces on purpose: tools that read this file may take whole tags for calls.
 */
export const TOOL_MARKUP = {
  namespace: `${["ant", "ml"].join("")}:`,
  block: ["function", "calls"].join("_"),
  call: "invoke",
} as const;

type ElementName = "block" | "call";

const PREFIX = `(?:${TOOL_MARKUP.namespace})?`;
const ANY_NAME = `(?:${TOOL_MARKUP.block}|${TOOL_MARKUP.call})`;

/** The quick test: most texts hold no such tag and are done with it. */
const TAG_LINE = new RegExp(`(?:^|\\n) {0,3}</?${PREFIX}${ANY_NAME}[\\s>]`);
const OPENING: Readonly<Record<ElementName, RegExp>> = {
  block: new RegExp(`^ {0,3}<${PREFIX}${TOOL_MARKUP.block}[\\s>]`),
  call: new RegExp(`^ {0,3}<${PREFIX}${TOOL_MARKUP.call}[\\s>]`),
};
const CLOSING: Readonly<Record<ElementName, RegExp>> = {
  block: new RegExp(`</${PREFIX}${TOOL_MARKUP.block}>`),
  call: new RegExp(`</${PREFIX}${TOOL_MARKUP.call}>`),
};
const BARE_BLOCK_OPENING = new RegExp(`^ {0,3}<${PREFIX}${TOOL_MARKUP.block}>`);
const BLOCK_CLOSING_LINE = new RegExp(`^ {0,3}</${PREFIX}${TOOL_MARKUP.block}>\\s*$`);

/** What a tag that is still arriving begins with. */
const TAG_STARTS = ["", TOOL_MARKUP.namespace].flatMap((prefix) => [
  `<${prefix}${TOOL_MARKUP.block}`,
  `<${prefix}${TOOL_MARKUP.call}`,
  `</${prefix}${TOOL_MARKUP.block}`,
]);

/**
 * The text without leaked markup; the very same text when there is none. With `streaming`, markup
 * that hasn't fully arrived is left out as well.
 */
export function stripLeakedToolMarkup(
  text: string,
  { streaming = false }: { streaming?: boolean } = {},
): string {
  if (!text.includes("<")) return text;
  if (!TAG_LINE.test(text)) {
    const lastLine = text.slice(text.lastIndexOf("\n") + 1);
    if (!streaming || !isArrivingTag(lastLine)) return text;
  }
  return withoutMarkup(text, streaming);
}

function withoutMarkup(text: string, streaming: boolean): string {
  const lines = text.split("\n");
  const kept = new KeptLines();
  let openFence: string | undefined;
  /** A line whose opening block tag has no end: block tags later in that line have none either. */
  let endlessBlockLine = -1;

  for (let i = 0; i < lines.length; ) {
    const line = lines[i] ?? "";
    const fence = readFenceLine(line);
    if (openFence) {
      if (fence && closesFence(fence, openFence)) openFence = undefined;
    } else if (fence && opensFence(fence)) {
      openFence = fence.run;
    } else if (BLOCK_CLOSING_LINE.test(line)) {
      kept.leaveGap();
      i++;
      continue;
    } else {
      const element = openingElement(line);
      if (element) {
        const endless = element === "block" && i === endlessBlockLine;
        const end = endless ? undefined : findEnd(lines, i, element);
        if (end) {
          kept.leaveGap();
          lines[end.line] = end.rest;
          i = isBlank(end.rest) ? end.line + 1 : end.line;
          continue;
        }
        if (element === "block" && BARE_BLOCK_OPENING.test(line)) {
          kept.leaveGap();
          endlessBlockLine = i;
          const rest = line.replace(BARE_BLOCK_OPENING, "");
          lines[i] = rest;
          if (isBlank(rest)) i++;
          continue;
        }
      }
      const arriving = element || (i === lines.length - 1 && isArrivingTag(line));
      if (streaming && arriving) {
        kept.leaveGap();
        break;
      }
    }
    kept.add(line);
    i++;
  }
  return kept.hasGap ? kept.text() : text;
}

/** Whatever was taken out, with the blank lines around it, leaves one paragraph break. */
class KeptLines {
  hasGap = false;
  private readonly lines: string[] = [];
  private atGap = false;

  add(line: string): void {
    if (this.atGap) {
      if (isBlank(line)) return;
      if (this.lines.length > 0) this.lines.push("");
      this.atGap = false;
    }
    this.lines.push(line);
  }

  leaveGap(): void {
    while (this.lines.length > 0 && isBlank(this.lines.at(-1) ?? "")) this.lines.pop();
    this.atGap = true;
    this.hasGap = true;
  }

  text(): string {
    return this.lines.join("\n");
  }
}

/** The line that closes the element opened in line `start`, and what that line says after the tag. */
function findEnd(
  lines: readonly string[],
  start: number,
  element: ElementName,
): { line: number; rest: string } | undefined {
  let openFence: string | undefined;
  for (let i = start; i < lines.length; i++) {
    const line = lines[i] ?? "";
    const fence = readFenceLine(line);
    if (openFence) {
      if (fence && closesFence(fence, openFence)) openFence = undefined;
      continue;
    }
    if (fence && opensFence(fence)) {
      openFence = fence.run;
      continue;
    }
    const closing = CLOSING[element].exec(line);
    if (closing) return { line: i, rest: line.slice(closing.index + closing[0].length) };
    if (i === start) continue;
    // Only calls may stand inside a block; any other opening tag means that this one was left open.
    const inner = openingElement(line);
    if (inner && (element === "call" || inner === "block")) return undefined;
  }
  return undefined;
}

function openingElement(line: string): ElementName | undefined {
  if (OPENING.block.test(line)) return "block";
  return OPENING.call.test(line) ? "call" : undefined;
}

function isArrivingTag(line: string): boolean {
  if (!/^ {0,3}</.test(line)) return false;
  const tag = line.trimStart();
  return TAG_STARTS.some(
    (start) => start.startsWith(tag) || (tag.startsWith(start) && !tag.includes(">")),
  );
}

function isBlank(line: string): boolean {
  return !/\S/.test(line);
}
