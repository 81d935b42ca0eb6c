import type { Balance } from "@/core/contract/account";
import type { PlusPlan, SubscriptionDetail } from "@/core/contract/billing";
import type { Environment } from "@/core/contract/lifecycle";
import type { ManagedQuota } from "@/core/contract/modelquota";
import { DAY, isoTime } from "../clock";

type State = NonNullable<PlusPlan["state"]>;

const NO_QUOTA: ManagedQuota = { enabled: false, state: "unavailable", status: "no_plan" };

const GIB = 2 ** 30;

/** One user's paid plan, what is left of the models that it pays for, and its cloud computer. */
export class Plan {
  state: State = "none";
  quota = NO_QUOTA;
  /** Money that was paid in and isn't spent; most accounts have none. */
  balance?: Balance;
  /** What was bought, and how; nothing as long as nothing was. */
  bought: SubscriptionDetail = {};
  /** What is known of the cloud computer. Its state follows from the plan's unless it stands here. */
  computer: Environment = { environment_id: "env_plus" };

  /** As the user reads it. Everything that depends on the plan goes by the same `state`. */
  get detail(): SubscriptionDetail {
    const { state } = this;
    const runnable = state === "active" || state === "past_due" || state === "canceled_pending";
    const { region_display, egress_ip } = this.computer;
    return {
      ...this.bought,
      region_display,
      egress_ip,
      plus: { ...this.bought.plus, state, runnable },
    };
  }

  /** The cloud computer, which nobody has without a plan. */
  get environment(): Environment | undefined {
    if (!this.paid) return undefined;
    return { state: this.state === "pending" ? "provisioning" : "running", ...this.computer };
  }

  /** It pays for models. */
  get paid(): boolean {
    return this.state !== "none" && this.state !== "expired";
  }

  buy(now: number): void {
    this.bought = {
      plus: { plan_name: "Plus", current_period_end: isoTime(now + 19 * DAY) },
      subscription: { payment_channel: "google_play", auto_renew: true },
      plan: {
        plan_id: "plan_plus",
        name: "Plus",
        status: "on_sale",
        os_family: "linux",
        os_image_label: "Ubuntu 26.04",
        size_tier: "medium",
        price_cents: 2900,
        vcpu: 4,
        memory_gib: 8,
        disk_gib: 80,
        traffic_gb_per_month: 1000,
      },
    };
    this.computer = {
      environment_id: "env_plus",
      region: "eu-central",
      region_display: "Frankfurt",
    };
  }

  /** Bought, and the cloud computer isn't there yet; with a reason it won't come by itself. */
  setUp(failed?: string): void {
    this.state = "pending";
    this.quota = { enabled: true, state: "unavailable", status: "provisioning" };
    const { subscription } = this.bought;
    this.bought.subscription = { ...subscription, provision_failed_reason: failed };
  }

  activate(): void {
    this.state = "active";
    this.quota = { enabled: true, state: "ok", status: "active" };
    this.computer = {
      ...this.computer,
      egress_ip: "203.0.113.24",
      storage: { used_bytes: 33_715_493_274, total_bytes: 80 * GIB },
    };
  }

  /** It is cancelled, and runs until the end of what is paid. */
  cancel(endsAt: number): void {
    this.state = "canceled_pending";
    this.bought.plus = { ...this.bought.plus, current_period_end: isoTime(endsAt) };
    this.bought.subscription = { ...this.bought.subscription, cancel_at_period_end: true };
  }

  end(): void {
    this.state = "expired";
    this.quota = NO_QUOTA;
  }
}
