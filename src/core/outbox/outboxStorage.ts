import { allDone } from "../allDone";
import { emptyNamespace } from "../emptyNamespace";
import type { KvStorage } from "../ports";
import { SerialQueue } from "../serialQueue";
import { isEntry, type OutboxEntry, restoredEntry } from "./outboxEntry";

export const OUTBOX_NAMESPACE = "outbox";

/** Messages by their client id; undefined for one that was confirmed or deleted. */
type Changes = Map<string, OutboxEntry | undefined>;

/**
 * Keeps the outbox's lists on the device, one key for each session. Another window of the browser may
 * have messages in the same list, so a write touches only those that have changed in this one.
 */
export class OutboxStorage {
  private readonly queue = new SerialQueue();
  /** The changes that storage doesn't have yet, by session. */
  private readonly unsaved = new Map<string, Changes>();

  constructor(private readonly storage: KvStorage) {}

  save(sessionId: string, changes: Iterable<[string, OutboxEntry | undefined]>): Promise<void> {
    const unsaved: Changes = this.unsaved.get(sessionId) ?? new Map();
    this.unsaved.set(sessionId, unsaved);
    for (const [clientMsgId, entry] of changes) unsaved.set(clientMsgId, entry);
    return this.queue.run(async () => {
      const written: Changes = new Map(unsaved);
      await this.storage.update(OUTBOX_NAMESPACE, sessionId, (stored) => {
        const entries = withChanges(listIn(stored).filter(isEntry), written);
        return entries.length > 0 ? entries : undefined;
      });
      for (const [id, entry] of written) if (unsaved.get(id) === entry) unsaved.delete(id);
    });
  }

  /** Reads every list. A list that can't be read hides no other, but fails the whole in the end. */
  async restore(found: (sessionId: string, entries: OutboxEntry[]) => void): Promise<void> {
    const sessionIds = await this.queue.run(() => this.storage.keys(OUTBOX_NAMESPACE));
    const read = async (sessionId: string) => {
      const stored = listIn(await this.storage.get(OUTBOX_NAMESPACE, sessionId));
      const entries = stored.filter(isEntry);
      // A message may have been confirmed while its list was being read.
      const changed = this.unsaved.get(sessionId);
      const left = entries.filter(({ clientMsgId }) => !changed?.has(clientMsgId));
      if (left.length > 0) {
        found(
          sessionId,
          left.map((entry) => restoredEntry(entry, sessionId)),
        );
      }
      // The next write leaves out what is damaged.
      if (entries.length < stored.length) this.save(sessionId, []).catch(() => {});
    };
    await allDone(sessionIds.map((id) => this.queue.run(() => read(id))));
  }

  clear(): Promise<void> {
    return this.queue.run(() => emptyNamespace(this.storage, OUTBOX_NAMESPACE));
  }
}

const listIn = (stored: unknown): unknown[] => (Array.isArray(stored) ? stored : []);

function withChanges(stored: OutboxEntry[], changes: Changes): OutboxEntry[] {
  const entries = new Map(stored.map((entry) => [entry.clientMsgId, entry]));
  for (const [clientMsgId, entry] of changes) {
    if (entry) entries.set(clientMsgId, entry);
    else entries.delete(clientMsgId);
  }
  return [...entries.values()];
}
