/*
 * What sign-in asks of the Clerk client kit. Phone builds answer it with the real kit, a browser on
 * the local service with a make-believe one.
 */

type Strategy = { strategy: "email_code" };
type Factor = { strategy: string; emailAddressId?: string };

export type ClerkAttempt = {
  /** "complete" when a session was created. */
  status: string | null;
  createdSessionId: string | null;
  reload(): Promise<ClerkAttempt>;
};

export type ClerkSignIn = ClerkAttempt & {
  supportedFirstFactors: readonly Factor[] | null;
  supportedSecondFactors: readonly Factor[] | null;
  prepareFirstFactor(factor: Strategy & { emailAddressId: string }): Promise<ClerkSignIn>;
  attemptFirstFactor(answer: Strategy & { code: string }): Promise<ClerkSignIn>;
  prepareSecondFactor(factor: Strategy & { emailAddressId?: string }): Promise<ClerkSignIn>;
  attemptSecondFactor(answer: Strategy & { code: string }): Promise<ClerkSignIn>;
};

export type ClerkSignUp = ClerkAttempt & {
  prepareEmailAddressVerification(factor: Strategy): Promise<ClerkSignUp>;
  attemptEmailAddressVerification(answer: { code: string }): Promise<ClerkSignUp>;
};

export type ClerkClient = {
  signIn: {
    /** With "email_code" it also sends the code. */
    create(
      params:
        | (Strategy & { identifier: string })
        | { strategy: "password"; identifier: string; password: string },
    ): Promise<ClerkSignIn>;
  };
  signUp: {
    create(params: { emailAddress: string; legalAccepted: boolean }): Promise<ClerkSignUp>;
  };
};

export type SsoProvider = "google" | "github" | "apple";

export type SsoOutcome =
  | { kind: "session"; sessionId: string }
  /** The account wants more than this app can ask for. */
  | { kind: "incomplete" }
  /**
   * The user is back without an end. On Android they may only have looked at the app: `later` resolves
   * when the page leads back after all, with what is left to do.
   */
  | { kind: "cancelled"; later?: Promise<() => Promise<SsoOutcome>> };

/** Failures are objects as the kit throws them; see `clerkErrors`. */
export type ClerkKit = {
  /** Loads what the kit couldn't load at its start; fails with a `NetworkError`. */
  load(): Promise<void>;
  /** None until the kit has loaded. */
  client(): ClerkClient | undefined;
  /** Whether accounts may have passwords at all. */
  passwordSignInEnabled(): boolean;
  /** The id of the session that Clerk has made for this device, in use or not. */
  sessionId(): string | undefined;
  /** A token of the current session; with `force` a fresh one. */
  token(force: boolean): Promise<string | null>;
  activate(sessionId: string): Promise<void>;
  signOut(): Promise<void>;
  startSso(provider: SsoProvider): Promise<SsoOutcome>;
  /** Tells when the kit has loaded, and of whatever may change its answers. */
  onChange(listener: () => void): () => void;
};
