import { createStore, type StoreApi } from "zustand/vanilla";
import type { ApiClient } from "@/core/api/apiClient";
import { errReason, isNotFound } from "@/core/api/errors";
import type { SideChatRecord } from "@/core/contract/sideChat";
import type { SideChatErrorReasonValues } from "@/core/contract/values/sideChat";
import { type Keyed, keyed, withKey } from "@/core/keyed";
import type { RealtimeClient } from "@/core/realtime/realtimeClient";
import { selectSession } from "@/core/stores/sessionsStore";
import { type Services, signedInService } from "@/services/services";
import { advance, classifyEvent, readEvent, type SideChatCursor } from "./eventOrder";
import { applyEvent, heldTurn, historyOf, mergeTurn, type SideTurn, turnActive } from "./turns";

export type SideChatEntry = {
  /** As the service opened it. */
  sc: SideChatRecord;
  turns: readonly SideTurn[];
  /** Absent until the service has taken the latest question: events that come before aren't placed. */
  cursor?: SideChatCursor;
  /** Events of the latest answer have gone missing. */
  hasGap?: boolean;
};

/** A question on its way to the service. */
type Sending = {
  answered: Promise<unknown>;
  /** Events have come that may belong to it. */
  heardEarly: boolean;
};

type Ports = {
  api: Pick<ApiClient, "call">;
  realtime: Pick<RealtimeClient, "onUserEvent" | "onStatusChange">;
  randomId: () => string;
  /** How much there is of a session, if that is known. */
  lastSeqOf: (sessionId: string) => number | undefined;
};

const LONGEST_REF = 128;
/** Begins the id of a turn until the service has given it one. */
const LOCAL = "local:";

/** By the same reference the service finds the same side chat again. */
export const sideChatClientRef = (
  { refPrefix }: Pick<SideChatStore, "refPrefix">,
  sessionId: string,
): string => `${refPrefix}:${sessionId}`.slice(0, LONGEST_REF);

const EXPIRED: (typeof SideChatErrorReasonValues)[number] = "side_chat_expired";

/** The service doesn't keep a side chat for as long as the app may run. */
const isGone = (failure: unknown): boolean => isNotFound(failure) || errReason(failure) === EXPIRED;

/**
 * A user's side chats, one for each session, for as long as the app runs. It hears the service by
 * itself, so an answer grows to its end whether or not somebody looks at it.
 */
export class SideChatStore {
  readonly store: StoreApi<Keyed<SideChatEntry>> = createStore(() => keyed());
  refPrefix: string;
  private readonly sends = new Map<string, Sending>();
  private readonly silence: (() => void)[];

  constructor(private readonly ports: Ports) {
    const { realtime } = ports;
    this.refPrefix = this.newPrefix();
    this.silence = [
      realtime.onUserEvent(({ type, payload }) => {
        if (type === "side_chat.event") this.hear(payload);
      }),
      realtime.onStatusChange((status) => {
        if (status === "open") for (const id of Object.keys(this.store.getState())) this.check(id);
      }),
    ];
  }

  get(sessionId: string): SideChatEntry | undefined {
    return this.store.getState()[sessionId];
  }

  async open(sessionId: string): Promise<void> {
    const sc = await this.callOpen(sessionId);
    if (!this.get(sessionId)) this.put(sessionId, { sc, turns: (sc.turns ?? []).map(heldTurn) });
  }

  /** Resolves with whether the service has taken the question; if not, it stays in the list as failed. */
  ask(sessionId: string, text: string): Promise<boolean> {
    const client_msg_id = this.ports.randomId();
    return this.send(sessionId, {
      turn_id: `${LOCAL}${client_msg_id}`,
      client_msg_id,
      state: "queued",
      attempt: 0,
      input: text,
    });
  }

  /** Asks again what has failed. */
  retry(sessionId: string, turn: SideTurn): Promise<boolean> {
    const { error_code, error_message, failure, ...kept } = turn;
    return this.send(sessionId, { ...kept, state: "queued" });
  }

  /** The turn ends with its own event. */
  async stop(sessionId: string): Promise<void> {
    // Before that, the service's id of the turn isn't known.
    await this.sends.get(sessionId)?.answered.catch(() => {});
    const entry = this.get(sessionId);
    const turn = entry?.turns.find(turnActive);
    if (!entry || !turn) return;
    const { side_chat_id } = entry.sc;
    await this.ports.api
      .call("session.StopSideChat", { side_chat_id, turn_id: turn.turn_id })
      .catch(() => {});
    this.check(sessionId);
  }

  /** Asks how a turn stands that goes on as far as is known here: its end may have gone unheard. */
  check(sessionId: string): void {
    if (this.get(sessionId)?.turns.some(turnActive)) void this.resync(sessionId);
  }

  clear(): void {
    for (const end of this.silence) end();
    this.store.setState(keyed(), true);
  }

  private newPrefix(): string {
    return `m_${this.ports.randomId()}`;
  }

  private callOpen(sessionId: string): Promise<SideChatRecord> {
    return this.ports.api.call("session.OpenSideChat", {
      session_id: sessionId,
      client_ref: sideChatClientRef(this, sessionId),
      from_seq: this.ports.lastSeqOf(sessionId),
    });
  }

  private hear(payload: unknown): void {
    const event = readEvent(payload);
    const [sessionId, entry] =
      Object.entries(this.store.getState()).find(
        ([, { sc }]) => sc.side_chat_id === event?.side_chat_id,
      ) ?? [];
    if (!event || !sessionId || !entry) return;
    const verdict = classifyEvent(entry.cursor, event);
    if (verdict === "drop" || !entry.cursor) {
      const sending = this.sends.get(sessionId);
      if (sending) sending.heardEarly = true;
      return;
    }
    const turns = entry.turns.map((turn) =>
      turn.turn_id === event.turn_id ? applyEvent(turn, event) : turn,
    );
    const cursor = advance(entry.cursor, event);
    const hasGap = verdict === "resync" || entry.hasGap === true;
    this.put(sessionId, { ...entry, turns, cursor, hasGap });
    // Once more at its end: what came while the service replied may have hidden the gap again.
    if (verdict === "resync" || (hasGap && cursor.finished)) void this.resync(sessionId);
  }

  private async send(sessionId: string, turn: SideTurn): Promise<boolean> {
    const entry = this.get(sessionId);
    // The service answers one question after another.
    if (!entry || entry.turns.some(turnActive)) return false;
    const { client_msg_id, input = "" } = turn;
    const isOther = (one: SideTurn) => one.client_msg_id !== client_msg_id;
    const turns = entry.turns.every(isOther)
      ? [...entry.turns, turn]
      : entry.turns.map((one) => (isOther(one) ? one : turn));
    this.put(sessionId, { sc: entry.sc, turns });

    const question = {
      client_msg_id,
      text: input,
      history: historyOf(entry.turns.filter(isOther)),
    };
    const deliver = ({ side_chat_id }: SideChatRecord, again?: true) =>
      this.ports.api.call("session.SendSideChatMessage", {
        side_chat_id,
        ...question,
        retry: again,
      });
    // If only the service's reply was lost, it has the question under this id, and `retry` would make
    // it answer a second time.
    const isLocal = turn.turn_id.startsWith(LOCAL);
    const answered = deliver(entry.sc, isLocal ? undefined : true).catch(
      async (failure: unknown) => {
        if (!isGone(failure)) throw failure;
        return deliver(await this.replace(sessionId));
      },
    );
    const sending: Sending = { answered, heardEarly: false };
    this.sends.set(sessionId, sending);
    const settle = (next: (turn: SideTurn) => SideTurn) => {
      this.sends.delete(sessionId);
      this.changeTurns(sessionId, (one) => (isOther(one) ? one : next(one)));
    };
    try {
      const told = heldTurn(await answered);
      settle(() => ({ ...told, client_msg_id, input: told.input ?? input }));
      this.follow(sessionId, told);
      if (sending.heardEarly) this.check(sessionId);
      return true;
    } catch (failure) {
      settle((one) => ({ ...one, state: "failed", failure }));
      return false;
    }
  }

  /** A new side chat takes the place of one that is gone. The turns stay: each question tells them. */
  private async replace(sessionId: string): Promise<SideChatRecord> {
    // By the old reference the service might find the old one.
    this.refPrefix = this.newPrefix();
    const sc = await this.callOpen(sessionId);
    const entry = this.get(sessionId);
    if (entry) this.put(sessionId, { ...entry, sc });
    return sc;
  }

  private async resync(sessionId: string): Promise<void> {
    const side_chat_id = this.get(sessionId)?.sc.side_chat_id;
    // The answer to a question under way tells more than this would.
    if (!side_chat_id || this.sends.has(sessionId)) return;
    let next: (turn: SideTurn) => SideTurn;
    try {
      const { turns } = await this.ports.api.call("session.GetSideChat", { side_chat_id });
      next = (turn) =>
        mergeTurn(
          turn,
          turns?.map(heldTurn).find(({ turn_id }) => turn_id === turn.turn_id),
        );
    } catch (failure) {
      if (!isGone(failure)) return;
      // The service has deleted the side chat and won't tell how its answer ended. An answer that still
      // counted as under way would keep the user from asking anything else.
      next = (turn) => (turnActive(turn) ? { ...turn, state: "failed" } : turn);
    }
    const isSame = this.get(sessionId)?.sc.side_chat_id === side_chat_id;
    if (isSame && !this.sends.has(sessionId)) this.changeTurns(sessionId, next);
  }

  /** From now on the events of this turn count. */
  private follow(sessionId: string, turn: SideTurn): void {
    const entry = this.get(sessionId);
    if (!entry) return;
    const { turn_id, attempt } = turn;
    const cursor = { turn_id, attempt, last_seq: -1, finished: !turnActive(turn) };
    this.put(sessionId, { ...entry, cursor });
  }

  private changeTurns(sessionId: string, next: (turn: SideTurn) => SideTurn): void {
    const entry = this.get(sessionId);
    if (entry) this.put(sessionId, { ...entry, turns: entry.turns.map(next) });
  }

  private put(sessionId: string, entry: SideChatEntry): void {
    this.store.setState((entries) => withKey(entries, sessionId, entry), true);
  }
}

const createSideChatStore = ({ api, realtime, runtime, stores }: Services): SideChatStore =>
  new SideChatStore({
    api,
    realtime,
    randomId: runtime.randomId,
    lastSeqOf: (sessionId) => selectSession(sessionId)(stores.sessions.getState())?.last_seq,
  });

/** For `useSignedInService`. */
export const sideChats = signedInService({
  create: createSideChatStore,
  clear: (chats) => chats.clear(),
});
