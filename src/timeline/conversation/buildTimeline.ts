/*
 * Merges what the log holds with what only this client knows. Logged events are folded first, then
 * come streamed answers and thinking, and last the messages in the outbox. The order of the steps
 * matters, since positions are counted from the end of the list and nesting happens before local
 * messages are added.
 */
import { FORK_DIVIDER } from "../fold/forkDivider";
import { TimelineDeriver } from "../fold/timelineDeriver";
import { stripLeakedToolMarkup } from "../text/leakedToolMarkup";
import { isAutoResumeClientMsgId } from "../text/messageIds";
import type { ConvItem, LocalTurn } from "./convItem";
import { type ConvState, runsTurn } from "./convState";
import { nestSubagents } from "./nestSubagents";

/** The whole conversation as one list. It reads every event anew, so it isn't for each frame. */
export function buildTimeline(
  state: ConvState,
  { forkLastSeq }: { forkLastSeq?: number } = {},
): ConvItem[] {
  const deriver = new TimelineDeriver({ forkLastSeq, answers: state.answers });
  deriver.append(state.persisted);
  // A copy, because entries are replaced and added below and the deriver's own list should stay as
  // it is.
  const items: ConvItem[] = [...deriver.items];
  const { turnOpen, divided } = deriver.carry;
  const localTurn =
    state.localTurnStart === undefined ? undefined : turnSince(state.localTurnStart);

  // The log already shows the turn, so it merely takes over the local start time instead of
  // appearing twice.
  if (localTurn && turnOpen) {
    const block = deriver.blocks.at(-1);
    // The last block's items end the list: with 10 items, 4 of them in the block and `turnIdx` 1,
    // the turn is at 10 - 4 + 1 = 7. Anything pushed earlier would shift this. At -1 the lookup
    // finds nothing.
    const at = block && block.turnIdx >= 0 ? items.length - block.items.length + block.turnIdx : -1;
    const turn = items[at];
    if (turn?.kind === "turn") items[at] = { ...turn, at: localTurn.at };
  }
  if (forkLastSeq !== undefined && !divided) items.push(FORK_DIVIDER);
  items.push(...streamedAnswers(state), ...streamedThinking(state));

  const shown = nestSubagents(items);
  for (const entry of state.outbox) {
    const { clientMsgId, text, attachments } = entry;
    // Hidden from the list, yet the check for a running turn below still sees it.
    if (isAutoResumeClientMsgId(clientMsgId)) continue;
    const key = `o-${clientMsgId}`;
    shown.push({ kind: "user", key, clientMsgId, text, attachments, outbox: entry });
  }
  // Until the log opens the turn, a local one stands at the very end, provided that something in
  // the outbox runs a turn.
  if (localTurn && !turnOpen && state.outbox.some(runsTurn)) shown.push(localTurn);
  return shown;
}

const turnSince = (start: number): LocalTurn => ({
  kind: "turn",
  key: "tn-local",
  at: new Date(start).toISOString(),
  local: true,
});

function streamedAnswers({ streams }: ConvState): ConvItem[] {
  const answers = [...streams.values()].filter(({ role }) => role === "assistant");
  return answers.flatMap(({ key, text, parent }) => {
    const clean = stripLeakedToolMarkup(text, { streaming: true });
    // An answer that has no text left after the clean-up gets no item, so no empty bubble shows.
    if (!clean) return [];
    const item = { kind: "assistant", key: `e-${key}`, mid: key, text: clean } as const;
    return { ...item, streaming: true, ...(parent ? { parent } : {}) };
  });
}

/**
 * Optional fields are left out rather than set to undefined; `streaming` is there until the
 * thinking has ended.
 */
function streamedThinking({ thinks }: ConvState): ConvItem[] {
  return [...thinks.values()].map(({ key, text, ended, startedAt, ...rest }) => {
    const { durationMs, summaryOnly, parent } = rest;
    return {
      kind: "thinking",
      key: `e-th-${key}`,
      mid: key,
      text,
      startedAt,
      ...(ended ? {} : { streaming: true }),
      ...(durationMs === undefined ? {} : { durationMs }),
      ...(summaryOnly ? { summaryOnly } : {}),
      ...(parent ? { parent } : {}),
    };
  });
}
