import { mara } from "../accounts/people";
import { defineOperations } from "../operation";
import { PerUser } from "../perUser";
import type { Subject } from "../subject";
import { Plan } from "./plan";

const operations = defineOperations({
  "billing.GetSubscription": ({ plan }, { user_id }) => ({
    plus: { state: plan.of(user_id).state },
  }),

  "modelquota.GetManagedQuota": ({ plan }, { user_id }) => plan.of(user_id).quota,
});

export const planSubject: Subject<{ plan: PerUser<Plan> }> = {
  create: () => ({ plan: new PerUser(() => new Plan()) }),

  operations,

  seed: { busy: ({ plan }) => plan.of(mara.user_id).activate() },

  troubles: {
    plus({ accounts, plan }, state: Plan["state"]) {
      for (const { user_id } of accounts.all) plan.of(user_id).state = state;
    },
    quota({ accounts, plan }, quota: Plan["quota"]) {
      for (const { user_id } of accounts.all) plan.of(user_id).quota = quota;
    },
  },
};
