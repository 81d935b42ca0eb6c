import { createStore, type StoreApi } from "zustand/vanilla";
import { type Keyed, keyed, withKey, withoutKey } from "@/core/keyed";
import { signedInService } from "@/services/services";

type Texts = Keyed<string>;

/** What the user has begun to write, by session; kept while the client runs, and never stored. */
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

/** For `useSignedInService`: each user has drafts of their own. */
export const drafts = signedInService({ create: () => new Drafts() });
