import { jsonOf } from "@/core/contract/outsideData";
import { madeOnce } from "@/core/madeOnce";
import { SerialQueue } from "@/core/serialQueue";

/** A page that was opened to sign in, with what its code is exchanged for tokens with. */
export type SignInPage = {
  state: string;
  verifier: string;
  /** Until when it may answer, in wall-clock milliseconds. */
  until: number;
};

/** One text, which only this app can read. */
export type SignInPagesStore = {
  get(): Promise<string | null>;
  set(text: string): Promise<void>;
  delete(): Promise<void>;
};

/**
 * The pages that haven't answered yet. Android shows the tab of an attempt that was given up again, in
 * place of the new one's page, and whoever signs in there is to be signed in. Such a tab outlives the
 * app, so its page is stored.
 */
export class SignInPages {
  #pages: SignInPage[] = [];
  #isStored = false;
  readonly #queue = new SerialQueue();

  constructor(
    private readonly store: SignInPagesStore,
    private readonly now: () => number,
  ) {}

  /** Brings back those of earlier runs. From then on all are stored. */
  readonly restore = madeOnce(async () => {
    const stored = jsonOf((await this.store.get().catch(() => null)) ?? "");
    if (Array.isArray(stored)) this.#pages = [...stored, ...this.#pages];
    this.#isStored = true;
  });

  /** Those that may still answer. */
  open(): SignInPage[] {
    return this.#pages.filter(({ until }) => until > this.now());
  }

  /** Resolves once the page is stored, if it has to be. */
  async add(page: SignInPage, outlivesApp: boolean): Promise<void> {
    if (outlivesApp) await this.restore();
    await this.#keep([...this.open(), page]);
  }

  async remove(page: SignInPage | undefined): Promise<void> {
    await this.#keep(this.open().filter((each) => each !== page));
  }

  async clear(): Promise<void> {
    await this.#keep([]);
  }

  /** If the store refuses, the app still knows them as long as it runs. */
  async #keep(pages: SignInPage[]): Promise<void> {
    this.#pages = pages;
    if (!this.#isStored) return;
    const write = () =>
      pages.length > 0 ? this.store.set(JSON.stringify(pages)) : this.store.delete();
    await this.#queue.run(write).catch(() => {});
  }
}
