import type { StoreApi } from "zustand/vanilla";
import { isRecord } from "@/core/contract/outsideData";
import { type Keyed, keyed } from "@/core/keyed";
import type { KvStorage } from "@/core/ports";
import { SerialQueue } from "@/core/serialQueue";

/** Stands for the session that a new first message will start. */
export const NEW_SESSION = "new";

/** The key of a first message that is on its way begins with this. A number follows. */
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
  private readonly unfollow?: () => void;
  /**
   * The number of the first message that was sent last. Counting starts at the time, so that no two windows
   * of a browser give a message the same key.
   */
  private taken = Date.now();
  private closed = false;

  constructor(
    private readonly drafts: Drafts<Value>,
    private readonly place: Place,
    private readonly none: Value,
    /** Makes a value of a stored one; nothing if that isn't a draft. */
    private readonly read: (stored: unknown) => Value | undefined,
  ) {
    this.restored = this.queue.run(() => this.restore()).catch(() => {});
    drafts.store.subscribe(() => this.save());
    const { storage, namespace, userId } = place;
    this.unfollow = storage.otherWindows?.onUpdate((...changed) => {
      if (changed[0] === namespace && changed[1] === userId) {
        this.queue.run(() => this.follow()).catch(() => {});
      }
    });
  }

  /**
   * Makes room for the draft of another first message while this one is sent. The sent one stays on the
   * device until the returned function hears how that went. If it didn't arrive, or the app ended first,
   * it is a draft again. Another window that opens meanwhile leaves it alone.
   */
  takeFirst(value: Value): (arrived: boolean) => void {
    this.taken += 1;
    const key = `${ON_ITS_WAY}${this.taken}`;
    const letGo = this.place.storage.otherWindows?.hold(this.holdOf(key));
    this.drafts.set(key, value);
    this.drafts.set(NEW_SESSION, this.none);
    return (arrived) => {
      this.drafts.set(key, this.none);
      if (!arrived) this.drafts.append(NEW_SESSION, value);
      // Until that is stored, another window would take the message for one that was never sent.
      void this.queue.run(async () => letGo?.());
    };
  }

  /** Later changes aren't stored. Resolves when the last write has ended. */
  close(): Promise<void> {
    const unsaved = this.saving && this.place.mayStay();
    this.closed = true;
    this.unfollow?.();
    return this.queue.run(async () => {
      if (unsaved) await this.write();
    });
  }

  /** Brings back the drafts of the last run, but for sessions in which the user has begun a new one. */
  private async restore(): Promise<void> {
    const { storage, namespace, userId } = this.place;
    const stored = await storage.get(namespace, userId);
    if (!isRecord(stored)) return;
    const elsewhere = new Set(await storage.otherWindows?.held());
    const known = keyed<string>();
    const held = keyed<Value>();
    const unsent: Value[] = [];
    for (const [key, entry] of Object.entries(stored)) {
      const value = this.read(entry);
      if (value === undefined || elsewhere.has(this.holdOf(key))) continue;
      known[key] = JSON.stringify(entry);
      if (key.startsWith(ON_ITS_WAY)) unsent.push(value);
      else held[key] = value;
    }
    this.known = known;
    this.drafts.store.setState((begun) => keyed({ ...held, ...begun }), true);
    for (const value of unsent) this.drafts.append(NEW_SESSION, value);
  }

  /**
   * Shows what another window of the browser has done to the same drafts. Whoever writes on in this one
   * would else overwrite it, or send once more what was sent there.
   */
  private async follow(): Promise<void> {
    const { storage, namespace, userId } = this.place;
    const stored = await storage.get(namespace, userId);
    if (!isRecord(stored) || this.closed) return;
    const known = keyed(this.known);
    const drafts = keyed(this.drafts.store.getState());
    for (const key of Object.keys({ ...known, ...stored })) {
      const text = JSON.stringify(stored[key]);
      const isChangedHere = JSON.stringify(drafts[key]) !== known[key];
      if (text === known[key] || isChangedHere || key.startsWith(ON_ITS_WAY)) continue;
      const value = this.read(stored[key]);
      if (value === undefined) {
        delete known[key];
        delete drafts[key];
      } else {
        known[key] = text;
        drafts[key] = value;
      }
    }
    this.known = known;
    this.drafts.store.setState(drafts, true);
  }

  private holdOf(key: string): string {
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
    const changed = Object.keys({ ...known, ...now }).filter((key) => known[key] !== now[key]);
    if (changed.length === 0) return;
    await storage.update(namespace, userId, (stored) => {
      const next = keyed<unknown>(isRecord(stored) ? stored : {});
      for (const key of changed) {
        const text = now[key];
        if (text !== undefined) next[key] = JSON.parse(text);
        // Another window may have written something else in its place.
        else if (JSON.stringify(next[key]) === known[key]) delete next[key];
      }
      return next;
    });
    this.known = now;
  }
}
