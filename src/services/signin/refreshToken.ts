import { SerialQueue } from "@/core/serialQueue";

/** Keeps the one credential that outlives the process. */
export type RefreshTokenStore = {
  get(): Promise<string | null>;
  set(token: string): Promise<void>;
  delete(): Promise<void>;
  /** See `SecureKeyValue`. */
  alone<T>(work: () => Promise<T>): Promise<T>;
};

/** The gateway's refresh token, in memory and in the device's store. */
export class RefreshToken {
  value: string | null = null;
  /** Held in memory only, because the store didn't take it. */
  #unsaved = false;
  /** A late write must not bring a deleted token back. */
  readonly #queue = new SerialQueue();

  constructor(
    private readonly store: RefreshTokenStore,
    private readonly log: (line: string) => void,
  ) {}

  /** Loads the token that the last run stored. One that can't be read counts as none. */
  async restore(): Promise<void> {
    try {
      this.value = await this.store.get();
    } catch {
      this.log("钥匙串里的登录凭据暂时读不了，本次按未登录处理");
    }
  }

  /**
   * Adopts a token that another window of the browser has stored since: the gateway takes each
   * token once.
   */
  async catchUp(): Promise<void> {
    const held = this.value;
    if (!held || this.#unsaved) return;
    const stored = await this.#queue.run(() => this.store.get()).catch(() => null);
    if (stored && this.value === held) this.value = stored;
  }

  /** True when it has reached the store; it is used either way. */
  async replace(token: string): Promise<boolean> {
    this.value = token;
    this.#unsaved = false;
    const saved = await this.save();
    if (!saved && this.value === token) {
      this.#unsaved = true;
      this.log("新的登录凭据没能写进钥匙串，稍后重试");
    }
    return saved;
  }

  /** Writes it once more; false when the store takes no writes. */
  async save(): Promise<boolean> {
    const token = this.value;
    if (!token) return false;
    try {
      await this.#queue.run(() => this.store.set(token));
    } catch {
      return false;
    }
    if (this.value === token) this.#unsaved = false;
    return true;
  }

  async retryUnsaved(): Promise<void> {
    if (this.#unsaved) await this.save();
  }

  /** The store keeps what it holds. */
  forget(): void {
    this.value = null;
    this.#unsaved = false;
  }

  /** Forgets and deletes it. One that another window has stored since stays, unless `any` goes. */
  async delete(any: boolean): Promise<void> {
    const own = this.value;
    this.forget();
    if (!own) return;
    await this.#queue
      .run(async () => {
        if (any || (await this.store.get()) === own) await this.store.delete();
      })
      .catch(() => this.log("删除钥匙串里的登录凭据失败"));
  }
}
