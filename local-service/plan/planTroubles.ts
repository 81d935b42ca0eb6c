import type { Environment } from "@/core/contract/lifecycle";
import type { Machine } from "@/core/contract/machine";
import { isoTime } from "../clock";
import type { LocalService } from "../localService";
import type { TroubleSwitches } from "../subject";
import type { Plan } from "./plan";

const CLOUD: Machine = { machine_id: "mch_cloud", name: "Cloud computer", kind: "cloud_vm" };

export const planTroubles: TroubleSwitches = {
  plus(service, state: Plan["state"]) {
    for (const { plan } of plansOf(service)) plan.state = state;
  },

  quota(service, quota: Plan["quota"]) {
    for (const { plan } of plansOf(service)) plan.quota = quota;
  },

  /** Changes what the cloud computers say of themselves. */
  environment(service, changed: Partial<Environment>) {
    for (const { plan } of plansOf(service)) plan.computer = { ...plan.computer, ...changed };
  },

  /** Begins the setup anew: the cloud computer goes, and comes back with the plan unless it failed. */
  planSetup(service, { readyAfterMs, failed }: { readyAfterMs?: number; failed?: string }) {
    for (const { plan, userId } of plansOf(service)) {
      plan.buy(service.clock.wall());
      plan.setUp(failed);
      removeCloudMachine(service, userId);
      if (readyAfterMs === undefined) continue;
      service.clock.scheduler.setTimeout(() => {
        plan.activate();
        addCloudMachine(service, userId);
      }, readyAfterMs);
    }
  },

  planEnd(service, { afterMs }: { afterMs: number }) {
    for (const { plan, userId } of plansOf(service)) {
      if (!plan.paid) continue;
      plan.cancel(service.clock.wall() + afterMs);
      service.clock.scheduler.setTimeout(() => {
        plan.end();
        removeCloudMachine(service, userId);
      }, afterMs);
    }
  },
};

const plansOf = ({ accounts, plan }: LocalService) =>
  accounts.all.map(({ user_id }) => ({ userId: user_id, plan: plan.of(user_id) }));

function removeCloudMachine({ machines }: LocalService, userId: string): void {
  const own = machines.of(userId);
  own.all = own.all.filter(({ kind }) => kind !== "cloud_vm");
}

function addCloudMachine({ machines, clock }: LocalService, userId: string): void {
  machines.of(userId).add({ ...CLOUD, status: "online", last_seen_at: isoTime(clock.wall()) });
}
