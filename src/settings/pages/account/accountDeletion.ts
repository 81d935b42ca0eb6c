import { createStore } from "zustand/vanilla";
import { ApiError, isCode } from "@/core/api/errors";
import { userAccount } from "@/data/account/account";
import { showToast } from "@/design/kit/overlays/toastStore";
import { t } from "@/i18n/t";
import { type Services, signedInService } from "@/services/services";
import { runAccountDeletion } from "./runAccountDeletion";

/** The service deletes no account without this word. */
const DELETE_ACCOUNT_CONFIRM = "delete_account" as const;

/**
 * The deletion of the signed-in user's account. It outlives the page that began it and ends with the
 * user's sign-in, so that it can't sign out whoever comes next.
 */
export class AccountDeletion {
  readonly store = createStore<{ running: boolean }>(() => ({ running: false }));

  constructor(private readonly services: Services) {}

  /** Ends with a sign-out, or with a toast that says why it failed. */
  run = async ({ withApple }: { withApple: boolean }): Promise<void> => {
    if (this.store.getState().running) return;
    const { auth } = this.services.platform;
    this.store.setState({ running: true });
    // The gateway may refuse the user before the service says that their account is gone.
    auth.expectSignOut(true);
    try {
      const outcome = await this.watch(withApple);
      if (outcome === "failed") this.fail(t("Couldn’t delete. Try again."));
      else await auth.signOut();
    } catch (error) {
      this.fail(
        isCode(error, "RATE_LIMITED")
          ? t("Too many attempts. Wait a moment and try again.")
          : t("Couldn’t delete. Try again."),
      );
    }
  };

  private watch(withApple: boolean) {
    const { api, runtime, scope } = this.services;
    return runAccountDeletion({
      appleCode: withApple ? appleReauthCode : undefined,
      start: async (apple_authorization_code) => {
        const { user_id } = await scope.get(userAccount).me();
        const request = { user_id, confirm: DELETE_ACCOUNT_CONFIRM, apple_authorization_code };
        return api.call("account.DeleteAccount", request);
      },
      status: async (operation_id) =>
        (await api.call("account.GetDataDeletion", { operation_id })).status,
      sleep: (ms) => new Promise((resolve) => runtime.scheduler.setTimeout(resolve, ms)),
      signedOut: (error) =>
        error instanceof ApiError &&
        (error.code === "UNAUTHENTICATED" || error.status === 401 || error.status === 403),
    });
  }

  private fail(text: string): void {
    this.services.platform.auth.expectSignOut(false);
    this.store.setState({ running: false });
    showToast(text);
  }
}

/** The kit that would ask Apple for a code isn't part of any build yet. */
const appleReauthCode = async (): Promise<string | undefined> => undefined;

/** One for each signed-in user. */
export const accountDeletion = signedInService({
  create: (services) => new AccountDeletion(services),
});
