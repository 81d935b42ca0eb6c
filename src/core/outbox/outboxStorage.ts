import { allDone } from "../allDone";
import { AbortFlag } from "../api/abortFlag";
import { emptyNamespace } from "../emptyNamespace";
import { type Keyed, withKey } from "../keyed";
import type { KvStorage } from "../ports";
import { SerialQueue } from "../serialQueue";
import { type OutboxEntry, restoredEntry } from "./outboxEntry";

export const OUTBOX_NAMESPACE = "outbox";

export type SkipStored = (sessionId: string, clientMsgId: string) => boolean;

type Lists = {
  list(sessionId: string): readonly OutboxEntry[];
  /** Adds at the end; the list is saved again after it, also when there is nothing to add. */
  append(sessionId: string, entries: readonly OutboxEntry[]): void;
};

/**
 * Keeps the outbox's lists on the device, one key for each session. Operations run in order, and a
 * session's list is read before it is first written, so that nothing left by the last run is lost.
 */
export class OutboxStorage {
  /** Set off when everything is deleted; what began before then does nothing more. */
  private era = new AbortFlag();
  /** Until all that the last run left has been read. */
  private unread: Unread | undefined = new Unread();

  constructor(
    private readonly storage: KvStorage,
    private lists: Lists,
    private readonly queue = new SerialQueue(),
  ) {}

  get complete(): boolean {
    return this.unread === undefined;
  }

  /** These messages are confirmed or deleted; if one is still to be read, it stays away. */
  settle(clientMsgIds: Iterable<string>): void {
    for (const id of clientMsgIds) this.unread?.settled.add(id);
  }

  /** Stores the session's list as it stands when its turn comes. */
  save(sessionId: string): Promise<void> {
    const { era } = this;
    return this.queue.run(async () => {
      if (this.unread) await this.read(sessionId, era);
      if (era.aborted) return;
      const entries = this.lists.list(sessionId);
      if (entries.length > 0) await this.storage.set(OUTBOX_NAMESPACE, sessionId, entries);
      else await this.storage.delete(OUTBOX_NAMESPACE, sessionId);
    });
  }

  /** Reads every list. One that can't be read hides no other, but fails the whole in the end. */
  async restore(skip?: SkipStored): Promise<void> {
    const { era } = this;
    this.unread ??= new Unread();
    const sessionIds = await this.queue.run(() => this.storage.keys(OUTBOX_NAMESPACE));
    const reads = sessionIds.map((id) => this.queue.run(() => this.read(id, era, skip)));
    await allDone(reads);
    if (!era.aborted) this.unread = undefined;
  }

  /**
   * Ends with these lists, whatever becomes of those in memory. Gives the storage for whoever comes
   * next, which has yet to read everything.
   */
  leave(bySession: Keyed<readonly OutboxEntry[]>): OutboxStorage {
    const next = new OutboxStorage(this.storage, this.lists, this.queue);
    let left = bySession;
    const list = (sessionId: string) => left[sessionId] ?? [];
    this.lists = {
      list,
      append: (sessionId, entries) => {
        left = withKey(left, sessionId, [...list(sessionId), ...entries]);
        this.save(sessionId).catch(() => {});
      },
    };
    return next;
  }

  async clear(): Promise<void> {
    this.era.abort();
    this.era = new AbortFlag();
    this.unread = undefined;
    await this.queue.run(() => emptyNamespace(this.storage, OUTBOX_NAMESPACE));
  }

  private async read(sessionId: string, era: AbortFlag, skip?: SkipStored): Promise<void> {
    const { unread } = this;
    if (era.aborted || !unread || unread.sessions.has(sessionId)) return;
    const stored = await this.storage.get(OUTBOX_NAMESPACE, sessionId);
    if (era.aborted) return;
    unread.sessions.add(sessionId);
    if (!Array.isArray(stored) || stored.length === 0) return;
    const known = new Set(unread.settled);
    for (const { clientMsgId } of this.lists.list(sessionId)) known.add(clientMsgId);
    const left = stored
      .map((value) => restoredEntry(value, sessionId))
      .filter((entry) => entry !== undefined)
      .filter(({ clientMsgId }) => !known.has(clientMsgId) && !skip?.(sessionId, clientMsgId));
    this.lists.append(sessionId, left);
  }
}

class Unread {
  /** Read already, before their turn. */
  readonly sessions = new Set<string>();
  /** Client message ids that were confirmed or deleted meanwhile. */
  readonly settled = new Set<string>();
}
