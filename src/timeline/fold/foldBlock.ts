import { textOf } from "@/core/contract/outsideData";
import type { SessionEvent } from "@/core/contract/session";
import { planGateView } from "../notices/planGateIndex";
import { timerTriggerMsg } from "../notices/timerEvent";
import type { ToolPayload } from "../payloads";
import { cleanCommandText } from "../text/commandMarkup";
import { stripLeakedToolMarkup } from "../text/leakedToolMarkup";
import { hiddenAutoResume } from "../text/messageIds";
import { isSpawnNote, parseSpawnNote } from "../text/spawnNote";
import { approvalItem } from "./approvalItem";
import { sentFiles, showMedia } from "./attachments";
import type { BlockCarry } from "./blockCarry";
import { errorItem } from "./errorItem";
import type { MessagePayload, PlanPayload, StatusPayload, ThinkingPayload } from "./eventPayloads";
import type { FoldContext, SupersededMarker } from "./foldContext";
import type {
  AssistantItem,
  FoldItem,
  PlanItem,
  ThinkingItem,
  ToolItem,
  UserItem,
} from "./foldItem";
import { FORK_DIVIDER } from "./forkDivider";
import { statusItem } from "./statusItem";
import { isReplaced } from "./supersededRanges";
import { eventAt, type TimelineBlock } from "./timelineBlock";
import type { ToolCall } from "./toolCalls";
import { TurnFold } from "./turnFold";

export type FoldedBlock = { items: FoldItem[]; carry: BlockCarry; turnIdx: number };

/**
 * Folds the events of one block. A pure function: it only reads the context and the carry, and
 * gives equal items for equal input. Items that later events change stand at the event that the
 * index names, with what the index knows by now.
 *
 * An event that throws gives no item. So that it leaves nothing half done, each item is made whole
 * before the turn hears of it.
 */
export function foldBlock(
  events: readonly SessionEvent[],
  carry: BlockCarry,
  context: FoldContext,
): FoldedBlock {
  return foldInto(new TurnFold(carry), events, context);
}

/**
 * Folds a block that only grew, or in which only tool calls got news: what is folded already stays,
 * so a long turn costs no more than a short one. Returns nothing when that can't do, since one of
 * the `marked` events is something else.
 */
export function continueBlock(
  block: TimelineBlock,
  added: readonly SessionEvent[],
  marked: Iterable<number>,
  context: FoldContext,
): FoldedBlock | undefined {
  const items = block.items.slice();
  for (const seq of marked) {
    const event = eventAt(block.events, seq);
    const call = event?.type === "tool" && context.index.tools.get(toolCallId(event));
    const at = items.findLastIndex((item) => item.kind === "tool" && item.seq === seq);
    if (!call || call.hidden || at < 0) return undefined;
    try {
      items[at] = toolItem(event, call, context);
    } catch {
      // Folding the whole block meets the same throw, and reports it.
      return undefined;
    }
  }
  if (added.length === 0) return { items, carry: block.carryOut, turnIdx: block.turnIdx };
  return foldInto(new TurnFold(block.carryOut, items, block.turnIdx), added, context);
}

function foldInto(
  turn: TurnFold,
  events: readonly SessionEvent[],
  context: FoldContext,
): FoldedBlock {
  for (const event of events) {
    if (isReplaced(event)) {
      turn.end(event, event.payload as StatusPayload);
      continue;
    }
    const { seq } = event;
    if (context.forkLastSeq !== undefined && seq > context.forkLastSeq && !turn.divided) {
      // A copy: what is made of an item depends on its block.
      turn.items.push({ ...FORK_DIVIDER });
      turn.divided = true;
    }
    const marker = context.foldAt.size > 0 && context.foldAt.get(seq);
    if (marker) turn.items.push(supersededItem(marker));
    try {
      if (event.payload || event.type === "error") foldEvent(event, turn, context);
    } catch (error) {
      context.onThrown(`folding event ${seq}`, error);
    }
  }
  return { items: turn.items, carry: turn.carry(), turnIdx: turn.turnIdx };
}

function foldEvent(event: SessionEvent, turn: TurnFold, context: FoldContext): void {
  switch (event.type) {
    case "message":
      foldMessage(event, turn, context);
      break;
    case "tool":
      foldTool(event, turn, context);
      break;
    case "thinking":
      turn.add(thinkingItem(event));
      break;
    case "plan":
      turn.add(planItem(event, context));
      break;
    case "approval":
      turn.add(approvalItem(event, context));
      break;
    case "status":
      foldStatus(event, turn, context);
      break;
    case "error":
      turn.add(errorItem(event, context.index));
  }
}

function supersededItem({ key, fromSeq, newSeq, count }: SupersededMarker): FoldItem {
  return { kind: "superseded", key, fromSeq, newSeq, count };
}

function foldMessage(event: SessionEvent, turn: TurnFold, context: FoldContext): void {
  const payload = event.payload as MessagePayload;
  if (payload.role === "assistant") {
    const item = assistantItem(event.seq, payload);
    turn.add(item);
    // The turn's result joins these texts, and would be the one to throw over what is none.
    const text = textOf(item?.text);
    if (text && !payload.parent_tool_use_id) turn.addText(text);
  } else if (payload.role !== "user") {
    turn.add({ kind: "notice", key: `s${event.seq}`, tone: "info", text: payload.text ?? "" });
  } else if (!hiddenAutoResume(event.payload)) {
    const item = userItem(event, payload, context);
    turn.add(item);
    if (item) turn.add(planGateItem(event, payload, context));
  }
}

function userItem(
  event: SessionEvent,
  payload: MessagePayload,
  { foldAt }: FoldContext,
): UserItem | undefined {
  const { seq } = event;
  const { attachments, clientMsgId } = payload;
  const text = payload.text ? cleanCommandText(payload.text) : "";
  if (!text && payload.text && !attachments?.length) return undefined;
  const item: UserItem = { kind: "user", key: `s${seq}`, seq, at: event.created_at, text };
  if (clientMsgId) item.clientMsgId = clientMsgId;
  if (attachments?.length) item.attachments = attachments;
  // Only fetched events say themselves that they are an edit; for live ones the marker does.
  if (event.edited_from_seq || foldAt.has(seq)) item.edited = true;
  if (payload.trigger === "timer") {
    const msg = timerTriggerMsg(payload.timer?.name);
    item.autoResume = true;
    item.noteMsg = msg;
    item.noteLabel = msg.zh;
    item.noteIcon = "sched";
  }
  if (isSpawnNote(clientMsgId)) {
    item.autoResume = true;
    item.spawnNote = parseSpawnNote(text, clientMsgId);
  }
  return item;
}

function planGateItem(
  event: SessionEvent,
  payload: MessagePayload,
  { index }: FoldContext,
): FoldItem | undefined {
  const { seq } = event;
  const id = payload.clientMsgId || event.clientMsgId;
  if (!id || index.planGate.msgs.get(id) !== seq) return undefined;
  const view = planGateView(index.planGate, id);
  if (!view) return undefined;
  return {
    kind: "plangate",
    key: `pg-${seq}`,
    seq,
    clientMsgId: id,
    at: event.created_at,
    ...view,
  };
}

function assistantItem(seq: number, payload: MessagePayload): AssistantItem | undefined {
  const text = payload.text ? stripLeakedToolMarkup(payload.text) : "";
  const media = showMedia(payload.attachments);
  const files = sentFiles(payload.attachments);
  if (!text && payload.text && !media && !files) return undefined;
  const item: AssistantItem = { kind: "assistant", key: `s${seq}`, seq, text };
  if (payload.message_id) item.mid = payload.message_id;
  if (payload.parent_tool_use_id) item.parent = payload.parent_tool_use_id;
  if (media) item.media = media;
  if (files) item.files = files;
  return item;
}

function foldTool(event: SessionEvent, turn: TurnFold, context: FoldContext): void {
  const call = context.index.tools.get(toolCallId(event));
  if (!call || call.hidden) return;
  const { path } = event.payload as ToolPayload;
  if (path) turn.addFile(path);
  if (call.seqs[0] === event.seq) turn.items.push(toolItem(event, call, context));
}

/** Other events may point at one whose payload was unreadable, and so is absent. */
function toolCallId({ payload }: SessionEvent): string {
  return (payload as ToolPayload | undefined)?.tool_call_id ?? "";
}

/** Made from the call's first event, with what is known of the call by now. */
function toolItem(
  { seq, created_at: at, payload }: SessionEvent,
  { tool, endAt }: ToolCall,
  { index }: FoldContext,
): ToolItem {
  const first = payload as ToolPayload;
  return {
    kind: "tool",
    key: `t-${first.tool_call_id}`,
    tool: tool ?? first,
    seq,
    at,
    endAt,
    step: first.step_id ? index.steps.get(first.step_id) : undefined,
  };
}

function thinkingItem(event: SessionEvent): ThinkingItem {
  const payload = event.payload as ThinkingPayload;
  const item: ThinkingItem = {
    kind: "thinking",
    key: `s${event.seq}`,
    at: event.created_at,
    text: payload.text ?? "",
  };
  if (payload.message_id) item.mid = payload.message_id;
  if (payload.summary_only) item.summaryOnly = true;
  if (typeof payload.duration_ms === "number") item.durationMs = payload.duration_ms;
  if (payload.parent_tool_use_id) item.parent = payload.parent_tool_use_id;
  return item;
}

function planItem(event: SessionEvent, { index }: FoldContext): PlanItem | undefined {
  const payload = event.payload as PlanPayload;
  const id = payload.plan_id;
  if (!id || index.planAnchor.get(id) !== event.seq) return undefined;
  const latest = index.planLatest.get(id);
  const item: PlanItem = {
    kind: "plan",
    key: `p-${id}`,
    seq: event.seq,
    planId: id,
    items: latest?.items ?? [],
    at: event.created_at,
  };
  if (latest?.explanation) item.explanation = latest.explanation;
  if (payload.parent_tool_use_id) item.parent = payload.parent_tool_use_id;
  return item;
}

function foldStatus(event: SessionEvent, turn: TurnFold, context: FoldContext): void {
  const payload = event.payload as StatusPayload;
  if (payload.status === "messages_superseded") {
    turn.add(replacementToCome(event.seq, payload, context));
  }
  if (payload.status === "turn_started") turn.start(event);
  try {
    if (payload.status === "turn_completed") turn.addResult(event, payload);
    turn.add(statusItem(event, payload, context.index));
    turn.addEndNotice(event, payload);
  } finally {
    // The turn ends even without its last item: the blocks behind it were cut by this end.
    turn.end(event, payload);
  }
}

/** Until the replacing message is there, the note about the edit stands where the edit was told. */
function replacementToCome(
  seq: number,
  { superseded }: StatusPayload,
  { presentSeqs }: FoldContext,
): FoldItem | undefined {
  if (!superseded) return undefined;
  const { from_seq: fromSeq = 0, new_seq: newSeq = 0, count = 0 } = superseded;
  if (presentSeqs.has(newSeq)) return undefined;
  return { kind: "superseded", key: `sup${seq}`, fromSeq, newSeq, count };
}
