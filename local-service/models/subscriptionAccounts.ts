import type { SubscriptionAccount } from "@/core/contract/account";
import type { RateWindow } from "@/core/contract/catalog";
import type { SubscriptionAccountErrorReasonValues } from "@/core/contract/values/subscriptions";
import type { Random } from "../random";
import { ServiceError } from "../serviceError";

const MOST = 10;
const LONGEST_NAME = 32;

/** One user's subscriptions with outside providers. Their credentials lie on the user's cloud computer. */
export class SubscriptionAccounts {
  private accounts: readonly SubscriptionAccount[] = [];
  /** How much of each account is used. */
  readonly rateWindows = new Map<string, readonly RateWindow[]>();

  constructor(
    private readonly random: Random,
    /** Whether the cloud computer runs. Only there an account can be signed in or taken off. */
    readonly cloudRuns: () => boolean,
  ) {}

  get all(): readonly SubscriptionAccount[] {
    if (this.cloudRuns()) {
      for (const { account_id, disconnecting } of this.accounts) {
        if (disconnecting) this.drop(account_id);
      }
    }
    return this.accounts;
  }

  /** Whether the provider's accounts are as many as there may be. */
  isFull(provider: string): boolean {
    return this.all.filter((account) => account.provider === provider).length >= MOST;
  }

  get(id: string): SubscriptionAccount {
    const account = this.all.find(({ account_id }) => account_id === id);
    if (!account) throw new ServiceError("NOT_FOUND");
    return account;
  }

  /** One that has just been signed in. */
  add(fields: Partial<SubscriptionAccount>): void {
    const account: SubscriptionAccount = {
      account_id: this.random.id("sub"),
      state: "active",
      is_default: !this.all.some(({ provider }) => provider === fields.provider),
      ...fields,
    };
    this.accounts = [...this.accounts, account];
  }

  /** It has been signed in again. */
  heal(account_id: string): void {
    this.change({
      account_id,
      state: "active",
      state_unknown: undefined,
      disconnecting: undefined,
      login_origin: undefined,
    });
  }

  /** Sets these fields of the account with this id, if the user has it. */
  change(fields: SubscriptionAccount): void {
    this.accounts = this.accounts.map((account) =>
      account.account_id === fields.account_id ? { ...account, ...fields } : account,
    );
  }

  /** Refuses a name that no account could have; `own` is the account that is to bear it. */
  checkName(name: string, own?: string): void {
    if (!name.trim() || [...name.trim()].length > LONGEST_NAME) throw refusal("name_invalid");
    const taken = this.all.some(
      (account) =>
        account.account_id !== own && account.name?.toLowerCase() === name.trim().toLowerCase(),
    );
    if (taken) throw refusal("name_taken");
  }

  rename(id: string, name: string): void {
    this.get(id);
    this.checkName(name, id);
    this.change({ account_id: id, name: name.trim() });
  }

  setDefault(id: string): void {
    const { provider } = this.get(id);
    this.accounts = this.accounts.map((account) =>
      account.provider === provider
        ? { ...account, is_default: account.account_id === id }
        : account,
    );
  }

  /** While the cloud computer is stopped the account only waits to go. */
  disconnect(id: string): void {
    this.get(id);
    if (this.cloudRuns()) this.drop(id);
    else this.change({ account_id: id, disconnecting: true });
  }

  private drop(id: string): void {
    const gone = this.accounts.find(({ account_id }) => account_id === id);
    this.accounts = this.accounts.filter((account) => account !== gone);
    this.rateWindows.delete(id);
    const heir = this.accounts.find(({ provider }) => provider === gone?.provider);
    if (gone?.is_default && heir) this.change({ ...heir, is_default: true });
  }
}

/** What stands in the way of an account is told as the reason. */
export function refusal(reason: (typeof SubscriptionAccountErrorReasonValues)[number]) {
  const code = reason === "name_invalid" ? "INVALID_ARGUMENT" : "CONFLICT";
  return new ServiceError(code, { reason });
}
