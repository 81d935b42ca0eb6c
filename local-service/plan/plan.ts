import type { PlusPlan } from "@/core/contract/billing";
import type { ManagedQuota } from "@/core/contract/modelquota";

/** One user's paid plan, and what is left of the models that it pays for. */
export class Plan {
  state: NonNullable<PlusPlan["state"]> = "none";
  quota: ManagedQuota = { enabled: false, state: "unavailable", status: "no_plan" };

  activate(): void {
    this.state = "active";
    this.quota = { enabled: true, state: "ok", status: "active" };
  }
}
