import type { AnswerChunkRow, DisplayRow } from "@/timeline/rows/displayRow";
import type { AnswerSummary } from "../rows/rowProps";

/** The chunks of a message join to its text; between two messages goes a paragraph break. */
export function answerText(chunks: readonly AnswerChunkRow[]): string {
  return chunks
    .map(({ markdown, messageId }, at) => {
      const before = chunks[at - 1];
      return before && before.messageId !== messageId ? `\n\n${markdown}` : markdown;
    })
    .join("");
}

/** The answer that stands above the row with the key, and the event of its newest part. */
export function summaryBefore(rows: readonly DisplayRow[], key: string): AnswerSummary {
  const chunks: AnswerChunkRow[] = [];
  for (let at = rows.findLastIndex((row) => row.key === key) - 1; at >= 0; at--) {
    const row = rows[at] as DisplayRow;
    if (row.kind === "runHead" || row.kind === "user" || row.kind === "turnGap") break;
    if (row.kind === "answerChunk") chunks.push(row);
  }
  const seq = chunks.find((chunk) => chunk.seq !== undefined)?.seq;
  return { text: answerText(chunks.reverse()), ...(seq !== undefined && { seq }) };
}

/** A stable getter for each row, which reads the rows as they are when it is called. */
export class SummaryGetters {
  private readonly getters = new Map<string, () => AnswerSummary>();

  constructor(private readonly rows: () => readonly DisplayRow[]) {}

  of(key: string): () => AnswerSummary {
    const known = this.getters.get(key);
    if (known) return known;
    const getter = () => summaryBefore(this.rows(), key);
    this.getters.set(key, getter);
    return getter;
  }
}
