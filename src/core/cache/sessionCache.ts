import { isRecord } from "../contract/outsideData";
import type { SessionEvent } from "../contract/session";
import { emptyNamespace } from "../emptyNamespace";
import { hasSeq } from "../hasSeq";
import type { KvStorage, Scheduler } from "../ports";
import { SerialQueue } from "../serialQueue";
import {
  appendEvents,
  type EventsStore,
  type SessionEventLog,
  sortedEvents,
} from "../stores/eventsStore";
import { Timer } from "../timer";

export const SESSION_CACHE_NAMESPACE = "sessionCache";

/** When each session was last written. It shares the namespace, so no session may have this id. */
const INDEX_KEY = "__index";
const VERSION = 1;
/** A write waits so long for an idle moment at most. */
const IDLE_WAIT_MS = 5000;

export type SessionCacheOptions = {
  storage: KvStorage;
  scheduler: Scheduler;
  /** Newest events that are kept of a session. */
  maxEvents?: number;
  /** A change is written so long after it began. */
  debounceMs?: number;
  maxSessions?: number;
  /** Wall clock. */
  now?: () => number;
  /** Hears of writes and removals that failed. */
  onError?: (error: unknown) => void;
};

type Watcher = { stop(options: { write: boolean }): void };

/** Keeps the logs of the sessions used last on the device, so that they open without the service. */
export class SessionCache {
  private readonly storage: KvStorage;
  private readonly scheduler: Scheduler;
  private readonly maxEvents: number;
  private readonly debounceMs: number;
  private readonly maxSessions: number;
  private readonly now: () => number;
  private readonly onError: (error: unknown) => void;
  private readonly queue = new SerialQueue();
  private readonly watchers = new Set<Watcher>();
  /** Raised by `clear`: what began before it neither writes nor hands out anything. */
  private generation = 0;

  constructor(options: SessionCacheOptions) {
    this.storage = options.storage;
    this.scheduler = options.scheduler;
    this.maxEvents = options.maxEvents ?? 2000;
    this.debounceMs = options.debounceMs ?? 2000;
    this.maxSessions = options.maxSessions ?? 50;
    this.now = options.now ?? Date.now;
    this.onError = options.onError ?? (() => {});
  }

  /** What is kept of a session; nothing when it can't be read. */
  async load(sessionId: string): Promise<SessionEvent[]> {
    if (sessionId === INDEX_KEY) return [];
    const stored = await this.storage
      .get(SESSION_CACHE_NAMESPACE, sessionId)
      .catch(() => undefined);
    if (!isRecord(stored) || stored.v !== VERSION || !Array.isArray(stored.events)) return [];
    return stored.events.filter(
      (event): event is SessionEvent =>
        isRecord(event) && hasSeq(event) && event.session_id === sessionId,
    );
  }

  /** Puts a session's kept log into the store, and returns the number after which to go on. */
  async hydrate(events: EventsStore, sessionId: string): Promise<number> {
    const { generation } = this;
    const kept = await this.load(sessionId);
    if (generation === this.generation) appendEvents(events, sessionId, kept);
    return events.getState().bySession[sessionId]?.maxSeq ?? 0;
  }

  /** Writes a session's log whenever it has grown. Returns what ends that, with a last write if one is due. */
  watch(events: EventsStore, sessionId: string): () => void {
    const { generation, scheduler } = this;
    const debounce = new Timer(scheduler);
    let idle: { handle: unknown } | undefined;
    const logOf = () => events.getState().bySession[sessionId];
    let seen: SessionEventLog | undefined = logOf();

    const write = () => {
      idle = undefined;
      const log = logOf();
      if (log) void this.write(sessionId, log, generation);
    };
    const unsubscribe = events.subscribe(() => {
      const log = logOf();
      if (log === seen) return;
      seen = log;
      if (debounce.waiting || idle) return;
      debounce.start(this.debounceMs, () => {
        idle = { handle: scheduler.idle(write, IDLE_WAIT_MS) };
      });
    });
    const watcher: Watcher = {
      stop: ({ write: last }) => {
        if (!this.watchers.delete(watcher)) return;
        unsubscribe();
        const due = debounce.waiting || idle !== undefined;
        debounce.stop();
        if (idle) scheduler.cancelIdle(idle.handle);
        if (due && last) write();
      },
    };
    this.watchers.add(watcher);
    return () => watcher.stop({ write: true });
  }

  /** Forgets everything; what is being watched isn't written any more. */
  clear(): Promise<void> {
    this.generation += 1;
    for (const watcher of [...this.watchers]) watcher.stop({ write: false });
    return this.run(() => emptyNamespace(this.storage, SESSION_CACHE_NAMESPACE));
  }

  remove(sessionId: string): Promise<void> {
    if (sessionId === INDEX_KEY) return Promise.resolve();
    return this.run(async () => {
      await this.storage.delete(SESSION_CACHE_NAMESPACE, sessionId);
      const index = await this.readIndex();
      if (index.delete(sessionId)) await this.writeIndex(index);
    });
  }

  private write(sessionId: string, log: SessionEventLog, generation: number): Promise<void> {
    if (sessionId === INDEX_KEY) return Promise.resolve();
    return this.run(async () => {
      if (generation !== this.generation) return;
      const events = sortedEvents(log).slice(-this.maxEvents);
      await this.storage.set(SESSION_CACHE_NAMESPACE, sessionId, { v: VERSION, events });
      const index = await this.readIndex();
      index.set(sessionId, this.now());
      const newestFirst = [...index].sort(([, a], [, b]) => b - a);
      for (const [oldId] of newestFirst.slice(this.maxSessions)) {
        index.delete(oldId);
        await this.storage.delete(SESSION_CACHE_NAMESPACE, oldId);
      }
      await this.writeIndex(index);
    });
  }

  private async readIndex(): Promise<Map<string, number>> {
    const stored = await this.storage.get(SESSION_CACHE_NAMESPACE, INDEX_KEY);
    const entries = isRecord(stored) ? Object.entries(stored) : [];
    return new Map(entries.filter((entry): entry is [string, number] => Number.isFinite(entry[1])));
  }

  private writeIndex(index: ReadonlyMap<string, number>): Promise<void> {
    return this.storage.set(SESSION_CACHE_NAMESPACE, INDEX_KEY, Object.fromEntries(index));
  }

  private run(job: () => Promise<void>): Promise<void> {
    return this.queue.run(job).catch(this.onError);
  }
}
