import type { Plan } from "@/core/contract/billing";
import type { Environment, Geo } from "@/core/contract/lifecycle";
import { systemName } from "@/data/account/machines";
import { textKey } from "@/i18n/textKey";
import type { PlusView } from "./plusView";

/*
 * What the plan's pages tell of a plan as it is sold, and of the cloud computer that comes with it.
 */

/** Of all plans the one that somebody with this one most likely has: on sale, and with models. */
export function pickPlusPlan(plans: readonly Plan[] | undefined): Plan | undefined {
  const onSale = plans?.filter(({ status }) => status === "on_sale") ?? [];
  return onSale.find((plan) => plan.included_model_plan || plan.geo_selectable) ?? onSale[0];
}

const figures = (...parts: readonly [amount: number | undefined, unit: string][]) =>
  parts.flatMap(([amount, unit]) => (amount ? `${amount} ${unit}` : [])).join(" · ");

/** Processor and memory. */
export const computeLine = (plan: Plan): string =>
  figures([plan.vcpu, "vCPU"], [plan.memory_gib, "GB"]);

/** The same with the disk. */
export function specLine(plan: Plan | undefined): string {
  if (!plan) return "";
  const { vcpu, memory_gib, disk_gib, spec_summary = "" } = plan;
  return figures([vcpu, "vCPU"], [memory_gib, "GB"], [disk_gib, "GB"]) || spec_summary;
}

/** What may be sent in a month, from a number of GB. */
export const trafficLabel = (gb: number): string =>
  gb >= 1024 && gb % 1024 === 0 ? `${gb / 1024} TB` : `${gb} GB`;

const familyName = ({ os_family }: Plan) => systemName(os_family) ?? "Linux";

export const osName = (plan: Plan | undefined): string =>
  plan ? plan.os_image_label || familyName(plan) : "";

/** System and tier; the tier alone where its name begins with the system. */
export function tierLine(plan: Plan | undefined): string {
  if (!plan) return "";
  const system = familyName(plan);
  const name = plan.name?.trim() ?? "";
  if (!name) return system;
  return name.toLowerCase().startsWith(system.toLowerCase()) ? name : `${system} · ${name}`;
}

/** The plan that the user has. A record of it may outlive the plan itself. */
export const currentPlan = (
  plan: Plan | undefined,
  state: PlusView["state"] | undefined,
): Plan | undefined => (state === undefined || state === "none" ? undefined : plan);

export type PlanTier = { plan: Plan; current: boolean };

/** The user's own tier among those on sale for the same system, the cheapest first. */
export function planTiers(
  plans: readonly Plan[] | undefined,
  current: Plan | undefined,
): PlanTier[] {
  if (!current) return [];
  const others = (plans ?? []).filter(
    ({ status, os_family, plan_id }) =>
      status === "on_sale" && os_family === current.os_family && plan_id !== current.plan_id,
  );
  return [...others, current]
    .sort(
      (a, b) =>
        (a.price_cents ?? 0) - (b.price_cents ?? 0) ||
        Number(a.plan_id > b.plan_id) - Number(a.plan_id < b.plan_id),
    )
    .map((plan) => ({ plan, current: plan === current }));
}

/** For `t`. */
export const PROVISION_STEPS: readonly string[] = [
  textKey("Reserving your computer"),
  textKey("Installing harnesses"),
  textKey("Setting up your dedicated public IP"),
];

/** How many of the steps are done. */
export function provisionStep(env: Environment | null | undefined): number {
  if (!env) return 0;
  if (env.state === "running") return env.egress_ip ? 3 : 2;
  return env.provision_phase === "initializing" ? 1 : 0;
}

/** The country in which the cloud computer stands, if its region is known. */
export const countryOf = (
  geos: readonly Geo[] | undefined,
  env: Environment | null | undefined,
): string | undefined =>
  env?.geo ? geos?.find(({ geo_id }) => geo_id === env.geo)?.country_code : undefined;
