import { createStore, type StoreApi } from "zustand/vanilla";
import { within } from "../api/abortable";
import { AbortFlag } from "../api/abortFlag";
import { isCode, ZhEnError } from "../api/errors";
import type { ParamsOf } from "../contract/calls";
import { fieldsOf, textOf } from "../contract/outsideData";
import type { MessageAttachment, SessionEvent } from "../contract/session";
import { type Keyed, keyed, withKey, withoutKey } from "../keyed";
import type { AbortSignalLike, KvStorage } from "../ports";
import type { MessageOptions, OutboxEntry, OutboxSendResult } from "./outboxEntry";
import { OutboxStorage } from "./outboxStorage";
import { failureOf, MISSING_ENTRY_MSG, SIGNED_OUT_MSG, WITHDRAWN_MSG } from "./sendFailure";
import { type Press, type SendMessageOptions, sendMessage } from "./sendMessage";

export const SEND_TIMEOUT_MS = 30_000;
const RETRY_DELAY_MS = 2500;

export type OutboxOptions = Pick<SendMessageOptions, "api" | "scheduler"> &
  Partial<SendMessageOptions> & {
    /** Without one, messages don't survive a restart. */
    storage?: KvStorage;
    /** Asked at each delivery. */
    controlEpoch?: (sessionId: string) => number | undefined;
    /** Learns the epoch anew, once the service has refused the one that `controlEpoch` gives. */
    renewEpoch?: (sessionId: string, signal: AbortSignalLike) => Promise<void>;
    deferOnPlanRequired?: boolean;
    /** The service has taken the message into the session's queue, and the outbox lets go of it. */
    onQueued?: (entry: OutboxEntry) => void;
  };

export type SendOptions = Pick<OutboxEntry, "delivery" | "opts"> & {
  attachments?: readonly (MessageAttachment & { previewUrl?: string })[];
};

/** Says of a message that the last run left whether it is no longer wanted. */
export type SkipStored = (sessionId: string, clientMsgId: string) => boolean;

export type OutboxState = { bySession: Keyed<readonly OutboxEntry[]> };

const NO_ENTRIES: readonly OutboxEntry[] = [];

export const selectOutbox = (sessionId: string) => (state: OutboxState) =>
  state.bySession[sessionId] ?? NO_ENTRIES;

/**
 * Sends messages, one at a time in each session, and keeps each until the service has confirmed
 * it: by its echo in the session's log, or by answering that the message waits in its queue.
 */
export class Outbox {
  readonly store: StoreApi<OutboxState> = createStore<OutboxState>()(() => ({
    bySession: keyed(),
  }));

  private readonly options: OutboxOptions & SendMessageOptions;
  private readonly storage: OutboxStorage | undefined;
  /** What the last run left has been read, or deleted. */
  private allRead = false;
  /** By client message id. */
  private readonly inFlight = new Map<string, Promise<OutboxSendResult>>();
  /** By session, the delivery that the next one waits for. */
  private readonly last = new Map<string, Promise<OutboxSendResult>>();
  /** Set off when the user signs out: what began before then changes nothing any more. */
  private user = new AbortFlag();

  constructor({
    retryDelayMs = RETRY_DELAY_MS,
    sendTimeoutMs = SEND_TIMEOUT_MS,
    now = Date.now,
    ...options
  }: OutboxOptions) {
    this.options = { ...options, retryDelayMs, sendTimeoutMs, now };
    this.storage = options.storage && new OutboxStorage(options.storage);
  }

  list(sessionId: string): readonly OutboxEntry[] {
    return selectOutbox(sessionId)(this.store.getState());
  }

  /** Never rejects: a failure is in the result, and the entry tells it too. */
  send(
    sessionId: string,
    clientMsgId: string,
    text: string,
    { attachments, delivery, opts }: SendOptions = {},
  ): Promise<OutboxSendResult> {
    const running = this.inFlight.get(clientMsgId);
    if (running) return running;
    const createdAt = this.find(sessionId, clientMsgId)?.createdAt ?? this.options.now();
    const entry: OutboxEntry = { clientMsgId, sessionId, text, status: "sending", createdAt };
    if (attachments?.length) {
      // A preview's address holds on this device only, and not for long.
      entry.attachments = attachments.map(({ previewUrl: _, ...attachment }) => attachment);
    }
    if (delivery) entry.delivery = delivery;
    if (opts) entry.opts = opts;
    return this.track(entry);
  }

  /** Sends an entry again. Options given replace the entry's; null removes them. */
  retry(
    sessionId: string,
    clientMsgId: string,
    opts?: MessageOptions | null,
  ): Promise<OutboxSendResult> {
    const running = this.inFlight.get(clientMsgId);
    if (running) return running;
    const held = this.find(sessionId, clientMsgId);
    if (!held) return Promise.resolve(failed(clientMsgId, new ZhEnError(MISSING_ENTRY_MSG)));
    const { errorCode: _code, errorText: _text, errorMsg: _msg, ...entry } = held;
    if (opts !== undefined) entry.opts = opts ?? undefined;
    return this.track({ ...entry, status: "sending" });
  }

  remove(sessionId: string, clientMsgId: string): void {
    this.drop(sessionId, new Set([clientMsgId]));
  }

  /** Drops the entries whose message is among these events of the session's log. */
  confirmEcho(sessionId: string, events: readonly SessionEvent[]): void {
    if (this.allRead && this.list(sessionId).length === 0) return;
    const echoed = echoedIn(events);
    if (echoed.size > 0) this.drop(sessionId, echoed);
  }

  /** Brings back as failed what the last run left unconfirmed; nothing is sent again by itself. */
  async restore(skip?: SkipStored): Promise<void> {
    const { user } = this;
    this.allRead = false;
    await this.storage?.restore((sessionId, stored) => {
      if (user.aborted) return;
      const left = stored.filter(({ clientMsgId }) => !this.find(sessionId, clientMsgId));
      this.show(sessionId, [...this.list(sessionId), ...left]);
      const ids = left.map(({ clientMsgId }) => clientMsgId);
      if (skip) this.drop(sessionId, new Set(ids.filter((id) => skip(sessionId, id))));
    });
    if (!user.aborted) this.allRead = true;
  }

  /** For a sign-out: ends what waits to be sent and forgets every message, stored ones included. */
  async clear(): Promise<void> {
    this.forget();
    this.allRead = true;
    await this.storage?.clear();
  }

  /** For a sign-in that its user didn't end: the same, but `restore` finds the messages again. */
  leave(): void {
    this.forget();
  }

  private forget(): void {
    this.user.abort();
    this.user = new AbortFlag();
    this.inFlight.clear();
    this.last.clear();
    this.store.setState({ bySession: keyed() });
  }

  private track(entry: OutboxEntry): Promise<OutboxSendResult> {
    const { sessionId, clientMsgId } = entry;
    const press = { pressedAt: this.options.now(), user: this.user };
    this.put(entry);
    const start = () => this.deliver(entry, press);
    const previous = this.last.get(sessionId);
    const delivery = previous ? previous.then(start, start) : start();
    this.inFlight.set(clientMsgId, delivery);
    this.last.set(sessionId, delivery);
    const done = () => {
      if (this.inFlight.get(clientMsgId) === delivery) this.inFlight.delete(clientMsgId);
      if (this.last.get(sessionId) === delivery) this.last.delete(sessionId);
    };
    delivery.then(done, done);
    return delivery;
  }

  private async deliver(entry: OutboxEntry, press: Press): Promise<OutboxSendResult> {
    const { sessionId, clientMsgId } = entry;
    const { user } = press;
    if (user.aborted) return failed(clientMsgId, new ZhEnError(SIGNED_OUT_MSG));
    if (!this.find(sessionId, clientMsgId)) {
      return failed(clientMsgId, new ZhEnError(WITHDRAWN_MSG));
    }
    try {
      const reply = await sendMessage(this.options, clientMsgId, this.requestOf(entry), press);
      const { queued = false, delivery, delivery_state: deliveryState, gate } = reply;
      // Its echo may have been faster.
      if (queued && !user.aborted && this.find(sessionId, clientMsgId)) {
        this.options.onQueued?.(entry);
        this.remove(sessionId, clientMsgId);
      }
      return { ok: true, clientMsgId, queued, delivery, deliveryState, gate };
    } catch (error) {
      if (isCode(error, "STALE_EPOCH")) await this.renewEpoch(sessionId, user);
      const held = user.aborted ? undefined : this.find(sessionId, clientMsgId);
      if (held) this.put({ ...held, status: "failed", ...failureOf(error) });
      return failed(clientMsgId, error);
    }
  }

  /** The message waits for this before it counts as failed, so it takes no longer than an attempt. */
  private async renewEpoch(sessionId: string, user: AbortFlag): Promise<void> {
    const { renewEpoch, scheduler, sendTimeoutMs } = this.options;
    if (!renewEpoch || user.aborted) return;
    const renew = (signal: AbortSignalLike) => renewEpoch(sessionId, signal);
    await within(scheduler, sendTimeoutMs, renew, undefined, user).catch(() => {});
  }

  private requestOf(entry: OutboxEntry): ParamsOf<"session.SendMessage"> {
    const { sessionId, clientMsgId, text, attachments, delivery, opts } = entry;
    const epoch = this.options.controlEpoch?.(sessionId);
    const request: ParamsOf<"session.SendMessage"> = { session_id: sessionId, clientMsgId };
    if (text) request.text = text;
    if (attachments) request.attachments = attachments;
    if (epoch !== undefined) request.control_epoch = epoch;
    if (delivery) request.delivery = delivery;
    if (this.options.deferOnPlanRequired) request.defer_on_plan_required = true;
    return { ...request, ...opts };
  }

  private find(sessionId: string, clientMsgId: string): OutboxEntry | undefined {
    return this.list(sessionId).find((entry) => entry.clientMsgId === clientMsgId);
  }

  private drop(sessionId: string, clientMsgIds: ReadonlySet<string>): void {
    const entries = this.list(sessionId);
    const left = entries.filter((entry) => !clientMsgIds.has(entry.clientMsgId));
    if (left.length < entries.length) this.show(sessionId, left);
    else if (this.allRead) return;
    this.save(
      sessionId,
      [...clientMsgIds].map((id) => [id, undefined]),
    );
  }

  private put(entry: OutboxEntry): void {
    const { sessionId, clientMsgId } = entry;
    this.show(sessionId, withEntry(this.list(sessionId), entry));
    this.save(sessionId, [[clientMsgId, entry]]);
  }

  private show(sessionId: string, entries: readonly OutboxEntry[]): void {
    this.store.setState(({ bySession }) => ({
      bySession:
        entries.length > 0
          ? withKey(bySession, sessionId, entries)
          : withoutKey(bySession, sessionId),
    }));
  }

  /** A message that can't be stored still goes out; it just doesn't survive a restart. */
  private save(...changes: Parameters<OutboxStorage["save"]>): void {
    this.storage?.save(...changes).catch(() => {});
  }
}

/** The client message ids of the user's messages among these events. */
export function echoedIn(events: readonly SessionEvent[]): Set<string> {
  const echoed = new Set<string>();
  for (const event of events) {
    if (event.type !== "message") continue;
    const payload = fieldsOf(event.payload);
    const id = textOf(payload.clientMsgId) ?? event.clientMsgId;
    if (id && payload.role === "user") echoed.add(id);
  }
  return echoed;
}

function failed(clientMsgId: string, error: unknown): OutboxSendResult {
  return { ok: false, clientMsgId, queued: false, error };
}

/** In its old place if the list holds one with the same id. */
function withEntry(entries: readonly OutboxEntry[], entry: OutboxEntry): readonly OutboxEntry[] {
  const at = entries.findIndex(({ clientMsgId }) => clientMsgId === entry.clientMsgId);
  return at < 0 ? [...entries, entry] : entries.map((held, i) => (i === at ? entry : held));
}
