import type { TimelineItem } from "../rows/timelineItem";

/** Between the pieces of what the agent wrote, and below them: as between paragraphs. */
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
  narr: boolean,
): number {
  if (!before) return 0;
  if (isFoldedHead) return AFTER_FOLDED_HEAD;
  const endsTurn = item.kind === "result" || item.kind === "error";
  if (endsTurn && isAnswer(before)) return CHUNK_SPACE;
  if (item.kind === "media" && isAnswer(before)) return BEFORE_MEDIA;
  if (!isAnswer(item)) return 0;
  // Narration has as much by its own margins.
  if (isAnswer(before)) return narr ? 0 : CHUNK_SPACE;
  return isStep(before) ? AFTER_STEPS : 0;
}

/** How far a press on a step may miss it downwards: into the space above an answer and its first line. */
export const roomBelow = (item: TimelineItem, after: TimelineItem | undefined): number =>
  after && isStep(item) && isAnswer(after) ? CHUNK_SPACE : 0;

function isAnswer({ kind }: TimelineItem): boolean {
  return kind === "answerChunk" || kind === "streamAnswer";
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
