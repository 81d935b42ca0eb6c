import { ClerkFailure } from "./clerkErrors";
import type { ClerkKit, ClerkSignIn, ClerkSignUp } from "./clerkKit";

/** The one address that has an account; every other is new and becomes the second user. */
const KNOWN_ADDRESS = "mara@example.com";
const KNOWN_USER = "usr_mara";
const NEW_USER = "usr_jonas";

const WRONG_CODE = "000000";
const WRONG_PASSWORD = "wrong";

/**
 * A make-believe Clerk for a browser on the local service, whose gateway takes its tokens. No mail
 * is sent: any six digits but 000000 are the right code, any password but "wrong" is the right one.
 */
export function createFakeClerkKit(pause: () => Promise<void>): ClerkKit {
  const listeners = new Set<() => void>();
  let user: string | undefined;

  const change = (next?: string) => {
    user = next;
    for (const listener of listeners) listener();
  };
  /** Like the real one, it lets nobody sign in beside somebody. */
  const begin = async () => {
    await pause();
    if (user) throw new ClerkFailure("session_exists");
  };
  const checkCode = async (code: string) => {
    await pause();
    if (code === WRONG_CODE) throw new ClerkFailure("form_code_incorrect");
  };

  /** A session's id is the user it is for. */
  const signIn = (createdSessionId: string | null): ClerkSignIn => {
    const again = async () => {
      await pause();
      return signIn(null);
    };
    const attempt = async ({ code }: { code: string }) => {
      await checkCode(code);
      return signIn(KNOWN_USER);
    };
    const factors = [{ strategy: "email_code", emailAddressId: "idn_mara" }];
    return {
      status: createdSessionId ? "complete" : "needs_first_factor",
      createdSessionId,
      reload: async () => signIn(createdSessionId),
      supportedFirstFactors: factors,
      supportedSecondFactors: factors,
      prepareFirstFactor: again,
      attemptFirstFactor: attempt,
      prepareSecondFactor: again,
      attemptSecondFactor: attempt,
    };
  };
  const signUp = (createdSessionId: string | null): ClerkSignUp => ({
    status: createdSessionId ? "complete" : "missing_requirements",
    createdSessionId,
    reload: async () => signUp(createdSessionId),
    async prepareEmailAddressVerification() {
      await pause();
      return signUp(null);
    },
    async attemptEmailAddressVerification({ code }) {
      await checkCode(code);
      return signUp(NEW_USER);
    },
  });

  return {
    load: async () => {},
    client: () => ({
      signIn: {
        async create(params) {
          await begin();
          if (params.identifier !== KNOWN_ADDRESS) {
            throw new ClerkFailure("form_identifier_not_found");
          }
          if (params.strategy === "email_code") return signIn(null);
          if (params.password === WRONG_PASSWORD) throw new ClerkFailure("form_password_incorrect");
          return signIn(KNOWN_USER);
        },
      },
      signUp: {
        async create({ emailAddress }) {
          await begin();
          if (emailAddress === KNOWN_ADDRESS) throw new ClerkFailure("form_identifier_exists");
          return signUp(null);
        },
      },
    }),
    passwordSignInEnabled: () => true,
    sessionId: () => user,
    token: async () => (user ? `clerk_${user}` : null),
    activate: async (sessionId) => change(sessionId),
    signOut: async () => change(),
    async startSso() {
      await begin();
      return { kind: "session", sessionId: KNOWN_USER };
    },
    onChange(listener) {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
  };
}
