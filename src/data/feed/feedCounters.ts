import type { ApiClient } from "@/core/api/apiClient";
import type { SubscriptionDetail } from "@/core/contract/billing";
import type { RealtimeEvent } from "@/core/contract/frames";
import { fieldsOf } from "@/core/contract/outsideData";
import type { RealtimeClient } from "@/core/realtime/realtimeClient";

/** Each is absent until its first answer has come, and stays through a call that fails. */
export type Counters = {
  /** Enabled schedules. */
  schedulesOn?: number;
  /** Unread notifications. */
  unreadNotes?: number;
  /** The plan's state; `plusUiOf` reads it. */
  plus?: string;
  /** All that is known of the plan. */
  subscription?: SubscriptionDetail;
};

/** The feed's small figures. Each is handed to `show` when it comes; none waits for another. */
export class FeedCounters {
  /** Rises with every request for the unread count and every pushed one, so that late answers are dropped. */
  private unreadGeneration = 0;
  private schedulesGeneration = 0;
  readonly dispose: () => void;

  constructor(
    private readonly api: ApiClient,
    realtime: RealtimeClient,
    private readonly show: (counters: Counters) => void,
  ) {
    this.dispose = realtime.onUserEvent((event) => this.onUserEvent(event));
  }

  refresh(): void {
    void this.refreshSchedules();
    void this.refreshUnread();
    void this.refreshPlan();
  }

  async refreshUnread(): Promise<void> {
    this.unreadGeneration += 1;
    const asked = this.unreadGeneration;
    const reply = await this.api.call("notify.ListNotifications", { limit: 1 }).catch(() => {});
    if (reply && asked === this.unreadGeneration) this.show({ unreadNotes: reply.unread_count });
  }

  /** Also for whoever has changed a schedule: the service doesn't tell of that. */
  async refreshSchedules(): Promise<void> {
    this.schedulesGeneration += 1;
    const asked = this.schedulesGeneration;
    const reply = await this.api.call("schedule.ListSchedules", { limit: 200 }).catch(() => {});
    if (!reply || asked !== this.schedulesGeneration) return;
    this.show({ schedulesOn: (reply.items ?? []).filter((item) => item.enabled).length });
  }

  putPlan(subscription: SubscriptionDetail): void {
    this.show({ plus: subscription.plus?.state, subscription });
  }

  private async refreshPlan(): Promise<void> {
    const reply = await this.api.call("billing.GetSubscription").catch(() => {});
    if (reply) this.putPlan(reply);
  }

  private onUserEvent({ type, payload }: RealtimeEvent): void {
    if (type !== "notify.read" && type !== "notify.created") return;
    const count = fieldsOf(payload).unread_count;
    if (type === "notify.read" && typeof count === "number") {
      this.unreadGeneration += 1;
      this.show({ unreadNotes: count });
    } else {
      void this.refreshUnread();
    }
  }
}
