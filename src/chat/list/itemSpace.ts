import type { TimelineItem } from "../rows/timelineItem";

/** Within one answer and below it, as between its paragraphs. */
const CHUNK_SPACE = 12;
const AFTER_STEPS = 8;
/** With the row's own margin, as much as between paragraphs. */
const BEFORE_MEDIA = 8;
const AFTER_FOLDED_HEAD = 4;

/**
 * The extra space above an item, which depends on the item before it. All other spacing comes from
 * the rows' own margins.
 */
export function itemSpace(
  item: TimelineItem,
  before: TimelineItem | undefined,
  isFoldedHead: boolean,
): number {
  if (!before) return 0;
  if (isFoldedHead) return AFTER_FOLDED_HEAD;
  const endsTurn = item.kind === "result" || item.kind === "error";
  if (endsTurn && answerOf(before) !== undefined) return CHUNK_SPACE;
  if (item.kind === "media" && answerOf(before) !== undefined) return BEFORE_MEDIA;
  const messageId = answerOf(item);
  if (messageId === undefined) return 0;
  if (answerOf(before) === messageId) return CHUNK_SPACE;
  return isStep(before) ? AFTER_STEPS : 0;
}

/** How far a press on a step may miss it downwards: into the space above an answer and its first line. */
export const roomBelow = (item: TimelineItem, after: TimelineItem | undefined): number =>
  after && isStep(item) && answerOf(after) !== undefined ? CHUNK_SPACE : 0;

function answerOf(item: TimelineItem): string | undefined {
  return item.kind === "answerChunk" || item.kind === "streamAnswer" ? item.messageId : undefined;
}

function isStep({ kind }: TimelineItem): boolean {
  return (
    kind === "actionGroup" ||
    kind === "subagent" ||
    kind === "thinking" ||
    kind === "streamThinking" ||
    kind === "plan" ||
    kind === "approval"
  );
}
