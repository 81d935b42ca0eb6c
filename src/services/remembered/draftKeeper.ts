import type { StoreApi } from "zustand/vanilla";
import { isRecord } from "@/core/contract/outsideData";
import { type Keyed, keyed } from "@/core/keyed";
import type { KvStorage } from "@/core/ports";
import { SerialQueue } from "@/core/serialQueue";

/** Stands for the session that a new first message will start. */
export const NEW_SESSION = "new";

/** With a number behind it, for a first message that is on its way. */
const ON_ITS_WAY = "new#";

/** Something that the user has begun, by session. */
type Drafts<Value> = {
  readonly store: StoreApi<Keyed<Value>>;
  /** An empty value removes the draft. */
  set(sessionId: string, value: Value): void;
  append(sessionId: string, value: Value): void;
};

type Place = {
  storage: KvStorage;
  namespace: string;
  userId: string;
  /** Whether the drafts outlast the sign-in, asked as it ends. */
  mayStay(): boolean;
};

/** Keeps drafts beyond the app's process: a phone may end it as soon as another app is in front. */
export class DraftKeeper<Value> {
  /** Resolves when the drafts of the last run are back, or can't be had. */
  readonly restored: Promise<void>;
  private readonly queue = new SerialQueue();
  /** What this window has last read or written of each draft, as JSON. */
  private known: Keyed<string> = keyed();
  private saving = false;
  /** It begins with the time, so that no two windows of a browser give a first message the same key. */
  private taken = Date.now();
  private closed = false;

  constructor(
    private readonly drafts: Drafts<Value>,
    private readonly place: Place,
    private readonly none: Value,
    /** A stored value, unless it is none. */
    private readonly read: (stored: unknown) => Value | undefined,
  ) {
    this.restored = this.queue.run(() => this.restore()).catch(() => {});
    drafts.store.subscribe(() => this.save());
  }

  /**
   * Makes room for the draft of another first message while this one is sent. It stays on the device
   * until the returned function hears how that went. If it didn't arrive, or the app ended first, it is
   * a draft again. Another window that opens meanwhile leaves it alone.
   */
  takeFirst(value: Value): (arrived: boolean) => void {
    this.taken += 1;
    const key = `${ON_ITS_WAY}${this.taken}`;
    const letGo = this.place.storage.claims?.hold(this.claimOf(key));
    this.drafts.set(key, value);
    this.drafts.set(NEW_SESSION, this.none);
    return (arrived) => {
      this.drafts.set(key, this.none);
      if (!arrived) this.drafts.append(NEW_SESSION, value);
      // Only once that is stored.
      void this.queue.run(async () => letGo?.());
    };
  }

  /** Later changes aren't stored. Resolves when the last write has ended. */
  close(): Promise<void> {
    const unsaved = this.saving && this.place.mayStay();
    this.closed = true;
    return this.queue.run(async () => {
      if (unsaved) await this.write();
    });
  }

  /** What was begun meanwhile goes before what the last run has left. */
  private async restore(): Promise<void> {
    const { storage, namespace, userId } = this.place;
    const stored = await storage.get(namespace, userId);
    if (!isRecord(stored)) return;
    const elsewhere = new Set(await storage.claims?.ofOthers());
    const known = keyed<string>();
    const held = keyed<Value>();
    const unsent: Value[] = [];
    for (const [key, entry] of Object.entries(stored)) {
      const value = this.read(entry);
      if (value === undefined || elsewhere.has(this.claimOf(key))) continue;
      known[key] = JSON.stringify(entry);
      if (key.startsWith(ON_ITS_WAY)) unsent.push(value);
      else held[key] = value;
    }
    this.known = known;
    this.drafts.store.setState((begun) => keyed({ ...held, ...begun }), true);
    for (const value of unsent) this.drafts.append(NEW_SESSION, value);
  }

  private claimOf(key: string): string {
    return `${this.place.namespace} ${key}`;
  }

  /** A write that still waits for its turn takes all later changes along. */
  private save(): void {
    if (this.saving || this.closed) return;
    this.saving = true;
    this.queue
      .run(async () => {
        this.saving = false;
        if (!this.closed) await this.write();
      })
      .catch(() => {});
  }

  private async write(): Promise<void> {
    const { storage, namespace, userId } = this.place;
    const { known } = this;
    const now = keyed<string>();
    for (const [key, value] of Object.entries(this.drafts.store.getState())) {
      now[key] = JSON.stringify(value);
    }
    await storage.update(namespace, userId, (stored) =>
      withChanges(isRecord(stored) ? stored : {}, known, now),
    );
    this.known = now;
  }
}

/**
 * What another window of the browser has stored or deleted stays so, but for what changed here. A draft
 * that was sent or deleted here goes only if no other window has written something else in its place.
 */
function withChanges(
  stored: Readonly<Record<string, unknown>>,
  before: Keyed<string>,
  now: Keyed<string>,
) {
  const next = keyed<unknown>(stored);
  for (const [key, text] of Object.entries(before)) {
    if (!(key in now) && JSON.stringify(next[key]) === text) delete next[key];
  }
  for (const [key, text] of Object.entries(now)) {
    if (before[key] !== text) next[key] = JSON.parse(text);
  }
  return next;
}
