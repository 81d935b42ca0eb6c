import type { AbortSignalLike, AuthPort, WorkbenchToken } from "../ports";
import { abortable } from "./abortable";

/** Counts how often renewing succeeded and failed, so that an attempt can tell what happened meanwhile. */
export type RenewalCounts = { readonly succeeded: number; readonly failed: number };

/** The token that all calls of a client share: who it belongs to, and what happens once it is rejected. */
export class TokenRenewal {
  /** Rises whenever another user, or none, may be signed in. */
  identity = 0;
  /** Rises with each sign-out: what was asked for before it goes out no more, also when the same user returns. */
  signOuts = 0;
  counts: RenewalCounts = { succeeded: 0, failed: 0 };

  #auth: AuthPort;
  #lastToken = "";
  #running: Promise<boolean> | undefined;
  /** The port hears of a lasting rejection once, until something gives hope again. */
  #reported = false;

  constructor(auth: AuthPort) {
    this.#auth = auth;
    auth.onChange?.((signedIn) => {
      if (!signedIn) this.signOuts += 1;
      this.#changeIdentity();
    });
  }

  /** None when signed out, and where cookies stand in for it. */
  async token(signal?: AbortSignalLike): Promise<WorkbenchToken | null> {
    if (this.#auth.mode === "cookie") return null;
    const token = await abortable(this.#auth.getToken(), signal);
    if (token?.access_token) {
      if (this.#lastToken && token.access_token !== this.#lastToken) this.#changeIdentity();
      this.#lastToken = token.access_token;
    }
    return token;
  }

  accepted() {
    this.#reported = false;
  }

  /**
   * Called when the service rejected `sent`. True when sending again makes sense: some call has
   * renewed the token since the attempt began, or it is renewed now, once for all who ask. Fails if
   * nobody could be asked for a new one: the user is still signed in then.
   */
  async renew(
    sent: WorkbenchToken | null,
    before: RenewalCounts,
    reason?: string,
    signal?: AbortSignalLike,
  ): Promise<boolean> {
    if (this.counts.succeeded !== before.succeeded) return true;
    if (this.#reported && this.counts.failed !== before.failed) return false;
    this.#running ??= this.#refresh(sent, reason).finally(() => {
      this.#running = undefined;
    });
    if (await abortable(this.#running, signal)) return true;
    this.reportRejection();
    return false;
  }

  reportRejection() {
    if (this.#reported) return;
    this.#reported = true;
    this.#auth.onUnauthenticated();
  }

  async #refresh(sent: WorkbenchToken | null, reason?: string): Promise<boolean> {
    const renewed = await this.#auth.refresh(sent, reason ? { reason } : undefined);
    const { succeeded, failed } = this.counts;
    this.counts = renewed
      ? { succeeded: succeeded + 1, failed }
      : { succeeded, failed: failed + 1 };
    if (renewed) this.#reported = false;
    return renewed;
  }

  #changeIdentity() {
    this.identity += 1;
    this.#reported = false;
  }
}
