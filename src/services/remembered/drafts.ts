import { createStore, type StoreApi } from "zustand/vanilla";
import { allDone } from "@/core/allDone";
import { isRecord } from "@/core/contract/outsideData";
import { type Keyed, keyed, withKey, withoutKey } from "@/core/keyed";
import type { KvStorage } from "@/core/ports";
import { SerialQueue } from "@/core/serialQueue";
import { signedInService } from "../services";

export const DRAFTS_NAMESPACE = "drafts";

/** Stands for the session that a new first message will start. */
export const NEW_SESSION = "new";

/** With a number behind it, for a first message that is on its way. */
const ON_ITS_WAY = "new#";

type Texts = Keyed<string>;

/** What the user has begun to write, by session. */
export class Drafts {
  readonly store: StoreApi<Texts> = createStore<Texts>()(() => keyed());

  get(sessionId: string): string {
    return selectDraft(sessionId)(this.store.getState());
  }

  set(sessionId: string, text: string): void {
    this.store.setState(
      (texts) => (text ? withKey(texts, sessionId, text) : withoutKey(texts, sessionId)),
      true,
    );
  }

  /** Puts a text in place of the draft or, with `append`, below it. */
  fill(sessionId: string, text: string, append = false): void {
    const held = this.get(sessionId);
    const kept = append && held.trim() !== "";
    this.set(sessionId, kept ? [held, text].filter(Boolean).join("\n") : text);
  }
}

export const selectDraft =
  (sessionId: string) =>
  (texts: Texts): string =>
    texts[sessionId] ?? "";

/** Drafts that outlive the app's process: a phone may end it as soon as another app is in front. */
export class KeptDrafts extends Drafts {
  private readonly queue = new SerialQueue();
  private saving = false;
  private taken = 0;
  private closed = false;

  constructor(
    private readonly storage: KvStorage,
    private readonly userId: string,
    /** Whether the texts outlast the sign-in, asked as it ends. */
    private readonly mayStay = () => false,
  ) {
    super();
    this.queue.run(() => this.restore()).catch(() => {});
    this.store.subscribe(() => this.save());
  }

  /**
   * Makes room for the draft of another first message while this one is sent. It stays on the device
   * until the returned function hears how that went. If it didn't arrive, or the app ended first, it is
   * a draft again.
   */
  takeFirst(text: string): (arrived: boolean) => void {
    this.taken += 1;
    const key = `${ON_ITS_WAY}${this.taken}`;
    this.set(key, text);
    this.set(NEW_SESSION, "");
    return (arrived) => {
      this.set(key, "");
      if (!arrived) this.fill(NEW_SESSION, text, true);
    };
  }

  /** Later changes aren't stored. Resolves when the last write has ended. */
  close(): Promise<void> {
    const unsaved = this.saving && this.mayStay();
    this.closed = true;
    return this.queue.run(async () => {
      if (unsaved) await this.write();
    });
  }

  /** Brings back the texts of the last run. What was written meanwhile goes before them. */
  private async restore(): Promise<void> {
    const stored = await this.storage.get(DRAFTS_NAMESPACE, this.userId);
    if (!isRecord(stored)) return;
    const texts = Object.entries(stored).filter(
      (entry): entry is [string, string] => typeof entry[1] === "string",
    );
    const isDraft = ([key]: [string, string]) => !key.startsWith(ON_ITS_WAY);
    const held = Object.fromEntries(texts.filter(isDraft));
    this.store.setState((written) => keyed({ ...held, ...written }), true);
    for (const entry of texts) if (!isDraft(entry)) this.fill(NEW_SESSION, entry[1], true);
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

  private write(): Promise<void> {
    return this.storage.set(DRAFTS_NAMESPACE, this.userId, this.store.getState());
  }
}

/** Deletes from the device what everybody else has begun to write. */
export async function deleteDraftsOfOthers(storage: KvStorage, userId: string | null) {
  const others = (await storage.keys(DRAFTS_NAMESPACE)).filter((key) => key !== userId);
  await allDone(others.map((key) => storage.delete(DRAFTS_NAMESPACE, key)));
}

/** For `useSignedInService`: each user has drafts of their own. They are deleted at a sign-out. */
export const drafts = signedInService({
  create({ platform: { storage, auth } }) {
    const userId = auth.userId() ?? "";
    return new KeptDrafts(storage, userId, () => auth.lastUserId() === userId);
  },
  clear: (texts) => texts.close(),
});
