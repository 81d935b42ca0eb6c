import { type AssistantAction, readAction } from "./action";

const FENCE = "```";
const BLOCK = `${FENCE}wb-action`;

export type SplitAnswer = { text: string; actions: readonly AssistantAction[] };

/**
 * Takes the blocks with actions out of an answer. A block that hasn't ended yet is left out of the
 * text already, and one that can't be read gives no action.
 */
export function splitAnswer(markdown: string): SplitAnswer {
  const actions: AssistantAction[] = [];
  let text = "";
  let at = 0;
  while (at < markdown.length) {
    const start = markdown.indexOf(BLOCK, at);
    const lineEnd = start < 0 ? -1 : markdown.indexOf("\n", start);
    // The last line may still grow into something else.
    if (lineEnd < 0) break;
    text += markdown.slice(at, start);
    const end = markdown.indexOf(FENCE, lineEnd + 1);
    if (end < 0) {
      at = markdown.length;
    } else {
      actions.push(...readBlock(markdown.slice(lineEnd + 1, end)));
      at = end + FENCE.length;
    }
  }
  return { text: plainText(text + markdown.slice(at)), actions };
}

function readBlock(body: string): AssistantAction[] {
  try {
    const parsed: unknown = JSON.parse(body);
    return (Array.isArray(parsed) ? parsed : [parsed]).flatMap((each) => readAction(each) ?? []);
  } catch {
    return [];
  }
}

/** Answers are shown as plain text, so marks of emphasis and code would only be in the way. */
export function plainText(text: string): string {
  return text
    .replace(/\*\*(.+?)\*\*/g, "$1")
    .replace(/__(.+?)__/g, "$1")
    .replace(/`([^`\r\n\u2028\u2029]+)`/g, "$1")
    .replace(/\n{3,}/g, "\n\n")
    .trim();
}
