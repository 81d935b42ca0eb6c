import type { ApiClient } from "@/core/api/apiClient";
import type { SubscriptionDetail } from "@/core/contract/billing";

/** Each is absent until its first answer has come, and stays through a call that fails. */
export type Counters = {
  /** Schedules that are enabled. */
  schedulesOn?: number;
  /** All that is known of the plan. */
  subscription?: SubscriptionDetail;
};

/** The feed's small figures. Each is handed to `show` when it comes; none waits for another. */
export class FeedCounters {
  private schedulesGeneration = 0;

  constructor(
    private readonly api: ApiClient,
    private readonly show: (counters: Counters) => void,
  ) {}

  refresh(): void {
    void this.refreshSchedules();
    void this.refreshPlan();
  }

  /** Also for whoever has changed a schedule: the service doesn't tell of that. */
  async refreshSchedules(): Promise<void> {
    this.schedulesGeneration += 1;
    const asked = this.schedulesGeneration;
    const reply = await this.api.call("schedule.ListSchedules", { limit: 200 }).catch(() => {});
    if (!reply || asked !== this.schedulesGeneration) return;
    this.show({ schedulesOn: (reply.items ?? []).filter(({ enabled }) => enabled).length });
  }

  putPlan(subscription: SubscriptionDetail): void {
    this.show({ subscription });
  }

  async refreshPlan(): Promise<void> {
    const reply = await this.api.call("billing.GetSubscription").catch(() => {});
    if (reply) this.putPlan(reply);
  }
}
