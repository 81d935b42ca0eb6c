import type { LoginClient } from "@/config/brand";
import type { AuthEnv } from "@/config/sites";
import { within } from "@/core/api/abortable";
import { HttpAbortError, ZhEnError } from "@/core/api/errors";
import type { ZhEnMsg } from "@/core/pair";
import type { AuthPort, Runtime, WorkbenchToken } from "@/core/ports";
import { SerialQueue } from "@/core/serialQueue";
import { SharedWork } from "@/core/sharedWork";
import { guarded } from "../guarded";
import type { SecureKeyValue } from "../platform/storage/secureKeyValue";
import type { ClerkTokenSource } from "./clerkAuthorization";
import { GatewayHttp } from "./gatewayHttp";
import { GatewaySession } from "./gatewaySession";
import type { LoginResult } from "./loginResult";
import type { CryptoSource } from "./pkce";
import { type BrowserSignInOptions, type ResumableBrowser, SignInAttempts } from "./signInAttempts";
import { DEV_TOKEN_KEY, pagesKeyOf, refreshKeyOf, userKeyOf } from "./storedKeys";

const BEFORE_SIGN_OUT_MS = 8000;
const FORCED_REFRESHES = 3;
const FORCED_REFRESH_WINDOW_MS = 60_000;

export type MobileAuthOptions = {
  env: Pick<AuthEnv, "name" | "gatewayBase">;
  client: LoginClient;
  deviceId: () => string;
  deviceName: string;
  secure: SecureKeyValue;
  runtime: Pick<Runtime, "http" | "scheduler">;
  crypto: CryptoSource;
  /** For development builds: a token handed in may stand in for a sign-in. */
  allowDevToken?: boolean;
  /** Wall-clock milliseconds. */
  now?: () => number;
  /** Takes diagnostic lines. They hold no secrets. */
  log?: (line: string) => void;
};

type Hook = () => unknown;

/**
 * The app's one interface to who is signed in. Each `on…` method returns a function that
 * unregisters.
 */
export type MobileAuth = Required<AuthPort> & {
  /** Restores the sign-in of the last run. Call it before anything else. */
  restore(): Promise<boolean>;
  signedIn(): boolean;
  /** Known from the start on, also while no token can be had. */
  userId(): string | null;
  /**
   * Who is signed in, or was until the sign-in got lost or the gateway refused it. What they wrote
   * waits for them on the device. Nobody once a user has signed out, and whoever has signed in since in
   * another window of the browser.
   */
  lastUserId(): string | null;
  /** The token at hand, without asking for one. */
  peek(): WorkbenchToken | null;
  /** Always fails: the login screen starts a sign-in, by one of the next two. */
  signIn(): Promise<never>;
  /** None of the three rejects; a sign-in that succeeds has reached the listeners by then. */
  signInWithClerk(clerkToken: ClerkTokenSource): Promise<LoginResult>;
  signInWithBrowser(options: BrowserSignInOptions): Promise<LoginResult>;
  /** Goes on with a sign-in in the browser during which the system has ended the app. */
  resumeSignIn(browser: ResumableBrowser): Promise<LoginResult>;
  /** For development builds only; fails in any other. */
  signInWithToken(token: WorkbenchToken): Promise<void>;
  cancelSignIn(): void;
  signOut(): Promise<void>;
  /** Whether the gateway's refusal counts as the user's own sign-out, as while their account is deleted. */
  expectSignOut(expected: boolean): void;
  /** For what still needs the user's token. A sign-out waits for these a few seconds; a refusal by the gateway skips them. */
  onBeforeSignOut(hook: Hook): () => void;
  /** For what must end together with the sign-in. One runs after the other. */
  onSignOut(hook: Hook): () => void;
  /** Saves a credential that couldn't be stored before. */
  persist(): Promise<void>;
};

function register<T>(set: Set<T>, entry: T): () => void {
  set.add(entry);
  return () => {
    set.delete(entry);
  };
}

const NO_DEV_TOKEN_MSG: ZhEnMsg = {
  zh: "只有开发构建能用开发令牌登录",
  en: "Only a development build can sign in with a developer token",
};

const NO_SIGN_IN_MSG: ZhEnMsg = {
  zh: "移动端由登录页发起登录（useSignIn：Clerk 或浏览器授权），不走 AuthPort.signIn",
  en: "On a phone, signing in starts on the login screen",
};

async function storedDevToken(secure: SecureKeyValue): Promise<WorkbenchToken | null> {
  try {
    return JSON.parse((await secure.get(DEV_TOKEN_KEY)) ?? "null");
  } catch {
    return null;
  }
}

export function createMobileAuth(options: MobileAuthOptions): MobileAuth {
  const { env, secure, runtime, now = Date.now } = options;
  const { scheduler } = runtime;
  const userKey = userKeyOf(env.name);

  const changeListeners = new Set<(signedIn: boolean) => void>();
  const beforeSignOutHooks = new Set<Hook>();
  const signOutHooks = new Set<Hook>();
  const userKeyQueue = new SerialQueue();
  let rememberedUser: string | null = null;
  /** Held only while there is no sign-in at the gateway. */
  let devToken: WorkbenchToken | null = null;
  let forcedRefreshes: number[] = [];
  let signOutExpected = false;
  const signingOut = new SharedWork<void>();

  /** Also writes an id that is the same: another window may have deleted it since. */
  function remember(userId: string | null) {
    rememberedUser = userId;
    userKeyQueue
      .run(() => (userId ? secure.set(userKey, userId) : secure.delete(userKey)))
      .catch(() => {});
  }

  async function runSignOutHooks() {
    for (const hook of [...signOutHooks]) await guarded(hook);
  }

  async function onSessionChange(signedIn: boolean) {
    if (signedIn) remember(session.cached?.user_id ?? null);
    else {
      if (signOutExpected) remember(null);
      else rememberedUser = await storedUser();
      forcedRefreshes = [];
      void runSignOutHooks();
    }
    signOutExpected = false;
    tell(signedIn);
  }

  /**
   * Another window of the browser deletes the user's id when somebody signs out there, and stores that
   * of whoever signs in.
   */
  function storedUser(): Promise<string | null> {
    return userKeyQueue.run(() => secure.get(userKey)).catch(() => rememberedUser);
  }

  /** Does what another window of the browser has done: ends the sign-in, or takes over the next one. */
  async function followOtherWindow() {
    const before = rememberedUser;
    const userId = await storedUser();
    // Somebody who has signed in here meanwhile wasn't stored yet.
    if (!session.signedIn || userId === before || rememberedUser !== before) return;
    attempts.cancel();
    if (!userId) {
      await session.leave();
      return;
    }
    // A renewal under way here may be of their credential. If it came back to nobody it would be revoked.
    await secure.alone(async () => {});
    if (userId !== rememberedUser && (await session.restore())) tell(true);
  }

  function tell(signedIn: boolean) {
    for (const listener of [...changeListeners]) listener(signedIn);
  }

  const entryOf = (key: string) => ({
    get: () => secure.get(key),
    set: (text: string) => secure.set(key, text),
    delete: () => secure.delete(key),
  });

  async function dropDevToken() {
    devToken = null;
    await secure.delete(DEV_TOKEN_KEY);
  }

  const gateway = {
    http: new GatewayHttp(env.gatewayBase, runtime, now),
    client: options.client,
    deviceId: options.deviceId,
    now,
    log: (line: string) => options.log?.(`[auth] ${line}`),
  };
  const session = new GatewaySession({
    ...gateway,
    store: { ...entryOf(refreshKeyOf(env.name)), alone: (work) => secure.alone(work) },
    onChange: onSessionChange,
  });
  const attempts = new SignInAttempts({
    ...gateway,
    session,
    deviceName: options.deviceName,
    pagesStore: entryOf(pagesKeyOf(env.name)),
    scheduler,
    crypto: options.crypto,
  });

  const looks = new SerialQueue();
  secure.onOtherWindow(() => void looks.run(followOtherWindow));

  async function sessionToken(force: boolean): Promise<WorkbenchToken | null> {
    if (!session.signedIn) return devToken;
    const asker = rememberedUser;
    const token = await session.getToken(force);
    if (!token || !session.signedIn) return token;
    const another = rememberedUser !== null && rememberedUser !== token.user_id;
    if (token.user_id !== rememberedUser) remember(token.user_id);
    // Another window of the browser has signed in somebody else, who takes over here too.
    if (another) tell(true);
    // The user who was signed in before asked for this token. Their request must not be sent in the
    // name of the new one.
    if (asker !== null && asker !== token.user_id) throw new HttpAbortError();
    return token;
  }

  async function runBeforeSignOut() {
    if (beforeSignOutHooks.size === 0) return;
    const hooks = () => Promise.all([...beforeSignOutHooks].map(guarded));
    await within(scheduler, BEFORE_SIGN_OUT_MS, hooks).catch(() => {});
  }

  async function signOut() {
    signOutExpected = session.signedIn;
    if (session.signedIn || devToken) await runBeforeSignOut();
    attempts.cancel();
    if (session.signedIn) {
      await session.signOut();
      return;
    }
    const wasSignedIn = devToken !== null;
    await dropDevToken();
    await runSignOutHooks();
    if (wasSignedIn) tell(false);
  }

  return {
    mode: "token",
    getToken: () => sessionToken(false),

    async refresh(rejected) {
      if (!session.signedIn) return false;
      const held = session.cached;
      const old = rejected ?? held;
      // Another caller may have renewed the rejected token meanwhile.
      if (
        rejected &&
        held &&
        held.access_token !== rejected.access_token &&
        held.expires_at > now()
      )
        return true;
      const token = await sessionToken(true);
      return token !== null && token.access_token !== old?.access_token;
    },

    onUnauthenticated() {
      if (!session.signedIn) {
        if (devToken) void guarded(dropDevToken).then(() => tell(false));
        return;
      }
      const time = now();
      forcedRefreshes = forcedRefreshes.filter((at) => time - at < FORCED_REFRESH_WINDOW_MS);
      if (forcedRefreshes.length >= FORCED_REFRESHES) return;
      forcedRefreshes.push(time);
      // If the gateway refuses as well, this signs the user out.
      sessionToken(true).catch(() => {});
    },

    // Pressed again while the hooks take their time, it must not end the sign-in that comes next.
    signOut: () => signingOut.join(signOut),
    expectSignOut(expected) {
      signOutExpected = expected;
    },

    async restore() {
      // In this order, so that a look notices whoever signs in in another window in between.
      rememberedUser = await secure.get(userKey).catch(() => null);
      if (await session.restore()) return true;
      if (options.allowDevToken) devToken = await storedDevToken(secure);
      return devToken !== null;
    },

    async signInWithToken(token) {
      if (!options.allowDevToken) throw new ZhEnError(NO_DEV_TOKEN_MSG);
      if (session.signedIn) await session.signOut();
      devToken = token;
      await secure.set(DEV_TOKEN_KEY, JSON.stringify(token));
      tell(true);
    },

    signedIn: () => session.signedIn || devToken !== null,
    userId: () =>
      session.signedIn ? (session.cached?.user_id ?? rememberedUser) : (devToken?.user_id ?? null),
    lastUserId: () => rememberedUser,
    peek: () => (session.signedIn ? session.cached : devToken),
    signIn: () => Promise.reject(new ZhEnError(NO_SIGN_IN_MSG)),
    async signInWithClerk(clerkToken) {
      if (devToken) await guarded(dropDevToken);
      return attempts.withClerk(clerkToken);
    },
    async signInWithBrowser(browserOptions) {
      if (devToken) await guarded(dropDevToken);
      return attempts.withBrowser(browserOptions);
    },
    resumeSignIn: (browser) => attempts.resume(browser),
    cancelSignIn: () => attempts.cancel(),
    persist: () => session.persistUnsaved(),
    onChange: (listener) => register(changeListeners, listener),
    onBeforeSignOut: (hook) => register(beforeSignOutHooks, hook),
    onSignOut: (hook) => register(signOutHooks, hook),
  };
}
