import { createStore, type StoreApi } from "zustand/vanilla";
import { NEW_SESSION } from "@/services/remembered/draftKeeper";

/** Where the texts, or the files, of unsent messages are kept. */
export type KeptParts<Part> = {
  readonly store: Pick<StoreApi<unknown>, "subscribe">;
  get(sessionId: string): Part;
  set(sessionId: string, part: Part): void;
  takeFirst(part: Part): (arrived: boolean) => void;
};

/**
 * The text of a sheet's first message, or its files. Unless the sheet was `given` one, it is the draft
 * that is kept until it is sent, also when the sheet is closed.
 */
export class FirstDraft<Part> {
  readonly store: StoreApi<Part>;
  /** The message is being sent or has arrived. The kept draft now belongs to the next one. */
  private away = false;
  private settle?: (arrived: boolean) => void;

  constructor(
    private readonly kept: KeptParts<Part>,
    private readonly given?: Part,
  ) {
    this.store = createStore<Part>(() => given ?? kept.get(NEW_SESSION));
  }

  /** Keeps the draft and what the sheet shows alike. Returns the function that stops it. */
  open = (): (() => void) => {
    if (this.given !== undefined) return () => {};
    const follow = () => {
      if (!this.away) this.store.setState(this.kept.get(NEW_SESSION), true);
    };
    const keep = (part: Part) => {
      if (!this.away) this.kept.set(NEW_SESSION, part);
    };
    follow();
    const stops = [this.kept.store.subscribe(follow), this.store.subscribe(keep)];
    return () => {
      for (const stop of stops) stop();
    };
  };

  /** Gives what is to be sent. A sheet that is opened meanwhile doesn't offer to send it again. */
  take(): Part {
    const part = this.store.getState();
    if (this.given === undefined) {
      this.away = true;
      this.settle = this.kept.takeFirst(part);
    }
    return part;
  }

  /** Hears whether what was taken has arrived. */
  ended(arrived: boolean): void {
    if (!arrived) this.away = false;
    this.settle?.(arrived);
    this.settle = undefined;
  }
}
