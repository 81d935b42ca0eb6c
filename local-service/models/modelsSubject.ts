/*
 * Joins the model catalogue, each user's model state and the sign-ins to the local service. Its
 * own catalogue calls are merged with the operations of three other modules. Most of them read
 * constant lists; ListModelChoices alone goes to the user's Models and so depends on plan, keys
 * and accounts. The troubles change the state of all users at once, to bring about conditions that
 * clients must cope with.
 */
import type { SubscriptionAccount } from "@/core/contract/account";
import type { CatalogModel, CredentialSource, RateWindow } from "@/core/contract/catalog";
import type { LocalService } from "../localService";
import { defineOperations } from "../operation";
import { optionalText, requiredText } from "../params";
import { PerUser } from "../perUser";
import type { Subject } from "../subject";
import { seedBusyModels } from "./busyModels";
import { configOperations } from "./configOperations";
import { discoveryOperations } from "./discovery";
import { HARNESSES, harnessOfVendor, MANIFESTS } from "./harnesses";
import { Models, SUBSCRIPTION_VENDORS } from "./models";
import { OFFERED_MODELS, type OfferedModel } from "./offeredModels";
import { signInOperations } from "./signInOperations";
import { signInPages } from "./signInPage";
import { SignIns } from "./signIns";

const catalogOperations = defineOperations({
  "catalog.ListManifests": () => ({ items: MANIFESTS }),

  "catalog.GetEffectiveCapabilities": (_service, _account, params) => {
    const wanted = optionalText(params, "harness");
    return {
      items: HARNESSES.filter(({ harness }) => !wanted || harness === wanted).map(
        ({ harness, capabilities }) => ({ harness, capabilities }),
      ),
    };
  },

  "catalog.ListModelChoices": ({ models }, { user_id }, params) =>
    models.of(user_id).choices(requiredText(params, "harness")),

  "catalog.ListModels": (_service, _account, params) => {
    // Goes by the vendor's own harness: "codex" gets OpenAI's models, and "pi" those of every
    // vendor but Anthropic and OpenAI.
    const harness = optionalText(params, "harness");
    // Can only be applied after catalogModel, which works out the sources. "user_subscription"
    // leaves just the models of Anthropic and OpenAI.
    const source = optionalText(params, "credential_source");
    return {
      items: OFFERED_MODELS.filter(({ vendor }) => !harness || harnessOfVendor(vendor) === harness)
        .map(catalogModel)
        .filter(({ credential_sources }) => !source || credential_sources?.includes(source)),
    };
  },
});

/**
 * Tells what could pay for a model in general, whatever this user has. "gpt-6" is OpenAI's, so
 * "chatgpt" gives access and "user_subscription" joins the two service sources; "grok-6" has those
 * two only.
 */
function catalogModel(model: OfferedModel): CatalogModel {
  const { name, display_name, vendor, status, recommended, recommended_rank } = model;
  const subscription_access = Object.keys(SUBSCRIPTION_VENDORS)
    .filter((provider) => SUBSCRIPTION_VENDORS[provider] === vendor)
    .map((provider) => ({ provider }));
  const credential_sources: CredentialSource[] = ["managed_quota_key", "gateway_issued"];
  if (subscription_access.length > 0) credential_sources.push("user_subscription");
  return {
    name,
    display_name,
    vendor,
    status,
    recommended,
    recommended_rank,
    subscription_access,
    credential_sources,
  };
}

type AccountTrouble = SubscriptionAccount & { rate_windows?: readonly RateWindow[] };

const modelsOfAll = ({ accounts, models }: LocalService) =>
  accounts.all.map(({ user_id }) => models.of(user_id));

export const modelsSubject: Subject<{ models: PerUser<Models>; signIns: SignIns }> = {
  create: (service) => ({
    models: new PerUser((userId) => {
      // A function rather than a value, so that each call sees the computers as they are then. A
      // status read once here would go stale when a machine stops or starts.
      const cloudRuns = () =>
        service.machines
          .of(userId)
          .all.some(({ kind, status }) => kind === "cloud_vm" && status === "online");
      return new Models(service.plan.of(userId), service.random, cloudRuns);
    }),
    signIns: new SignIns(service.clock),
  }),

  operations: {
    ...catalogOperations,
    ...configOperations,
    ...discoveryOperations,
    ...signInOperations,
  },

  seed: { busy: seedBusyModels },

  routes: signInPages,

  troubles: {
    expireSignIns: ({ signIns }, _now: true) => signIns.expireAll(),

    // Names an account but no user, so the change is put to every user's accounts. The rate
    // windows are split off because they live in a map of their own, by account id. Left out, the
    // earlier ones stay; an empty list replaces them.
    subscription(service, { rate_windows, ...fields }: AccountTrouble) {
      for (const { accounts } of modelsOfAll(service)) {
        accounts.change(fields);
        if (rate_windows) accounts.rateWindows.set(fields.account_id, rate_windows);
      }
    },

    modelsFallback(service, _now: true) {
      // Also marks the key of a user without a paid plan, where it shows only once a plan is paid
      // for.
      for (const { planKey } of modelsOfAll(service)) planKey.fallBack();
    },
  },
};
