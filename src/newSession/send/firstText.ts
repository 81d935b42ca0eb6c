import { createStore, type StoreApi } from "zustand/vanilla";
import { type KeptDrafts, NEW_SESSION } from "@/services/remembered/drafts";

/**
 * The text of a sheet's first message. Unless the sheet was `given` one, it is the draft that is kept
 * until it is sent, also when the sheet is closed.
 */
export class FirstText {
  readonly store: StoreApi<string>;
  /** The text is on its way or has arrived: the draft is another one by now. */
  private away = false;
  private settle?: (arrived: boolean) => void;

  constructor(
    private readonly kept: KeptDrafts,
    private readonly given?: string,
  ) {
    this.store = createStore<string>(() => given ?? kept.get(NEW_SESSION));
  }

  /** Keeps draft and text alike. Returns the function that stops it. */
  open = (): (() => void) => {
    if (this.given !== undefined) return () => {};
    const follow = () => {
      if (!this.away) this.store.setState(this.kept.get(NEW_SESSION), true);
    };
    const keep = (text: string) => {
      if (!this.away) this.kept.set(NEW_SESSION, text);
    };
    follow();
    const stops = [this.kept.store.subscribe(follow), this.store.subscribe(keep)];
    return () => {
      for (const stop of stops) stop();
    };
  };

  /** Gives the text to be sent. A sheet that is opened meanwhile doesn't offer to send it again. */
  take(): string {
    const text = this.store.getState();
    if (this.given === undefined && text.trim() !== "") {
      this.away = true;
      this.settle = this.kept.takeFirst(text);
    }
    return text;
  }

  /** Hears whether what was taken has arrived. */
  ended(arrived: boolean): void {
    if (!arrived) this.away = false;
    this.settle?.(arrived);
    this.settle = undefined;
  }
}
