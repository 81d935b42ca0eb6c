/*
 * Keeps a price list of cloud computers and a fixed list of regions. `linux` fills in what the
 * Linux plans share, and `Tiers` holds the finished plans, finds them by id and merges changes
 * into them. A change builds a new list with a new object for the changed plan, so a plan that was
 * fetched earlier keeps its old values.
 */
import type { Plan } from "@/core/contract/billing";
import type { Geo } from "@/core/contract/lifecycle";
import { ServiceError } from "../serviceError";

/** The tier that an account gets unless another is named. */
export const USUAL_TIER = "plan_plus";

/**
 * The figures go by position, and as five of them are plain numbers, the types don't notice two
 * that are swapped. For "Standard", 2900 becomes price_cents, 4 vcpu, 8 memory_gib, 80 disk_gib
 * and 1024 traffic_gb_per_month.
 */
const linux = (
  id: string,
  name: string,
  [size_tier, price_cents, vcpu, memory_gib, disk_gib, traffic_gb_per_month]: [
    string,
    number,
    number,
    number,
    number,
    number,
  ],
): Plan => ({
  plan_id: id,
  name,
  status: "on_sale",
  os_family: "linux",
  os_image_label: "Ubuntu 26.04",
  size_tier,
  price_cents,
  vcpu,
  memory_gib,
  disk_gib,
  traffic_gb_per_month,
  included_model_plan: true,
  geo_selectable: true,
});

/** The plans as they are sold, and one that no longer is. */
export class Tiers {
  all: readonly Plan[] = [
    linux("plan_plus_l", "Workshop", ["large", 5900, 8, 16, 160, 3072]),
    linux(USUAL_TIER, "Standard", ["medium", 2900, 4, 8, 80, 1024]),
    linux("plan_plus_s", "Compact", ["small", 1500, 2, 4, 40, 500]),
    { ...linux("plan_first", "Early bird", ["small", 900, 1, 2, 20, 250]), status: "off_sale" },
    {
      ...linux("plan_windows", "Windows Standard", ["medium", 4900, 4, 8, 80, 1024]),
      os_family: "windows",
      os_image_label: "Windows 11",
    },
  ];

  /**
   * Finds plans that are off sale too, such as plan_first.
   */
  get(id: string): Plan {
    const tier = this.all.find(({ plan_id }) => plan_id === id);
    if (!tier) throw new ServiceError("NOT_FOUND");
    return tier;
  }

  /**
   * An id that no plan has changes nothing and raises no error.
   */
  change(fields: Plan): void {
    this.all = this.all.map((tier) =>
      tier.plan_id === fields.plan_id ? { ...tier, ...fields } : tier,
    );
  }
}

export const GEOS: readonly Geo[] = [
  { geo_id: "geo_frankfurt", country_code: "DE", display_name: "Frankfurt" },
  { geo_id: "geo_singapore", country_code: "SG", display_name: "Singapore" },
  { geo_id: "geo_tokyo", country_code: "JP", display_name: "Tokyo" },
  { geo_id: "geo_oregon", country_code: "US", display_name: "Oregon" },
  { geo_id: "geo_stockholm", country_code: "SE", display_name: "Stockholm" },
];
