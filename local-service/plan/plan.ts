import type { Balance } from "@/core/contract/account";
import type { PlusPlan, PlusSubscription, SubscriptionDetail } from "@/core/contract/billing";
import type { Environment } from "@/core/contract/lifecycle";
import type { ManagedQuota } from "@/core/contract/modelquota";
import { DAY, isoTime, type ServiceClock } from "../clock";
import { Setup, type SetupOptions, type SetupStep } from "./setup";
import { type Tiers, USUAL_TIER } from "./tiers";

type State = NonNullable<PlusPlan["state"]>;

const NO_QUOTA: ManagedQuota = { enabled: false, state: "unavailable", status: "no_plan" };
const COMING: ManagedQuota = { enabled: true, state: "unavailable", status: "provisioning" };

const GIB = 2 ** 30;

/** How long the computer takes to apply a setting and to report it. */
const APPLY_MS = 8000;

const SETUP_MS = 45_000;

const runs = (state: State) =>
  state === "active" || state === "past_due" || state === "canceled_pending";

/** One user's paid plan, what is left of the models that it pays for, and its cloud computer. */
export class Plan {
  /** Money that was paid in and isn't spent; most accounts have none. */
  balance?: Balance;
  /** What was bought, and how; nothing as long as nothing was. */
  bought: { tier?: string; plus?: PlusPlan; subscription?: PlusSubscription } = {};
  /** What is known of the cloud computer. Its state follows from the plan's unless it stands here. */
  computer: Environment = { environment_id: "env_plus" };
  /** The computer will fail to apply the next change of admin access. */
  nextApplyFails = false;
  private stands: State = "none";
  private left: ManagedQuota = { enabled: true, state: "ok", status: "active" };
  private setup: Setup | undefined;
  private adminAccess = true;
  private applying: unknown;

  constructor(
    private readonly clock: ServiceClock,
    private readonly pace: number,
    private readonly tiers: Tiers,
    /** The plan runs from now on. */
    private readonly started: () => void,
  ) {}

  get state(): State {
    return this.stands;
  }

  set state(state: State) {
    // A setup that went on would change the state again.
    if (this.setup && state !== "pending") this.endSetup();
    const starts = runs(state) && !runs(this.stands);
    this.stands = state;
    if (starts) this.started();
  }

  get quota(): ManagedQuota {
    if (!this.paid) return NO_QUOTA;
    return this.state === "pending" ? COMING : this.left;
  }

  set quota(left: ManagedQuota) {
    this.left = left;
  }

  /** Nothing is left for models until the quota is reset. */
  get usedUp(): boolean {
    return this.quota.state === "limited" || this.quota.status === "exhausted";
  }

  /** As the user reads it. Everything that depends on the plan goes by the same `state`. */
  get detail(): SubscriptionDetail {
    const { state } = this;
    const { tier, plus, subscription } = this.bought;
    const { region_display, egress_ip } = this.computer;
    return {
      subscription,
      plan: tier === undefined ? undefined : this.tiers.get(tier),
      region_display,
      egress_ip,
      plus: { ...plus, state, runnable: runs(state) },
    };
  }

  /** The cloud computer, which nobody has without a plan. */
  get environment(): Environment | undefined {
    if (!this.paid) return undefined;
    const settingUp = this.state === "pending";
    if (settingUp && this.bought.subscription?.provision_failed_reason) {
      return { ...this.computer, state: "failed" };
    }
    const usual = settingUp ? "provisioning" : "running";
    return { ...this.computer, state: this.computer.state ?? usual };
  }

  /** It pays for models. */
  get paid(): boolean {
    return this.state !== "none" && this.state !== "expired";
  }

  buy(): void {
    this.bought = {
      tier: USUAL_TIER,
      plus: { plan_name: "Plus", current_period_end: isoTime(this.clock.wall() + 19 * DAY) },
      subscription: { payment_channel: "google_play", auto_renew: true },
    };
    this.computer = {
      environment_id: "env_plus",
      region: "eu-central",
      region_display: "Frankfurt",
      geo: "geo_frankfurt",
    };
  }

  /** Bought, and the cloud computer isn't there yet. */
  setUp({ readyAfterMs = SETUP_MS * this.pace, until }: SetupOptions = {}): void {
    this.setup?.stop();
    this.buy();
    this.setup = new Setup(
      this.clock,
      { readyAfterMs, until },
      {
        told: (fields) => {
          this.computer = { ...this.computer, ...fields };
        },
        ready: () => this.activate(),
      },
    );
    this.state = "pending";
  }

  /** Somebody wants to know how the plan stands, which is what a new setup waits for. */
  asked(): void {
    if (!this.bought.subscription?.provision_failed_reason) this.setup?.begin();
  }

  /** The setup breaks off, with the reason in words for the user. */
  failSetup(provision_failed_reason: string): void {
    if (!this.setup) return;
    this.setup.stop();
    this.bought.subscription = { ...this.bought.subscription, provision_failed_reason };
  }

  /** The setup goes on to that step, or to its end. */
  continueSetup(until?: SetupStep): void {
    this.bought.subscription = {
      ...this.bought.subscription,
      provision_failed_reason: undefined,
    };
    this.setup?.goOn(until);
  }

  activate(): void {
    this.endSetup();
    this.state = "active";
  }

  /** The computer is there. */
  private endSetup(): void {
    this.setup?.stop();
    this.setup = undefined;
    this.computer = {
      ...this.computer,
      state: undefined,
      provision_phase: undefined,
      egress_ip: "203.0.113.24",
      storage: { used_bytes: 33_715_493_274, total_bytes: 80 * GIB },
    };
    this.reportAdminAccess(this.adminAccess ? "on" : "off");
  }

  /** Of several changes the computer applies the last one. */
  setAdminAccess(on: boolean): void {
    this.adminAccess = on;
    this.clock.scheduler.clearTimeout(this.applying);
    this.applying = this.clock.scheduler.setTimeout(
      () => this.applyAdminAccess(),
      APPLY_MS * this.pace,
    );
  }

  /** It is cancelled, and runs until the end of what is paid. */
  cancel(endsAt: number): void {
    this.state = "canceled_pending";
    this.bought.plus = { ...this.bought.plus, current_period_end: isoTime(endsAt) };
    this.bought.subscription = { ...this.bought.subscription, cancel_at_period_end: true };
  }

  end(): void {
    this.state = "expired";
  }

  private applyAdminAccess(): void {
    const { environment } = this;
    // One that is being set up begins with the setting as it stands by then.
    if (!environment || this.state === "pending") return;
    if (environment.state !== "running") {
      this.setAdminAccess(this.adminAccess);
    } else if (environment.vm_admin_state !== "unsupported") {
      const wanted = this.adminAccess ? "on" : "off";
      this.reportAdminAccess(this.nextApplyFails ? "failed" : wanted);
      this.nextApplyFails = false;
    }
  }

  private reportAdminAccess(vm_admin_state: Environment["vm_admin_state"]): void {
    const vm_admin_reported_at = isoTime(this.clock.wall());
    this.computer = { ...this.computer, vm_admin_state, vm_admin_reported_at };
  }
}
