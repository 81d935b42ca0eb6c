import type { Session } from "@/core/contract/session";
import { ordered } from "@/core/ordered";
import { bySessionOrder } from "@/timeline/labels/sessionOrder";
import { type RowState, taskStatusOf } from "@/timeline/labels/taskStatus";

type ById = Readonly<Record<string, Session>>;

/**
 * The mark of any session, also of one that its parent's row represents. It speaks for the visible ones that
 * the session spawned, too; only its own failure counts.
 */
export function stateOf(sessionId: string, byId: ById): RowState {
  const session = byId[sessionId];
  if (!session) return undefined;
  const all = [session, ...spawnedBy(session, byId)].filter(isVisible);
  if (all.some(waits)) return "needs";
  if (all.some((each) => taskStatusOf(each) === "run" || (each.background_subagents ?? 0) > 0)) {
    return "running";
  }
  return session.last_turn_outcome === "failed" ? "failed" : undefined;
}

const waits = (session: Session) => taskStatusOf(session) === "wait";

/** Who waits behind a row that says "needs": its own session, or else the first one that this spawned. */
export function whoWaits({ session }: SessionItem, byId: ById): Session {
  return [session, ...spawnedBy(session, byId)].find(waits) ?? session;
}

/** The mark of a folded group. */
export function rollup(states: readonly RowState[]): RowState {
  return (["needs", "running"] as const).find((state) => states.includes(state));
}

/** One listed session. */
export type SessionItem = { readonly session: Session; readonly state: RowState };

/** The assistant's own sessions are never listed. */
export function isVisible({ state, surface }: Session): boolean {
  return state !== "archived" && state !== "deleted" && surface !== "assistant";
}

/** A spawned session is listed only while its parent isn't; otherwise the parent's row represents it. */
export function isTopLevel(session: Session, byId: ById): boolean {
  const parent = parentOf(session);
  const record = parent === undefined ? undefined : byId[parent];
  return !record || !isVisible(record);
}

/** All descendants of each session that spawned some: a child, what it spawned, then the next child. */
export function childrenIndex(sessions: readonly Session[]): ReadonlyMap<string, Session[]> {
  const children = new Map<string, Session[]>();
  for (const session of sessions) {
    const parent = parentOf(session);
    if (parent === undefined) continue;
    const siblings = children.get(parent);
    if (siblings) siblings.push(session);
    else children.set(parent, [session]);
  }
  return new Map([...children.keys()].map((id) => [id, descendants(id, children)]));
}

/** Made once for all who ask: the lists, and each card of a sub-session, whenever any session changes. */
const indexes = new WeakMap<ById, ReadonlyMap<string, readonly Session[]>>();

function spawnedBy({ session_id }: Session, byId: ById): readonly Session[] {
  let index = indexes.get(byId);
  if (!index) {
    index = childrenIndex(Object.values(byId).filter(isVisible));
    indexes.set(byId, index);
  }
  return index.get(session_id) ?? [];
}

function descendants(id: string, children: ReadonlyMap<string, Session[]>): Session[] {
  const found: Session[] = [];
  // Sessions may name each other as parent.
  const seen = new Set([id]);
  const waiting = [...(children.get(id) ?? [])].reverse();
  for (let next = waiting.pop(); next; next = waiting.pop()) {
    if (seen.has(next.session_id)) continue;
    seen.add(next.session_id);
    found.push(next);
    waiting.push(...[...(children.get(next.session_id) ?? [])].reverse());
  }
  return found;
}

function parentOf(session: Session): string | undefined {
  return (session.spawned === true && session.parent_session_id) || undefined;
}

/**
 * What every list of sessions is made from, in its order. Given the items of before, it hands back
 * those that still hold, and the whole list when all do.
 */
export function sessionItems(
  byId: ById,
  before: readonly SessionItem[] = [],
): readonly SessionItem[] {
  const known = new Map(before.map((item) => [item.session, item]));
  // In the order of before only what has changed is out of its place.
  const ids = new Set([...before.map((item) => item.session.session_id), ...Object.keys(byId)]);
  const visible = [...ids].flatMap((id) => byId[id] ?? []).filter(isVisible);
  const listed = visible.filter((session) => isTopLevel(session, byId));
  const items = ordered(listed, bySessionOrder).map((session): SessionItem => {
    const state = stateOf(session.session_id, byId);
    const item = known.get(session);
    return item && item.state === state ? item : { session, state };
  });
  const same = items.length === before.length && items.every((item, at) => item === before[at]);
  return same ? before : items;
}
