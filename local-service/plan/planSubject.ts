/*
 * Keeps one plan for each user and answers the calls about balance, subscription, quota and cloud
 * computer from it, so that they can't contradict each other. The tiers are shared by all the
 * plans.
 */
import { leila, mara } from "../accounts/people";
import { defineOperations } from "../operation";
import { PerUser } from "../perUser";
import { ServiceError } from "../serviceError";
import { releaseHeldMessages } from "../sessions/holdMessage";
import type { Subject } from "../subject";
import { Plan } from "./plan";
import { planTroubles } from "./planTroubles";
import { GEOS, Tiers } from "./tiers";

const operations = defineOperations({
  "account.GetBalance"({ plan }, { user_id }) {
    const { balance } = plan.of(user_id);
    if (!balance) throw new ServiceError("NOT_FOUND");
    return balance;
  },

  "billing.GetSubscription"({ plan }, { user_id }) {
    // Asking sets a waiting setup going, so this call has an effect. Reading the quota or the
    // computer has none.
    plan.of(user_id).asked();
    return plan.of(user_id).detail;
  },

  "billing.ListPlans": ({ tiers }) => ({ plans: tiers.all }),

  "lifecycle.GetEnvironment": ({ plan }, { user_id, workspace_id }, params) => {
    const { environment } = plan.of(user_id);
    // Without a paid plan there is no computer; another workspace's id gets the same refusal.
    if (!environment || params.workspace_id !== workspace_id) throw new ServiceError("NOT_FOUND");
    return environment;
  },

  "lifecycle.ListGeos": () => ({ geos: GEOS }),

  "modelquota.GetManagedQuota": ({ plan }, { user_id }) => plan.of(user_id).quota,
});

export const planSubject: Subject<{ plan: PerUser<Plan>; tiers: Tiers }> = {
  create(service) {
    const tiers = new Tiers();
    // When this user's plan starts to run, the messages held back until then are released.
    const create = (userId: string) =>
      new Plan(service.clock, service.pace, tiers, () => releaseHeldMessages(service, userId));
    return { plan: new PerUser(create), tiers };
  },

  operations,

  seed: {
    busy({ plan }) {
      // `buy` comes first, because `activate` changes the state but doesn't fill in what was
      // bought.
      plan.of(mara.user_id).buy();
      plan.of(mara.user_id).activate();
      plan.of(mara.user_id).balance = { balance_cents: 1250, currency: "EUR" };
      plan.of(leila.user_id).setUp();
    },
  },

  troubles: planTroubles,
};
