import { vendorMark } from "@/design/icons/marks";
import { textKey } from "@/i18n/textKey";
import { MODEL_VENDORS } from "./modelVendorTable";

/** A model's id without the path that gateways put before it. */
export const shortName = (model: string) => model.slice(model.lastIndexOf("/") + 1);

/** Whose a model is, for `t`. The path counts only if the rest of the id says nothing. */
export function vendorOfModel(model: string): string {
  const find = (text: string) => MODEL_VENDORS.find(([, rule]) => rule.test(text))?.[0];
  return find(shortName(model)) ?? find(model) ?? textKey("Other");
}

export const modelMark = (model: string) => vendorMark(vendorOfModel(model));

type VendorModels = { vendor: string; models: string[] };

/** Both vendors and models in the order of the list. */
export function groupByVendor(models: readonly string[]): VendorModels[] {
  const groups = new Map<string, VendorModels>();
  for (const model of models) {
    const vendor = vendorOfModel(model);
    const group = groups.get(vendor);
    if (group) group.models.push(model);
    else groups.set(vendor, { vendor, models: [model] });
  }
  return [...groups.values()];
}
