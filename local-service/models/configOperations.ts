/*
 * Connects the account calls to the models of the signed-in user. Most handlers change one thing
 * and then return the whole config, read after the change, so the caller needs no second request.
 * The calls for keys differ: adding and updating return what the key methods give back, and
 * removing returns nothing.
 */
import { defineOperations } from "../operation";
import { flag, requiredText } from "../params";

/** What the user changes of what pays for models. */
export const configOperations = defineOperations({
  "account.GetModelConfig": ({ models }, { user_id }) => models.of(user_id).config,

  "account.AddByok": ({ models }, { user_id }, params) => models.of(user_id).keys.add(params),

  "account.UpdateByok": ({ models }, { user_id }, params) =>
    models.of(user_id).updateKey(requiredText(params, "byok_id"), params),

  "account.RemoveByok": ({ models }, { user_id }, params) =>
    models.of(user_id).keys.remove(requiredText(params, "byok_id")),

  "account.SetByokFallback": ({ models, configuration }, { user_id }, params) => {
    // This switch is stored in the user's configuration, while the two fallback switches below are
    // fields of the models.
    configuration.of(user_id).change({ byok_fallback_to_platform: flag(params, "enabled") });
    return models.of(user_id).config;
  },

  "account.SetManagedFallback": ({ models }, { user_id }, params) => {
    // Held once, so that the change and the config returned come from the same user's models.
    const own = models.of(user_id);
    own.fallback = flag(params, "enabled");
    return own.config;
  },

  "account.SetAutoSourceFallback": ({ models }, { user_id }, params) => {
    const own = models.of(user_id);
    own.autoFallback = flag(params, "enabled");
    return own.config;
  },

  "account.RenameSubscription": ({ models }, { user_id }, params) => {
    const own = models.of(user_id);
    // A missing name becomes "" instead of being refused here, unlike the id, which is required.
    own.accounts.rename(requiredText(params, "account_id"), String(params.name ?? ""));
    return own.config;
  },

  "account.SetSubscriptionAssistantModel": ({ models }, { user_id }, params) => {
    const own = models.of(user_id);
    // The account is looked up before the model is read, and the change then carries its id, which
    // tells `change` which account is meant.
    const { account_id } = own.accounts.get(requiredText(params, "account_id"));
    own.accounts.change({ account_id, assistant_model: requiredText(params, "model") });
    return own.config;
  },

  "account.SetDefaultSubscription": ({ models }, { user_id }, params) => {
    const own = models.of(user_id);
    own.accounts.setDefault(requiredText(params, "account_id"));
    return own.config;
  },

  "account.DisconnectSubscription": ({ models }, { user_id }, params) => {
    const own = models.of(user_id);
    own.accounts.disconnect(requiredText(params, "account_id"));
    return own.config;
  },
});
