import type { AnswerChunkRow, DisplayRow, UserRow } from "@/timeline/rows/displayRow";
import { headOf } from "@/timeline/text/cutText";
import { answerText } from "./answerSummary";

const TEXT_CHARS = 120;
const REPLY_CHARS = 200;

/** A message of the user in the conversation map, or its first file, with what the agent said to it in the end. */
export type NavTurn = { key: string; text: string; reply?: string };

export function navTurns(rows: readonly DisplayRow[]): NavTurn[] {
  const turns: NavTurn[] = [];
  let answer: AnswerChunkRow[] = [];
  const closeTurn = () => {
    const turn = turns.at(-1);
    const reply = headOf(answerText(answer).trim(), REPLY_CHARS);
    if (turn && reply) turn.reply = reply;
    answer = [];
  };
  for (const row of rows) {
    switch (row.kind) {
      case "user":
        if (!startsTurn(row)) break;
        closeTurn();
        turns.push({
          key: row.key,
          text: firstLine(row.text) || (row.attachments?.[0]?.name ?? ""),
        });
        break;
      case "answerChunk":
        if (turns.length > 0) answer.push(row);
        break;
      case "actionGroup":
      case "runHead":
        // Only what follows the last step is the answer.
        answer = [];
        break;
    }
  }
  closeTurn();
  return turns;
}

/** How many turns `navTurns` finds. Cheap enough to be asked at every change of the rows. */
export function countTurns(rows: readonly DisplayRow[]): number {
  let turns = 0;
  for (const row of rows) if (startsTurn(row)) turns += 1;
  return turns;
}

/** A single turn needs no map. */
export const showNavMap = (turns: number): boolean => turns >= 2;

/** Not with a message that no person wrote. */
function startsTurn(row: DisplayRow): row is UserRow {
  return row.kind === "user" && !row.autoResume;
}

function firstLine(text: string): string {
  return headOf(text.trim().split("\n", 1)[0] ?? "", TEXT_CHARS);
}
