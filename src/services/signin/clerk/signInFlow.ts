import { createStore } from "zustand/vanilla";
import type { ClerkTokenSource } from "../clerkAuthorization";
import { why } from "../gatewayErrors";
import { failureLine, type LoginResult } from "../loginResult";
import { failure, mapExchangeFailure, type SignInError, type SignInReason } from "../signInError";
import { ClerkFailure, clerkErrorCode, mapClerkError } from "./clerkErrors";
import type { ClerkClient, ClerkKit, SsoOutcome, SsoProvider } from "./clerkKit";
import { CODE_LEN, validEmail } from "./emailCode";
import { type PendingCode, sendSecondFactor, sessionOf, startEmailCode } from "./pendingCode";

type Operation = "send" | "password" | "resend" | "verify" | "exchange" | SsoProvider;

export type SignInState = {
  /** What the user asked for; Clerk's answer may make it the other one. */
  mode: "signIn" | "signUp";
  step: "email" | "code";
  credential: "code" | "password";
  passwordAvailable: boolean;
  /** Where the last code went. */
  email: string;
  busy: null | Operation;
  error: SignInError | null;
  /** The gateway didn't take the Clerk session, which stays: only `retry` and `reset` lead on. */
  retryable: boolean;
  /** Wall-clock milliseconds of the last code. */
  sentAt: number | null;
};

type SignInFlowPorts = {
  kit: ClerkKit;
  /** Trades the Clerk session for the service's tokens. */
  exchange(clerkToken: ClerkTokenSource): Promise<LoginResult>;
  /** Wall-clock milliseconds. */
  now?: () => number;
  /** Takes diagnostic lines. They hold no secrets. */
  log?: (line: string) => void;
};

const START = {
  step: "email",
  email: "",
  busy: null,
  error: null,
  retryable: false,
  sentAt: null,
} as const satisfies Partial<SignInState>;

/**
 * Signing in or up through Clerk: by a code sent by e-mail, by password or by another account. Each
 * way ends in a Clerk session, which the gateway then exchanges for tokens. The operations resolve
 * with whether they succeeded, and never reject; while one runs, the others do nothing.
 */
export class SignInFlow {
  readonly store = createStore<SignInState>()(() => ({
    ...START,
    mode: "signIn",
    credential: "code",
    passwordAvailable: false,
  }));
  #pending: PendingCode | null = null;
  /** See `SsoOutcome`. Any other attempt gives up on it. */
  #later: Promise<unknown> | undefined;
  /**
   * Clerk may know more than its kit, as of a session that it made just when the line broke. The next
   * operation has the kit load anew.
   */
  #mayBeBehind = false;
  /** Results of work that began under an earlier generation are dropped. */
  #generation = 0;

  constructor(private readonly ports: SignInFlowPorts) {}

  readonly setMode = (mode: SignInState["mode"]): void => {
    const { busy, mode: held } = this.#state;
    if (busy || mode === held) return;
    this.#backToEmail(mode === "signUp" ? { mode, credential: "code" } : { mode });
  };

  readonly toggleMode = (): void =>
    this.setMode(this.#state.mode === "signIn" ? "signUp" : "signIn");

  readonly setCredential = (credential: SignInState["credential"]): void => {
    if (this.#locked || credential === this.#state.credential) return;
    if (credential === "password" && !this.#mayUsePassword()) return;
    this.#backToEmail({ credential });
  };

  readonly changeEmail = (): void => {
    if (!this.#state.busy) this.#backToEmail();
  };

  readonly clearError = (): void => {
    if (this.#state.error) this.#set({ error: null });
  };

  /** Subscribes to changes of what Clerk allows. Returns the function that unsubscribes. */
  readonly watchClerk = (): (() => void) => {
    this.#syncPasswordAvailability();
    return this.ports.kit.onChange(() => this.#syncPasswordAvailability());
  };

  readonly sendEmailCode = async (email: string): Promise<boolean> => {
    if (this.#locked) return false;
    const address = email.trim();
    if (!validEmail(address)) return this.#refuse("invalid_email");
    this.#begin();
    this.#set({ email: address });
    const pending = await this.#run("send", async () =>
      startEmailCode(await this.#freshClient(), this.#state.mode, address),
    );
    if (pending) this.#awaitCode(pending);
    return pending !== undefined;
  };

  readonly resendEmailCode = async (): Promise<boolean> => {
    const sent = this.#pending;
    if (this.#state.busy || !sent) return false;
    const pending = await this.#run("resend", () => sent.resend());
    if (pending) this.#awaitCode(pending);
    return pending !== undefined;
  };

  readonly verifyEmailCode = async (text: string): Promise<boolean> => {
    if (this.#locked) return false;
    const code = text.replace(/\D/g, "");
    if (code.length !== CODE_LEN) return this.#refuse("code_missing");
    const pending = this.#pending;
    if (!pending) {
      this.changeEmail();
      return false;
    }
    const verified = await this.#run("verify", async () => ({
      sessionId: await pending.verify(code),
    }));
    if (!verified) return false;
    if (!verified.sessionId) this.#log("Clerk 登录还需要额外步骤");
    return this.#enter(verified.sessionId);
  };

  /** False also when Clerk now waits for a code. */
  readonly signInWithPassword = async (email: string, password: string): Promise<boolean> => {
    if (this.#locked || !this.#mayUsePassword() || this.#state.credential !== "password") {
      return false;
    }
    const address = email.trim();
    if (!validEmail(address)) return this.#refuse("invalid_email");
    if (!password) return this.#refuse("password_missing");
    this.#begin();
    this.#set({ email: address });
    const answer = await this.#run("password", async () => {
      const client = await this.#freshClient();
      const signIn = await client.signIn.create({
        strategy: "password",
        identifier: address,
        password,
      });
      return { signIn, pending: await sendSecondFactor(signIn) };
    });
    if (!answer) return false;
    const { signIn, pending } = answer;
    if (pending) {
      this.#awaitCode(pending);
      return false;
    }
    const sessionId = sessionOf(signIn);
    if (!sessionId) this.#log(`Clerk 密码登录还需要额外步骤：${signIn.status}`);
    const lacking = signIn.status === "needs_new_password" ? "password_reset" : "needs_more";
    return this.#enter(sessionId, lacking);
  };

  readonly signInWithProvider = async (provider: SsoProvider): Promise<boolean> => {
    if (this.#locked) return false;
    this.#backToEmail();
    return this.#throughProvider(provider, async () => {
      await this.#freshClient();
      return this.ports.kit.startSso(provider);
    });
  };

  /** Tries the exchange at the gateway again, with the Clerk session that was kept. */
  readonly retry = async (): Promise<boolean> => {
    const { busy, retryable } = this.#state;
    return !busy && retryable ? this.#exchange() : false;
  };

  readonly reset = async (): Promise<void> => {
    const { retryable } = this.#state;
    this.#begin();
    this.#set(START);
    if (retryable) await this.#signOutClerk();
  };

  get #state(): SignInState {
    return this.store.getState();
  }

  get #locked(): boolean {
    return this.#state.busy !== null || this.#state.retryable;
  }

  #set(patch: Partial<SignInState>): void {
    this.store.setState(patch);
  }

  #begin(): void {
    this.#generation += 1;
    this.#pending = null;
  }

  #backToEmail(patch: Partial<SignInState> = {}): void {
    this.#begin();
    this.#set({ ...patch, step: "email", error: null, sentAt: null });
  }

  #awaitCode(pending: PendingCode): void {
    this.#pending = pending;
    this.#set({ busy: null, step: "code", sentAt: (this.ports.now ?? Date.now)() });
  }

  #refuse(reason: SignInReason): false {
    this.#set({ busy: null, error: failure(reason) });
    return false;
  }

  async #throughProvider(provider: SsoProvider, work: () => Promise<SsoOutcome>): Promise<boolean> {
    const outcome = await this.#run(provider, work);
    if (!outcome) return false;
    if (outcome.kind !== "cancelled") {
      return this.#enter(outcome.kind === "session" ? outcome.sessionId : null);
    }
    const { later } = outcome;
    this.#later = later;
    void later?.then((finish) => {
      if (this.#later === later) void this.#throughProvider(provider, finish);
    });
    return this.#refuse("cancelled");
  }

  /** Undefined when the work was superseded, or failed; the state then holds the error. */
  async #run<T>(operation: Operation, work: () => Promise<T>): Promise<T | undefined> {
    const generation = this.#generation;
    this.#later = undefined;
    this.#set({ busy: operation, error: null });
    try {
      if (this.#mayBeBehind) await this.ports.kit.load();
      this.#mayBeBehind = false;
      const result = await work();
      return generation === this.#generation ? result : undefined;
    } catch (thrown) {
      const error = errorOf(thrown, operation);
      if (!error.field) this.#mayBeBehind = true;
      if (generation === this.#generation) {
        this.#log(`Clerk ${operation} 失败：${clerkErrorCode(thrown) ?? why(thrown)}`);
        this.#set({ busy: null, error });
      }
      return undefined;
    }
  }

  /** The kit's client without a session that an earlier attempt left behind. */
  async #freshClient(): Promise<ClerkClient> {
    const { kit } = this.ports;
    const client = kit.client();
    if (!client) throw new ClerkFailure("network_error", "Clerk 还没加载好");
    if (kit.sessionId()) await kit.signOut();
    return client;
  }

  /** With a Clerk session, on to the gateway; without one the account wants what isn't offered here. */
  async #enter(
    sessionId: string | null,
    lacking: "needs_more" | "password_reset" = "needs_more",
  ): Promise<boolean> {
    if (!sessionId) {
      this.#backToEmail();
      return this.#refuse(lacking);
    }
    const active = await this.#run("exchange", async () => {
      await this.ports.kit.activate(sessionId);
      return true;
    });
    return active ? this.#exchange() : false;
  }

  async #exchange(): Promise<boolean> {
    const { kit, exchange } = this.ports;
    const generation = this.#generation;
    this.#set({ busy: "exchange", error: null });
    const result = await exchange((force) => kit.token(force)).catch(
      (): LoginResult => ({ ok: false, reason: "unavailable", retryable: true }),
    );
    if (generation !== this.#generation) return result.ok;
    if (result.ok) {
      this.#begin();
      this.#set(START);
      return true;
    }
    this.#log(`换票失败：${failureLine(result)}`);
    const retryable = result.retryable && kit.sessionId() !== undefined;
    if (!retryable) {
      await this.#signOutClerk();
      if (generation !== this.#generation) return false;
      this.#backToEmail();
    }
    this.#set({ busy: null, retryable, error: mapExchangeFailure(result) });
    return false;
  }

  async #signOutClerk(): Promise<void> {
    await this.ports.kit.signOut().catch(() => this.#log("退出 Clerk 会话失败"));
  }

  #log(line: string): void {
    this.ports.log?.(`[auth] ${line}`);
  }

  #mayUsePassword(): boolean {
    this.#syncPasswordAvailability();
    return this.#state.mode === "signIn" && this.#state.passwordAvailable;
  }

  #syncPasswordAvailability(): void {
    const passwordAvailable = this.ports.kit.passwordSignInEnabled();
    const { passwordAvailable: held, credential, step } = this.#state;
    if (passwordAvailable === held) return;
    this.#set({ passwordAvailable });
    if (passwordAvailable || credential !== "password") return;
    this.#set({ credential: "code" });
    // What was said about the password form doesn't hold for the other one.
    if (step === "email" && !this.#locked) this.clearError();
  }
}

function errorOf(thrown: unknown, operation: Operation): SignInError {
  const error = mapClerkError(thrown);
  if (operation === "verify" && error.reason === "invalid_email") return failure("unknown");
  if (operation !== "password") return error;
  // An unknown address must read like a wrong password.
  if (error.reason === "account_not_found") return failure("password_incorrect");
  const none = clerkErrorCode(thrown) === "strategy_for_user_invalid";
  return none ? failure("password_unavailable") : error;
}
