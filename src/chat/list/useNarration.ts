import { useState } from "react";
import type { TimelineItem } from "../rows/timelineItem";

type Inputs = {
  data: readonly TimelineItem[];
  /** The keys of what is part of a run's work. */
  process: ReadonlySet<string>;
  /** The list stays at its newest end. */
  following: boolean;
};

const NONE: ReadonlySet<string> = new Set();

/**
 * Which texts show as narration, in smaller letters. An answer becomes that at the agent's next step, but
 * not while somebody reads further up: it would shrink under their eyes.
 */
export function useNarration({ data, process, following }: Inputs): (key: string) => boolean {
  const [answers, setAnswers] = useState(NONE);
  if (following) {
    if (answers.size > 0) setAnswers(NONE);
  } else {
    const fresh = newestAnswers(data).filter((key) => !process.has(key) && !answers.has(key));
    if (fresh.length > 0) setAnswers(new Set([...answers, ...fresh]));
  }
  return (key) => process.has(key) && !answers.has(key);
}

/** Only the newest turn's can still become narration. */
function newestAnswers(data: readonly TimelineItem[]): string[] {
  const keys: string[] = [];
  for (const { kind, key } of data) {
    if (kind === "user") break;
    if (kind === "answerChunk" || kind === "streamAnswer") keys.push(key);
  }
  return keys;
}
