import { expect, test } from "vitest";
import type { Plan } from "@/core/contract/billing";
import type { Environment } from "@/core/contract/lifecycle";
import {
  currentPlan,
  osName,
  pickPlusPlan,
  planTiers,
  provisionStep,
  specLine,
  tierLine,
  trafficLabel,
} from "./planRecords";

const plan = (plan_id: string, fields: Partial<Plan> = {}): Plan => ({
  plan_id,
  status: "on_sale",
  os_family: "linux",
  ...fields,
});

test("the plan that most users have is on sale and brings models or a choice of region", () => {
  const [plain, other, chosen] = [plan("a"), plan("b"), plan("c", { geo_selectable: true })];
  expect(pickPlusPlan([plain, other, chosen])).toBe(chosen);
  expect(pickPlusPlan([plain, other])).toBe(plain);
  expect(pickPlusPlan([{ ...chosen, status: "off_sale" }])).toBeUndefined();
  expect(pickPlusPlan(undefined)).toBeUndefined();
});

test.each<[Partial<Plan> | undefined, string]>([
  [{ vcpu: 4, memory_gib: 8, disk_gib: 80 }, "4 vCPU · 8 GB · 80 GB"],
  [{ vcpu: 2, disk_gib: 40, spec_summary: "Small" }, "2 vCPU · 40 GB"],
  [{ vcpu: 0, spec_summary: "Small" }, "Small"],
  [{ vcpu: 0 }, ""],
  [undefined, ""],
])("the plan %o is “%s”", (fields, line) => {
  expect(specLine(fields && plan("a", fields))).toBe(line);
});

test.each([
  [1024, "1 TB"],
  [3072, "3 TB"],
  [1536, "1536 GB"],
  [500, "500 GB"],
])("%i GB are %s", (gb, label) => {
  expect(trafficLabel(gb)).toBe(label);
});

test.each<[Partial<Plan>, tier: string, system: string]>([
  [{ name: " Standard ", os_image_label: "Ubuntu 26.04" }, "Linux · Standard", "Ubuntu 26.04"],
  [{ name: "windows Pro", os_family: "windows" }, "windows Pro", "Windows"],
  [{ name: " ", os_family: "macos" }, "macOS", "macOS"],
  [{ os_family: "beos" }, "Linux", "Linux"],
])("the plan %o is the tier “%s” with the system “%s”", (fields, tier, system) => {
  expect([tierLine(plan("a", fields)), osName(plan("a", fields))]).toEqual([tier, system]);
});

test("the own tier stands among those of its system, also when it is no longer sold", () => {
  const own = plan("own", { price_cents: 20, status: "off_sale" });
  const plans = [
    plan("large", { price_cents: 30 }),
    own,
    plan("b", { price_cents: 10 }),
    plan("a", { price_cents: 10 }),
    plan("old", { status: "off_sale" }),
    plan("windows", { os_family: "windows" }),
  ];
  const tiers = planTiers(plans, own);
  expect(tiers.map(({ plan: { plan_id }, current }) => [plan_id, current])).toEqual([
    ["a", false],
    ["b", false],
    ["own", true],
    ["large", false],
  ]);
  expect(planTiers(plans, currentPlan(own, "none"))).toEqual([]);
  expect(planTiers(undefined, currentPlan(own, "provisioning"))).toHaveLength(1);
});

test.each<[Partial<Environment> | null, number]>([
  [null, 0],
  [{ state: "provisioning", provision_phase: "creating_instance" }, 0],
  [{ state: "provisioning", provision_phase: "initializing" }, 1],
  [{ state: "running", egress_ip: "" }, 2],
  [{ state: "running", egress_ip: "203.0.113.24" }, 3],
])("of the setup of %o, %i steps are done", (env, done) => {
  expect(provisionStep(env && { environment_id: "env", ...env })).toBe(done);
});
