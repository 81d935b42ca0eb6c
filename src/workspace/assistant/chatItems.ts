import type { StreamingEntry } from "@/core/stores/streamingStore";
import type { AnswerChunkRow, DisplayRow, ErrorRow } from "@/timeline/rows/displayRow";
import { stripLeakedToolMarkup } from "@/timeline/text/leakedToolMarkup";
import type { AssistantAction } from "./action";
import { splitAnswer } from "./answerText";
import type { AssistantChatState } from "./assistantChat";
import { unavailableKey } from "./assistantTexts";

/** One question or answer as the sheet shows it. */
export type AssistantItem = {
  id: string;
  role: "user" | "assistant";
  text: string;
  actions: readonly AssistantAction[];
  /** It still streams. */
  live?: true;
  /** Of a question that the log may not hold yet. */
  clientMsgId?: string;
};

export const questionsIn = (items: readonly AssistantItem[]): number =>
  items.filter(({ role }) => role === "user").length;

/** An item that the log doesn't hold, and how many of its questions were asked before. */
export type PlacedItem = { after: number; item: AssistantItem };

/** Questions on their way that the log doesn't hold yet, and what is said in place of refused answers. */
export const pendingItems = (
  pending: AssistantChatState["pending"],
  rows: readonly DisplayRow[],
  questions: number,
  t: (text: string) => string,
): readonly PlacedItem[] =>
  pending.flatMap((entry): PlacedItem | readonly never[] => {
    const { clientMsgId, after = questions } = entry;
    if ("question" in entry) {
      const echoed = rows.some((row) => row.kind === "user" && row.clientMsgId === clientMsgId);
      if (echoed) return [];
      const { question: text } = entry;
      return { after, item: { id: `q:${clientMsgId}`, role: "user", text, actions: [] } };
    }
    const { reason, static_guidance = [] } = entry.unavailable;
    const text = [t(unavailableKey(reason)), ...static_guidance].join("\n\n");
    return { after, item: { id: `g:${clientMsgId}`, role: "assistant", text, actions: [] } };
  });

/** Puts each placed item before the question that was asked next. */
export function withPlaced(
  stored: readonly AssistantItem[],
  placed: readonly PlacedItem[],
): readonly AssistantItem[] {
  if (placed.length === 0) return stored;
  let questions = -1;
  return stored.flatMap((item) => {
    if (item.role !== "user") return item;
    questions += 1;
    return [...placed.flatMap((one) => (one.after === questions ? one.item : [])), item];
  });
}

/** An answer that streams, with all that has come of it. */
export type LiveAnswer = { messageId: string; text: string };

const NONE: readonly never[] = [];

/** Rows never change, so what was once made of them holds, and nothing is split twice. */
const made = new WeakMap<DisplayRow, { chunks: readonly DisplayRow[]; item: AssistantItem }>();
const lists = new WeakMap<readonly DisplayRow[], readonly AssistantItem[]>();

/** The questions and finished answers in a session's rows. The same rows give the same list. */
export function storedItems(rows: readonly DisplayRow[]): readonly AssistantItem[] {
  const items = lists.get(rows) ?? listItems(rows);
  lists.set(rows, items);
  return items;
}

function listItems(rows: readonly DisplayRow[]): readonly AssistantItem[] {
  const entries = new Map<string, DisplayRow[]>();
  for (const row of rows) {
    if (row.kind === "user" && row.text !== "") entries.set(`user ${row.key}`, [row]);
    if (row.kind !== "answerChunk" || row.messageId === "") continue;
    const id = `answer ${row.messageId}`;
    const chunks = entries.get(id);
    if (chunks) chunks.push(row);
    else entries.set(id, [row]);
  }
  return [...entries.values()].flatMap((chunks) => itemOf(chunks) ?? []);
}

function itemOf(chunks: readonly DisplayRow[]): AssistantItem | undefined {
  const [first] = chunks;
  if (!first) return undefined;
  const before = made.get(first);
  if (
    before?.chunks.length === chunks.length &&
    before.chunks.every((row, at) => row === chunks[at])
  ) {
    return before.item;
  }
  const item: AssistantItem =
    first.kind === "user"
      ? { id: first.key, role: "user", text: first.text, actions: NONE }
      : answer(
          (first as AnswerChunkRow).messageId,
          chunks.map((row) => (row as AnswerChunkRow).markdown).join(""),
        );
  made.set(first, { chunks, item });
  return item;
}

const answer = (id: string, markdown: string): AssistantItem => ({
  id,
  role: "assistant",
  ...splitAnswer(markdown),
});

/** The answers that stream now and have no row yet. */
export function liveItems(
  live: readonly LiveAnswer[],
  stored: readonly AssistantItem[],
): readonly AssistantItem[] {
  return live
    .filter(
      ({ messageId, text }) =>
        text !== "" && !stored.some(({ id, role }) => role === "assistant" && id === messageId),
    )
    .map(({ messageId, text }) => ({
      // The rows leave such markup out, so it mustn't flash up before.
      ...answer(messageId, stripLeakedToolMarkup(text, { streaming: true })),
      live: true,
    }));
}

/** All of a session's chat: what the log holds, then what streams. */
export function toItems(
  rows: readonly DisplayRow[],
  live: readonly LiveAnswer[] = NONE,
): readonly AssistantItem[] {
  const stored = storedItems(rows);
  return [...stored, ...liveItems(live, stored)];
}

export function liveAnswers(entry: StreamingEntry | undefined): readonly LiveAnswer[] {
  if (!entry) return NONE;
  return entry.order.map((messageId) => ({
    messageId,
    text: entry.answers[messageId]?.text ?? "",
  }));
}

/** What has come of a question: still "open", "answered", or its turn ended without an answer. */
export type QuestionFate = "open" | "answered" | { error?: ErrorRow };

export function questionFate(
  clientMsgId: string,
  rows: readonly DisplayRow[],
  live: readonly LiveAnswer[],
): QuestionFate {
  const asked = rows.findLastIndex((row) => row.kind === "user" && row.clientMsgId === clientMsgId);
  // Until it stands in the log, all answers belong to earlier questions.
  if (asked < 0) return "open";
  let ended = false;
  let error: ErrorRow | undefined;
  for (const row of rows.slice(asked + 1)) {
    if (row.kind === "answerChunk") return "answered";
    if (row.kind === "turnGap" && row.end) ended = true;
    // A later one only says that the turn has failed.
    if (row.kind === "error") error ??= row;
  }
  if (live.some(({ text }) => text !== "")) return "answered";
  return ended ? { error } : "open";
}
