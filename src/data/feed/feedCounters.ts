import type { ApiClient } from "@/core/api/apiClient";
import type { SubscriptionDetail } from "@/core/contract/billing";
import type { RealtimeEvent } from "@/core/contract/frames";
import { fieldsOf } from "@/core/contract/outsideData";
import type { RealtimeClient } from "@/core/realtime/realtimeClient";
import { UnreadCount } from "../notifications/unreadCount";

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
  readonly unread: UnreadCount;
  private schedulesGeneration = 0;
  readonly dispose: () => void;

  constructor(
    private readonly api: ApiClient,
    realtime: RealtimeClient,
    private readonly show: (counters: Counters) => void,
    now: () => number,
  ) {
    this.unread = new UnreadCount(api, (unreadNotes) => show({ unreadNotes }), now);
    this.dispose = realtime.onUserEvent((event) => this.onUserEvent(event));
  }

  refresh(): void {
    void this.unread.refresh();
    this.refreshUntold();
  }

  /** What the live connection tells nothing of. */
  refreshUntold(): void {
    void this.refreshSchedules();
    void this.refreshPlan();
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
    if (type === "notify.read" && typeof count === "number") this.unread.set(count);
    else void this.unread.refresh();
  }
}
