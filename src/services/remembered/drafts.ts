import { createStore, type StoreApi } from "zustand/vanilla";
import { allDone } from "@/core/allDone";
import { type Keyed, keyed, withKey, withoutKey } from "@/core/keyed";
import type { KvStorage } from "@/core/ports";
import { signedInService } from "../services";
import { DRAFT_FILES_NAMESPACE } from "./draftFiles";
import { DraftKeeper } from "./draftKeeper";

export const DRAFTS_NAMESPACE = "drafts";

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

/** Drafts that outlive the app's process. */
export class KeptDrafts extends Drafts {
  private readonly keeper: DraftKeeper<string>;

  constructor(storage: KvStorage, userId: string, mayStay = () => false) {
    super();
    const drafts = {
      store: this.store,
      set: (sessionId: string, text: string) => this.set(sessionId, text),
      append: (sessionId: string, text: string) => this.fill(sessionId, text, true),
    };
    const place = { storage, namespace: DRAFTS_NAMESPACE, userId, mayStay };
    this.keeper = new DraftKeeper(drafts, place, "", (stored) =>
      typeof stored === "string" ? stored : undefined,
    );
  }

  takeFirst(text: string): (arrived: boolean) => void {
    return this.keeper.takeFirst(text);
  }

  close(): Promise<void> {
    return this.keeper.close();
  }
}

/** Deletes from the device what everybody else has begun to write, and the files that go with it. */
export async function deleteDraftsOfOthers(storage: KvStorage, userId: string | null) {
  const deleteIn = async (namespace: string) => {
    const others = (await storage.keys(namespace)).filter((key) => key !== userId);
    await allDone(others.map((key) => storage.delete(namespace, key)));
  };
  await allDone([DRAFTS_NAMESPACE, DRAFT_FILES_NAMESPACE].map(deleteIn));
}

/** For `useSignedInService`: each user has drafts of their own. They are deleted at a sign-out. */
export const drafts = signedInService({
  create({ platform: { storage, auth } }) {
    const userId = auth.userId() ?? "";
    return new KeptDrafts(storage, userId, () => auth.lastUserId() === userId);
  },
  clear: (texts) => texts.close(),
});
