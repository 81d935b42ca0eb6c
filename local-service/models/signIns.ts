import { hasEnded, type SubscriptionLogin } from "@/core/contract/subscriptionLogin";
import { secret } from "../accounts/tokens";
import { MINUTE, type ServiceClock } from "../clock";
import type { Language } from "../language";
import { ServiceError } from "../serviceError";
import { refusal } from "./subscriptionAccounts";

const SIGN_IN_MS = 5 * MINUTE;

/** What the provider's page leads back to in the browser, on the computer that signs in. */
const LOOPBACK = "http://localhost:1455/auth/callback";

/** How somebody proves to the cloud computer that they allowed it on the provider's page. */
type SignInProof =
  /** By entering the computer's code on the page; then nothing has to be brought back. */
  | "user_code"
  /** By pasting the code that the page shows. */
  | "code"
  /** By pasting the address to which the page leads. */
  | "address";

export type SignIn = {
  userId: string;
  /** The stored account that is connected again. */
  accountId?: string;
  proof: SignInProof;
  expiresAt: number;
  /** What has to be pasted, once it was allowed. */
  pasted?: string;
  /** In which the page was shown. */
  language: Language;
  /** As the app is told. */
  login: SubscriptionLogin;
};

const WRONG_PASTE = {
  address: {
    en: "That isn’t the address that the browser showed. Copy all of it.",
    zh: "这不是浏览器中显示的地址，请完整复制。",
  },
  code: {
    en: "That isn’t the code that the page showed. Copy it again.",
    zh: "这不是页面上显示的代码，请重新复制。",
  },
};

export type NewSignIn = Pick<SignIn, "userId" | "accountId"> & { provider: string; name?: string };

/** Sign-ins with outside providers, of all users; each has one open at a time. */
export class SignIns {
  private readonly byId = new Map<string, SignIn>();

  constructor(private readonly clock: ServiceClock) {}

  /** `origin` is where the page is reached that stands in for the provider's. */
  begin({ userId, accountId, provider, name }: NewSignIn, origin: string): SignIn {
    if (this.openOf(userId)) throw refusal("login_in_progress");
    const login_id = secret("login");
    const bringsCode = provider === "claude" ? "code" : "address";
    const proof = provider === "chatgpt" && !accountId ? "user_code" : bringsCode;
    const signIn: SignIn = {
      userId,
      accountId,
      proof,
      language: "en",
      expiresAt: this.clock.wall() + SIGN_IN_MS,
      login: {
        login_id,
        provider,
        name,
        status: "awaiting_user",
        verification_url: `${origin}/subscription-sign-in/${login_id}`,
        user_code: proof === "user_code" ? userCode() : undefined,
      },
    };
    this.byId.set(login_id, signIn);
    return signIn;
  }

  /** Also one that has ended. */
  find(id: string): SignIn | undefined {
    const signIn = this.byId.get(id);
    if (signIn && !hasEnded(signIn.login) && signIn.expiresAt <= this.clock.wall()) {
      this.change(signIn, { status: "expired" });
    }
    return signIn;
  }

  of(userId: string, id: string): SignIn {
    const signIn = this.find(id);
    if (signIn?.userId !== userId) throw new ServiceError("NOT_FOUND");
    return signIn;
  }

  openOf(userId: string): SignIn | undefined {
    return [...this.byId.keys()]
      .map((id) => this.find(id))
      .find((signIn) => signIn?.userId === userId && !hasEnded(signIn.login));
  }

  /** Nothing for a page that can't be used any more. */
  underWay(id: string): SignIn | undefined {
    const signIn = this.find(id);
    return signIn && !hasEnded(signIn.login) ? signIn : undefined;
  }

  /** The person allowed it on the page, and has to bring something back to the app. */
  askForPaste(signIn: SignIn): string {
    const code = secret("code");
    signIn.pasted = signIn.proof === "address" ? `${LOOPBACK}?code=${code}` : code;
    this.change(signIn, { status: "awaiting_code" });
    return signIn.pasted;
  }

  end(signIn: SignIn, status: "succeeded" | "failed" | "expired" | "cancelled") {
    if (!hasEnded(signIn.login)) this.change(signIn, { status });
  }

  /** Refuses what was pasted, and says so in the sign-in too. */
  refusePaste(signIn: SignIn): never {
    const wrong = signIn.proof === "address" ? "address" : "code";
    this.change(signIn, { error: WRONG_PASTE[wrong][signIn.language] });
    throw new ServiceError("INVALID_ARGUMENT", { reason: "invalid_callback" });
  }

  expireAll(): void {
    for (const signIn of this.byId.values()) this.end(signIn, "expired");
  }

  private change(signIn: SignIn, fields: Partial<SubscriptionLogin>): void {
    signIn.login = { ...signIn.login, ...fields };
  }
}

/** To be typed by hand, so without letters that look alike. */
const userCode = () =>
  Array.from(
    secret("")
      .toUpperCase()
      .replace(/[^A-HJ-NP-Z2-9]/g, ""),
  )
    .slice(0, 8)
    .join("")
    .replace(/^.{4}/, "$&-");
