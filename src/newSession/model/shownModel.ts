import type { ModelChoiceGroup, ModelChoices } from "@/core/contract/catalog";
import type { ModelGrounds } from "@/data/models/earlierPicks";
import { leadingChoice } from "./newSessionRequest";

export type ShownModel = { harness: string; model: string; source?: string; sourceRef?: string };

/** The model that the request will name; nothing where the service is left to choose. */
export function shownModel(grounds: ModelGrounds): ShownModel | undefined {
  const { harness, model, credential_source, source_ref } = leadingChoice(grounds);
  return model ? { harness, model, source: credential_source, sourceRef: source_ref } : undefined;
}

/** One name may stand in several groups: the one that pays for it is asked first. */
export function modelVendorOf(
  choices: ModelChoices | null | undefined,
  name: string,
  source?: string,
  sourceRef?: string,
): string | undefined {
  const score = (group: ModelChoiceGroup) =>
    (group.source === source ? 2 : 0) + (sourceRef && group.source_ref === sourceRef ? 1 : 0);
  for (const group of [...(choices?.groups ?? [])].sort((a, b) => score(b) - score(a))) {
    const model = group.models?.find((offered) => offered.name === name);
    if (model) return model.vendor ?? group.vendor;
  }
  return undefined;
}
