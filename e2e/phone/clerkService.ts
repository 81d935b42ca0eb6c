import { createServer, type IncomingMessage, type Server, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";

const HOUR_S = 3600;

const base64Url = (value: object) => Buffer.from(JSON.stringify(value)).toString("base64url");
/** A token of which Clerk's kit reads the first two parts, the gateway the last. */
function token(): string {
  const now = Math.floor(Date.now() / 1000);
  const claims = { sid: "sess_1", iat: now, exp: now + HOUR_S };
  return [base64Url({ alg: "none" }), base64Url(claims), "clerk_usr_mara"].join(".");
}

const SESSION = { id: "sess_1", status: "active", user: { id: "user_mara" } };

/** What a sign-in or sign-up has come to. Both end by making the session. */
type Attempt = { id: string; status: string; created_session_id: string | null };

/**
 * Clerk's own service, as far as its kit asks here. Google and every code let in whoever asks, and while
 * somebody is in, nobody signs in again.
 */
export class ClerkService {
  static readonly host = "clerk.corvane.example";
  /** Whether Google's user is new here. */
  isNewUser = false;
  /** Whether a new account takes consent to the site's terms. */
  demandsConsent = false;
  /** Whether Google's last page asked who it is. By itself it lets in whoever was the last. */
  askedForAccount = false;
  /** Requests that are carried out, and whose replies get lost. */
  losesReplyTo?: RegExp;
  /** The next such request stays on its way until `release`. */
  holds?: RegExp;
  release?: () => void;

  private readonly server: Server;
  private readonly asked: string[] = [];
  private sessions: (typeof SESSION)[] = [];
  private begun = 0;
  private signIn = this.newSignIn();
  private signUp: (Attempt & { missing_fields: string[] }) | null = null;

  private constructor() {
    this.server = createServer((request, reply) => void this.answer(request, reply));
  }

  static async start(): Promise<ClerkService> {
    const service = new ClerkService();
    await new Promise<void>((resolve) => service.server.listen(0, "127.0.0.1", resolve));
    return service;
  }

  get url(): string {
    return `http://127.0.0.1:${(this.server.address() as AddressInfo).port}`;
  }

  /** How many requests had this in their address. */
  timesAsked(part: string): number {
    return this.asked.filter((address) => address.includes(part)).length;
  }

  close(): void {
    this.server.close();
  }

  private async answer(request: IncomingMessage, reply: ServerResponse): Promise<void> {
    const url = new URL(request.url ?? "", this.url);
    this.asked.push(request.url ?? "");
    let body = "";
    for await (const piece of request) body += piece;
    const { pathname, searchParams } = url;
    if (pathname.startsWith("/google/")) {
      this.passGoogle(pathname.slice("/google/".length));
      reply.writeHead(302, { Location: "corvane://sso-callback?rotating_token_nonce=once" }).end();
      return;
    }
    if (this.holds?.test(request.url ?? "")) {
      this.holds = undefined;
      await new Promise<void>((resolve) => {
        this.release = resolve;
      });
    }
    const method = searchParams.get("_method") ?? request.method ?? "";
    const response = this.respond(`${method} ${pathname}`, new URLSearchParams(body));
    if (this.losesReplyTo?.test(request.url ?? "")) {
      reply.destroy();
      return;
    }
    reply.writeHead(response ? 200 : 400, {
      "Content-Type": "application/json",
      Authorization: token(),
    });
    const refusal = { errors: [{ code: "session_exists" }] };
    reply.end(JSON.stringify(response ? { response, client: this.client } : refusal));
  }

  /** None for what Clerk refuses to whoever is in. */
  private respond(asked: string, fields: URLSearchParams): object | undefined {
    const [what = ""] = /sign_(in|up)s.*/.exec(asked) ?? [];
    if (what && !asked.startsWith("GET") && this.sessions.length > 0) return undefined;
    if (asked === "DELETE /v1/client/sessions") this.sessions = [];
    if (asked === "POST /v1/client/sign_ins") {
      this.signIn = this.newSignIn();
      this.askedForAccount = fields.get("oidc_prompt") === "select_account";
    }
    if (what.endsWith("/attempt_first_factor")) this.admit(this.signIn);
    if (what.startsWith("sign_ups")) {
      this.signUp ??= {
        id: "sua_1",
        status: "missing_requirements",
        created_session_id: null,
        missing_fields: this.demandsConsent ? ["legal_accepted"] : [],
      };
      if (fields.get("legal_accepted") === "true") this.signUp.missing_fields = [];
      if (this.signUp.missing_fields.length === 0) this.admit(this.signUp);
      return this.signUp;
    }
    if (what) return this.signIn;
    if (asked.endsWith("/environment")) return { id: "env_corvane" };
    return asked.endsWith("/touch") ? this.session : this.client;
  }

  /** Each sign-in has a page of its own at Google. */
  private newSignIn() {
    this.begun += 1;
    const id = `sia_${this.begun}`;
    return {
      id,
      status: "needs_first_factor",
      created_session_id: null as string | null,
      supported_first_factors: [{ strategy: "email_code", email_address_id: "idn_mara" }],
      first_factor_verification: {
        status: "unverified",
        external_verification_redirect_url: `https://${ClerkService.host}/google/${id}`,
      },
    };
  }

  private passGoogle(signInId: string): void {
    if (this.isNewUser) this.signIn.first_factor_verification.status = "transferable";
    else if (signInId === this.signIn.id) this.admit(this.signIn);
    // The page of an earlier attempt lets its user in all the same.
    else this.sessions = [this.session];
  }

  private admit(attempt: Attempt): void {
    this.sessions = [this.session];
    attempt.status = "complete";
    attempt.created_session_id = SESSION.id;
  }

  private get session() {
    return { ...SESSION, last_active_token: { jwt: token() } };
  }

  private get client() {
    return {
      id: "client_phone",
      sign_in: this.signIn,
      sign_up: this.signUp,
      sessions: this.sessions,
    };
  }
}
