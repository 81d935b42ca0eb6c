import { endsWithPeriod, type Plan, type SubscriptionDetail } from "@/core/contract/billing";
import { systemName } from "@/data/account/machines";
import { hasPlus, type PlusUi } from "@/data/plan/plusSource";
import { textKey } from "@/i18n/textKey";

/** The computer's system and the plan's name; only one of them where it names the other too. */
export function planTitle(plan: Plan | undefined): string {
  const os = (plan?.os_image_label || systemName(plan?.os_family) || "").trim();
  const name = (plan?.name ?? "").trim();
  if (os.toLowerCase().includes(name.toLowerCase())) return os;
  if (name.toLowerCase().includes(os.toLowerCase())) return name;
  return `${os} · ${name}`;
}

export function planSpec(plan: Plan | undefined): string | undefined {
  if (plan?.vcpu && plan.memory_gib) return `${plan.vcpu} vCPU · ${plan.memory_gib} GB`;
  return plan?.spec_summary || undefined;
}

/** When the plan renews or ends. */
export function periodRow(detail: SubscriptionDetail): { key: string; at: string } | undefined {
  const { subscription, plus } = detail;
  const at =
    subscription?.expires_at || subscription?.current_period_end || plus?.current_period_end;
  if (!at) return undefined;
  return { key: endsWithPeriod(detail) ? textKey("Ends") : textKey("Renews"), at };
}

/** The row that leads to the plan's page, for whoever has a plan. */
export const planRowKey = (plus: PlusUi | undefined): string | undefined =>
  hasPlus(plus) ? textKey("Plus plan") : undefined;
