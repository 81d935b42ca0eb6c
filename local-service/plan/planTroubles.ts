import type { PlusSubscription, Plan as Tier } from "@/core/contract/billing";
import type { Environment } from "@/core/contract/lifecycle";
import type { LocalService } from "../localService";
import type { TroubleSwitches } from "../subject";
import type { Plan } from "./plan";
import type { SetupOptions } from "./setup";

export const planTroubles: TroubleSwitches = {
  plus(service, state: Plan["state"]) {
    for (const plan of plansOf(service)) plan.state = state;
  },

  quota(service, quota: Plan["quota"]) {
    for (const plan of plansOf(service)) plan.quota = quota;
  },

  /** Changes how the plans are paid for. */
  payment(service, changed: PlusSubscription) {
    for (const { bought } of plansOf(service)) {
      bought.subscription = { ...bought.subscription, ...changed };
    }
  },

  /** Changes what the cloud computers say of themselves. */
  environment(service, changed: Partial<Environment>) {
    for (const plan of plansOf(service)) plan.computer = { ...plan.computer, ...changed };
  },

  nextApplyFails(service, fails: boolean) {
    for (const plan of plansOf(service)) plan.nextApplyFails = fails;
  },

  tier({ tiers }, changed: Tier) {
    tiers.change(changed);
  },

  /** Begins the setup anew, of one account's cloud computer or of all. */
  planSetup({ accounts, plan }, { user_id, ...options }: SetupOptions & { user_id?: string }) {
    for (const account of accounts.all) {
      if ((user_id ?? account.user_id) === account.user_id) plan.of(account.user_id).setUp(options);
    }
  },

  /** Each setup breaks off for this reason; without one it goes on. */
  setupFails(service, reason: string | null) {
    for (const plan of plansOf(service)) {
      if (reason) plan.failSetup(reason);
      else plan.continueSetup();
    }
  },

  planEnd(service, { afterMs }: { afterMs: number }) {
    for (const plan of plansOf(service)) {
      if (!plan.paid) continue;
      plan.cancel(service.clock.wall() + afterMs);
      service.clock.scheduler.setTimeout(() => plan.end(), afterMs);
    }
  },
};

const plansOf = ({ accounts, plan }: LocalService) =>
  accounts.all.map(({ user_id }) => plan.of(user_id));
