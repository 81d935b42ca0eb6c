import { createStore } from "zustand/vanilla";
import type { ApiClient } from "@/core/api/apiClient";
import { errReason, isCode } from "@/core/api/errors";
import { hasEnded, type SubscriptionLogin } from "@/core/contract/subscriptionLogin";
import type { Scheduler } from "@/core/ports";
import type { ConfirmAlert } from "@/design/kit/overlays/confirmRequest";
import type { PromptRequest } from "@/design/kit/overlays/usePrompt";
import { errText, t, tf } from "@/i18n/t";
import { textKey } from "@/i18n/textKey";
import { NAME_REFUSALS } from "../subscriptionAccounts";
import { providerName } from "../subscriptionProviders";
import { startLoginPoll } from "./loginPoll";
import type { OpenSignIn } from "./openSignIn";

/** Where ChatGPT's sign-in page leads back to, on the computer that asked for it. */
const LOOPBACK_ADDRESS = "http://localhost:1455/";

export type SignInRequest = {
  provider: string;
  /** A stored account that is connected again. */
  accountId?: string;
  /** What a new account is called. */
  name?: string;
};

export type SignInState = {
  /** The last that is known of the sign-in. */
  login?: SubscriptionLogin;
  /** From the person's consent until the sign-in ends. */
  waiting: boolean;
  /** The service can't be asked how the sign-in stands; it goes on after `retry`. */
  stalled: boolean;
};

type Ports = {
  api: Pick<ApiClient, "call">;
  scheduler: Pick<Scheduler, "setTimeout" | "clearTimeout">;
  /** The wall clock. */
  now?: () => number;
  confirm: ConfirmAlert;
  /** Asks for a text; without a request the open question goes away. */
  prompt: (request: PromptRequest | null) => void;
  openExternal: (address: string) => void;
  open: OpenSignIn;
  onDone: (login: SubscriptionLogin) => void;
  /** Gets a text for the user. */
  onError: (text: string) => void;
};

const IDLE: SignInState = { login: undefined, waiting: false, stalled: false };

/**
 * One sign-in at a time with a provider of subscriptions. The person signs in on the cloud computer,
 * in the phone's browser, and may have to bring an address or a code back from there.
 */
export class SubscriptionSignIn {
  readonly store = createStore<SignInState>(() => IDLE);
  /** The sign-in that goes on at the service. */
  private current?: SubscriptionLogin;
  private poll?: { stop(): void };
  private asking = false;
  /** Raised by each start and cancel: what belongs to an earlier one changes nothing any more. */
  private generation = 0;
  /** The sign-in whose page has been opened. */
  private opened?: string;
  /** The sign-in and the error for which a code was last asked. */
  private prompted?: string;
  /** A code that didn't get through to the service. */
  private unsent?: string;

  constructor(private readonly ports: Ports) {}

  async start(request: SignInRequest): Promise<void> {
    if (this.asking || this.store.getState().waiting) return;
    this.generation += 1;
    const { generation } = this;
    this.asking = true;
    const agreed = await this.askForConsent(request.provider);
    this.asking = false;
    if (!agreed || generation !== this.generation) return;

    this.store.setState({ ...IDLE, waiting: true });
    let login: SubscriptionLogin;
    try {
      login = await this.begin(request);
    } catch (error) {
      if (generation !== this.generation) return;
      this.store.setState({ waiting: false });
      this.ports.onError(loginErrorText(error));
      return;
    }
    if (generation !== this.generation) {
      void this.cancelAtService(login);
      return;
    }
    this.current = login;
    // First, since the system may close the app as soon as the browser is open.
    await this.ports.open.remember(login.login_id);
    if (generation !== this.generation) return;
    this.apply(login);
    this.follow();
  }

  /** Asks again how the sign-in stands, after that had failed too often. */
  retry = (): void => this.follow();

  /** Leads to the provider's page again, which may have been closed too early. */
  reopenPage = (): void => {
    const { verification_url } = this.current ?? {};
    if (!verification_url) return;
    // What it gives now is asked for as after the first time.
    this.prompted = undefined;
    this.unsent = undefined;
    this.ports.openExternal(verification_url);
  };

  /** Asks again for what the page gave. */
  reopenPrompt = (): void => {
    if (this.current) this.askForCode(this.current);
  };

  cancel = (): void => {
    this.generation += 1;
    const login = this.end();
    this.store.setState(IDLE);
    if (login) void this.cancelAtService(login);
  };

  private async begin(request: SignInRequest): Promise<SubscriptionLogin> {
    const { api, open } = this.ports;
    const { provider, accountId, name } = request;
    const ask = () =>
      api.call("account.StartSubscriptionLogin", {
        provider,
        accept_terms: true,
        ...(accountId ? { account_id: accountId } : { new_account: true, name: name || undefined }),
      });
    try {
      return await ask();
    } catch (error) {
      const left = errReason(error) === "login_in_progress" ? await open.find() : undefined;
      if (!left) throw error;
      // It was left without the service hearing of it.
      await this.cancelAtService({ login_id: left });
      return ask();
    }
  }

  private askForConsent(provider: string): Promise<boolean> {
    return this.ports.confirm({
      title: tf("Connect {name}?", { name: providerName(provider) }),
      message: t(
        "You sign in on your own cloud computer. The credential stays on that computer and the platform doesn’t keep it. Anthropic and OpenAI each have terms for subscription use; Claude subscriptions are for personal use only.",
      ),
      confirm: t("Agree and continue"),
    });
  }

  private follow(): void {
    this.poll?.stop();
    this.store.setState({ stalled: false });
    const login_id = this.current?.login_id;
    if (!login_id) return;
    const isCurrent = () => this.current?.login_id === login_id;
    const { api, scheduler, now, onError } = this.ports;
    this.poll = startLoginPoll({
      scheduler,
      now,
      fetch: () => api.call("account.GetSubscriptionLogin", { login_id }),
      onResult: (login) => {
        this.apply(login);
        return isCurrent();
      },
      onStall: () => {
        if (!isCurrent()) return;
        this.store.setState({ stalled: true });
        onError(t("Couldn’t check the sign-in status."));
      },
      onTimeout: () => {
        if (!isCurrent()) return;
        this.cancel();
        onError(t("The sign-in link expired. Try again."));
      },
    });
  }

  /** Takes what the service says of the sign-in; of one that has ended or was cancelled, nothing. */
  private apply(login: SubscriptionLogin): void {
    const { login_id, status = "", verification_url, error = "" } = login;
    if (this.current?.login_id !== login_id) return;
    this.current = login;
    this.store.setState({ login });
    if (hasEnded(login)) {
      this.end();
      void this.ports.open.forget(login_id);
      this.store.setState({ waiting: false, stalled: false });
      if (status === "succeeded") this.ports.onDone(login);
      else if (status !== "cancelled") this.ports.onError(error || t(endText(status)));
    } else if (status === "awaiting_user" && verification_url && this.opened !== login_id) {
      this.opened = login_id;
      this.ports.openExternal(verification_url);
    } else if (status === "awaiting_code" && this.prompted !== `${login_id}:${error}`) {
      this.prompted = `${login_id}:${error}`;
      this.askForCode(login);
    }
  }

  private askForCode(login: SubscriptionLogin): void {
    this.ports.prompt({
      title: t(pasteText(login)),
      message:
        login.error ||
        (bringsAddress(login)
          ? tf(
              "Copy the whole address that starts with {address} from the browser’s address bar.",
              { address: LOOPBACK_ADDRESS },
            )
          : t("Paste the code shown after you authorize.")),
      value: this.unsent,
      confirm: t("Continue"),
      onSubmit: (text) => void this.submit(login, text.trim()),
    });
  }

  private async submit(login: SubscriptionLogin, code: string): Promise<void> {
    if (!code) return;
    const { login_id } = login;
    const { api, onError } = this.ports;
    this.unsent = undefined;
    try {
      this.apply(await api.call("account.SubmitSubscriptionLoginCode", { login_id, code }));
    } catch (error) {
      if (this.current?.login_id !== login_id) return;
      // Asked again with the next answer, whatever that says.
      this.prompted = undefined;
      if (errReason(error) !== "invalid_callback") {
        this.unsent = code;
        onError(errText(error, t(NOT_CONNECTED)));
      } else if (bringsAddress(login)) {
        onError(
          tf("Copy the whole address that starts with {address}", { address: LOOPBACK_ADDRESS }),
        );
      } else onError(t("Paste the code shown after you authorize."));
    }
  }

  /** Lets go of the sign-in, and gives what was last known of it. */
  private end(): SubscriptionLogin | undefined {
    const login = this.current;
    this.current = undefined;
    this.unsent = undefined;
    this.poll?.stop();
    this.ports.prompt(null);
    return login;
  }

  /** It would expire by itself, but until then no other could begin. */
  private async cancelAtService(login: SubscriptionLogin): Promise<void> {
    if (hasEnded(login)) return;
    const { api, open } = this.ports;
    const { login_id } = login;
    try {
      await api.call("account.CancelSubscriptionLogin", { login_id });
      await open.forget(login_id);
    } catch {
      // The next start sees to it.
    }
  }
}

/** What has to be brought back from ChatGPT's page is an address, from others a code. */
const bringsAddress = ({ provider }: SubscriptionLogin) => provider === "chatgpt";

/** What the person is asked to do with it, for `t`. */
export const pasteText = (login: SubscriptionLogin) =>
  bringsAddress(login) ? textKey("Paste the address") : textKey("Paste the code");

const NOT_CONNECTED = textKey("Couldn’t connect. Try again.");

const endText = (status: string) =>
  status === "expired" ? textKey("The sign-in link expired. Try again.") : NOT_CONNECTED;

const REFUSALS: ReadonlyMap<string | undefined, string> = new Map([
  ...Object.entries(NAME_REFUSALS),
  ["login_in_progress", textKey("Another sign-in is in progress. Finish or cancel it first.")],
  ["account_limit", textKey("You can connect up to 10 accounts per provider")],
  ["runtime_outdated", textKey("Update the cloud computer to add more accounts")],
]);

/** Why a sign-in can't begin. */
export function loginErrorText(error: unknown): string {
  const refusal = REFUSALS.get(errReason(error));
  if (refusal) return t(refusal);
  if (isCode(error, "ENV_NOT_READY")) return t("Start your cloud computer first");
  return errText(error, t(NOT_CONNECTED));
}
