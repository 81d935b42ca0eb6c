import { useAction } from "@/common/load/useAction";
import { useCloseScreen } from "@/common/navigation/useCloseScreen";
import { errReason } from "@/core/api/errors";
import type { SubscriptionAccount } from "@/core/contract/account";
import { ownValue } from "@/core/ownValue";
import { confirmAlert, showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { NAME_REFUSALS } from "../subscriptionAccounts";
import { useModelsChanged } from "../useModelConfig";

/** What the user has made of an account's fields; the name is a valid one when it is saved. */
type AccountDraft = { name: string; model?: string };

/** What can be done with a connected account. `reload` loads the configuration that it stands in. */
export function useAccountActions(
  account: SubscriptionAccount,
  draft: AccountDraft,
  reload: () => Promise<void>,
) {
  const { t, tf, errText } = useT();
  const { api } = useServices();
  const changed = useModelsChanged();
  const close = useCloseScreen();
  const { account_id, name: stored = "", assistant_model } = account;
  /** Ends once this page knows the change too, so that nothing is left to be saved. */
  const refresh = () => {
    changed();
    return reload();
  };

  const failed = t("Couldn’t save. Try again.");
  const whyNotRenamed = (error: unknown) => {
    const refusal = ownValue(NAME_REFUSALS, errReason(error) ?? "");
    return refusal ? t(refusal) : errText(error, failed);
  };

  const save = useAction(
    async () => {
      const name = draft.name.trim();
      const newModel = draft.model === assistant_model ? undefined : draft.model;
      if (name !== stored) await api.call("account.RenameSubscription", { account_id, name });
      if (newModel) {
        await api.call("account.SetSubscriptionAssistantModel", { account_id, model: newModel });
      }
      showToast(t("Saved"));
    },
    { failed: whyNotRenamed, after: refresh },
  );

  const makeDefault = useAction(
    async () => {
      await api.call("account.SetDefaultSubscription", { account_id });
      showToast(t("Saved"));
    },
    { failed, after: refresh },
  );

  const disconnect = useAction(
    async () => {
      const confirmed = await confirmAlert({
        title: tf("Disconnect {name}?", { name: stored }),
        message: t(
          "Existing sessions keep their source. New turns need another account or a reconnect.",
        ),
        confirm: t("Disconnect"),
        destructive: true,
      });
      if (!confirmed) return;
      const call = api.call("account.DisconnectSubscription", { account_id });
      await call.finally(changed);
      showToast(tf("Disconnected {name}", { name: stored }));
      return close();
    },
    { failed },
  );
  return { save, makeDefault, disconnect };
}
