import type { SessionEvent } from "@/core/contract/session";

/**
 * The service may hold a user's message until the user's plan allows it to run. This follows each
 * held message of a session from event to event.
 */
export type PlanGateIndex = {
  /** Every held message, by client message id, with the sequence number of its event. */
  msgs: Map<string, number>;
  /** "open", "cleared", "canceled" or what else the service may say. */
  state: Map<string, string>;
  /** The latest open message: its row offers what can be done about the hold. */
  card?: string;
  /** The latest message that the last clearing let through: its row tells so. */
  done?: string;
  expired: Set<string>;
};

/** What the row of one held message shows. */
export type PlanGateInfo = { state: string; card: boolean; done: boolean; expired: boolean };

export type PlanGateRecord = {
  state?: string;
  clientMsgId?: string;
  client_msg_ids?: readonly string[];
  seq?: number;
  cancel_reason?: string;
};

export function createPlanGateIndex(): PlanGateIndex {
  return { msgs: new Map(), state: new Map(), expired: new Set() };
}

export function awaitingPlan(payload: Record<string, unknown>): boolean {
  return payload.role === "user" && payload.delivery_state === "awaiting_plan";
}

/**
 * Takes in one event and names the held messages, by sequence number, whose rows it changes; a
 * number may come twice.
 */
export function indexPlanGate(index: PlanGateIndex, event: SessionEvent): number[] {
  const { card, done } = index;
  const changed = takeIn(index, event);
  if (!changed) return [];
  index.card = latest(index, openMessages(index));
  if (index.card !== card || index.done !== done) {
    for (const id of [card, index.card, done, index.done]) {
      const seq = id === undefined ? undefined : index.msgs.get(id);
      if (seq !== undefined) changed.push(seq);
    }
  }
  return changed;
}

export function planGateView(index: PlanGateIndex, clientMsgId: string): PlanGateInfo | undefined {
  const state = index.state.get(clientMsgId);
  if (state === undefined) return undefined;
  return {
    state,
    card: state === "open" && index.card === clientMsgId,
    done: state === "cleared" && index.done === clientMsgId,
    expired: state === "canceled" && index.expired.has(clientMsgId),
  };
}

/** The messages whose own state changed; nothing when the event is no concern of the index. */
function takeIn(index: PlanGateIndex, event: SessionEvent): number[] | undefined {
  const payload = event.payload ?? {};
  if (event.type === "message") {
    return awaitingPlan(payload) ? holdMessage(index, event) : undefined;
  }
  if (event.type !== "status" || payload.status !== "plan_gate" || !payload.plan_gate) {
    return undefined;
  }
  const gate = payload.plan_gate as PlanGateRecord;
  if (!gate.state) return undefined;
  return gate.state === "open" ? openGate(index, gate) : closeGate(index, gate, gate.state);
}

function holdMessage(index: PlanGateIndex, event: SessionEvent): number[] | undefined {
  const id = (event.payload.clientMsgId as string | undefined) || event.clientMsgId;
  if (!id || index.msgs.has(id)) return undefined;
  index.msgs.set(id, event.seq);
  index.state.set(id, "open");
  return [];
}

function openGate(index: PlanGateIndex, gate: PlanGateRecord): number[] | undefined {
  const id = gate.clientMsgId;
  if (!id) return undefined;
  const seq = index.msgs.get(id) ?? gate.seq;
  if (seq === undefined) return undefined;
  index.msgs.set(id, seq);
  if (index.state.get(id) === "open") return [];
  index.state.set(id, "open");
  return [seq];
}

function closeGate(index: PlanGateIndex, gate: PlanGateRecord, state: string): number[] {
  const changed: string[] = [];
  for (const id of namedMessages(index, gate)) {
    if (!index.msgs.has(id) || index.state.get(id) === state) continue;
    index.state.set(id, state);
    if (state === "canceled" && gate.cancel_reason === "expired") index.expired.add(id);
    changed.push(id);
  }
  if (state === "cleared" && changed.length > 0) index.done = latest(index, changed);
  return changed.map((id) => index.msgs.get(id) ?? 0);
}

/** An event that names nobody is meant for every message still held. */
function namedMessages(index: PlanGateIndex, gate: PlanGateRecord): readonly string[] {
  if (gate.client_msg_ids?.length) return gate.client_msg_ids;
  return gate.clientMsgId ? [gate.clientMsgId] : openMessages(index);
}

function openMessages(index: PlanGateIndex): string[] {
  return [...index.msgs.keys()].filter((id) => index.state.get(id) === "open");
}

/** The one with the highest sequence number, of equal ones the first. */
function latest(index: PlanGateIndex, ids: readonly string[]): string | undefined {
  let found: string | undefined;
  let highest = Number.NEGATIVE_INFINITY;
  for (const id of ids) {
    const seq = index.msgs.get(id) ?? Number.NEGATIVE_INFINITY;
    if (seq > highest) {
      found = id;
      highest = seq;
    }
  }
  return found;
}
