import type { User } from "@/core/contract/account";

export type Account = Required<
  Pick<User, "user_id" | "display_name" | "email" | "workspace_id" | "login_methods" | "features">
> & {
  /** False for someone whom the gateway knows but the service doesn't admit. */
  admitted: boolean;
};

export class Accounts {
  private readonly byId = new Map<string, Account>();

  add(...accounts: Account[]): void {
    // Copies, since services in one process begin with the same records.
    for (const account of accounts) this.byId.set(account.user_id, { ...account });
  }

  /** The first is the one that signs in unless another is chosen. */
  get all(): Account[] {
    return [...this.byId.values()];
  }

  rename(userId: string, display_name: string): Account | undefined {
    const account = this.byId.get(userId);
    if (account) account.display_name = display_name;
    return account;
  }

  remove(userId: string): void {
    this.byId.delete(userId);
  }

  find(userId: string): Account | undefined {
    return this.byId.get(userId);
  }
}
