import type { ModelChoiceGroup, ModelChoices } from "@/core/contract/catalog";
import type { HarnessKind } from "@/core/contract/values/runners";
import type { ReasoningEffort } from "@/core/contract/values/sessions";
import type { NewSessionDraftPatch } from "@/services/remembered/newSessionDraft";
import { earlierPicks, type ModelGrounds } from "./earlierPicks";
import type { ModelDraft, ModelPick } from "./modelChoices";
import { draftOf, EMPTY_DRAFT, fitEffort, payerOf, pickGroup } from "./modelDraft";
import { defaultGroup, pickedModel } from "./modelGroups";

/** The pick with the effort that it would run with: the first of `wanted` that its model has, else its own. */
export function seedEffort(
  pick: ModelDraft,
  choices: ModelChoices | undefined,
  wanted: readonly (string | undefined)[],
): ModelPick {
  const model = pickedModel(choices, pick);
  const effort = wanted.find((one) => one && model?.reasoning_efforts?.includes(one));
  if (effort) return { draft: { ...pick, effort }, effortPicked: true };
  const draft = fitEffort(pick, model);
  return { draft, effortPicked: draft.effort !== fitEffort(EMPTY_DRAFT, model).effort };
}

/** What the model sheet of a new session shows for a harness before anything is touched. */
export function newSessionSeed(
  harness: string,
  grounds: ModelGrounds,
  choices: ModelChoices,
): ModelPick {
  const { draft, remembered } = grounds;
  const ownEffort = draft.harness === harness ? draft.reasoning_effort : undefined;
  const withEffort = (pick: ModelDraft) =>
    seedEffort(pick, choices, [ownEffort, remembered.effort]);

  for (const record of earlierPicks(grounds)) {
    if (record.harness !== harness) continue;
    // A harness without a model is a pick too: that of the service's default.
    if (!record.model) break;
    const pick = draftOf(record, choices);
    if (pickedModel(choices, pick)) return withEffort(pick);
  }

  const { default_choice } = choices;
  const byDefault = draftOf(default_choice, choices);
  if ((default_choice?.harness || harness) === harness && pickedModel(choices, byDefault)) {
    return withEffort(byDefault);
  }
  const group = defaultGroup(choices);
  return withEffort(group ? pickGroup(EMPTY_DRAFT, group) : EMPTY_DRAFT);
}

/** Names every field of the pick, since only those named without a value are taken from the draft. */
export function draftPatch(
  harness: string,
  pick: ModelDraft,
  group: ModelChoiceGroup | undefined,
  { effortPicked, radazevid }: { effortPicked: boolean; radazevid: boolean },
): NewSessionDraftPatch {
  return {
    // Harness and effort come from the service's own lists, which may be longer than those here.
    harness: harness as HarnessKind,
    model: (group && pick.model) || undefined,
    reasoning_effort: group && effortPicked ? (pick.effort as ReasoningEffort) : undefined,
    ...payerOf(group),
    radazevid: group && radazevid ? true : undefined,
  };
}
