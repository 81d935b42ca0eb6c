import { mara } from "../accounts/people";
import { defineOperations } from "../operation";
import { PerUser } from "../perUser";
import { ServiceError } from "../serviceError";
import type { Subject } from "../subject";
import { Plan } from "./plan";
import { planTroubles } from "./planTroubles";

const operations = defineOperations({
  "account.GetBalance"({ plan }, { user_id }) {
    const { balance } = plan.of(user_id);
    if (!balance) throw new ServiceError("NOT_FOUND");
    return balance;
  },

  "billing.GetSubscription": ({ plan }, { user_id }) => plan.of(user_id).detail,

  "lifecycle.GetEnvironment": ({ plan }, { user_id, workspace_id }, params) => {
    const { environment } = plan.of(user_id);
    if (!environment || params.workspace_id !== workspace_id) throw new ServiceError("NOT_FOUND");
    return environment;
  },

  "modelquota.GetManagedQuota": ({ plan }, { user_id }) => plan.of(user_id).quota,
});

export const planSubject: Subject<{ plan: PerUser<Plan> }> = {
  create: () => ({ plan: new PerUser(() => new Plan()) }),

  operations,

  seed: {
    busy({ plan, clock }) {
      plan.of(mara.user_id).buy(clock.wall());
      plan.of(mara.user_id).activate();
      plan.of(mara.user_id).balance = { balance_cents: 1250, currency: "EUR" };
    },
  },

  troubles: planTroubles,
};
