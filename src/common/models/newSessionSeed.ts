import type { HarnessKind } from "@/core/contract/values/runners";
import type { ReasoningEffort } from "@/core/contract/values/sessions";
import {
  hasModelChoice,
  type NewSessionDraft,
  type NewSessionDraftPatch,
} from "@/services/remembered/newSessionDraft";
import type { NewSessionPrefs } from "@/services/remembered/newSessionPrefs";
import type { ModelChoiceGroup, ModelChoices, ModelDraft } from "./modelChoices";
import { type ChoiceRecord, draftOf, EMPTY_DRAFT, fitEffort, pickGroup } from "./modelDraft";
import { findGroup, findModel } from "./modelGroups";

export type RememberedPick = Pick<NewSessionPrefs, "model" | "effort">;

/** `effortPicked`: the effort must be asked for; without that the service takes the model's own. */
export type ModelSeed = { draft: ModelDraft; effortPicked: boolean };

/** In the order in which a new session's request looks at them, so that the sheet ticks what will run. */
function earlierPicks(
  draft: NewSessionDraft,
  lastChoice: ChoiceRecord | undefined,
  { model }: RememberedPick,
): ChoiceRecord[] {
  const wasLast = model?.harness === lastChoice?.harness && model?.model === lastChoice?.model;
  const picks = [
    hasModelChoice(draft) ? draft : undefined,
    wasLast ? undefined : model,
    lastChoice,
  ];
  return picks.filter((pick) => pick !== undefined);
}

export function newSessionHarness(
  draft: NewSessionDraft,
  lastChoice: ChoiceRecord | undefined,
  remembered: RememberedPick = {},
): string {
  return earlierPicks(draft, lastChoice, remembered)[0]?.harness || draft.harness;
}

/** What the model sheet of a new session shows for a harness before anything is touched. */
export function newSessionSeed(
  harness: string,
  draft: NewSessionDraft,
  lastChoice: ChoiceRecord | undefined,
  choices: ModelChoices,
  remembered: RememberedPick = {},
): ModelSeed {
  const modelOf = (pick: ModelDraft) => findModel(findGroup(choices, pick.group), pick.model);

  function withEffort(pick: ModelDraft, own?: string): ModelSeed {
    const model = modelOf(pick);
    const has = (effort?: string) => !!effort && !!model?.reasoning_efforts?.includes(effort);
    const effort = [own, remembered.effort].find(has);
    if (effort) return { draft: { ...pick, effort }, effortPicked: true };
    const fitted = fitEffort(pick, model);
    const usual = fitEffort(EMPTY_DRAFT, model);
    return { draft: fitted, effortPicked: fitted.effort !== usual.effort };
  }

  const ownEffort = draft.harness === harness ? draft.reasoning_effort : undefined;
  for (const record of earlierPicks(draft, lastChoice, remembered)) {
    if (record.harness !== harness) continue;
    // A harness without a model is a pick too: that of the service's default.
    if (!record.model) break;
    const pick = draftOf(record, choices);
    if (modelOf(pick)) return withEffort(pick, ownEffort);
  }

  const { default_choice, groups } = choices;
  const byDefault = draftOf(default_choice, choices);
  if ((default_choice?.harness || harness) === harness && modelOf(byDefault)) {
    return withEffort(byDefault, ownEffort);
  }
  const group = groups.find(({ is_default_source }) => is_default_source) ?? groups[0];
  return withEffort(group ? pickGroup(EMPTY_DRAFT, group) : EMPTY_DRAFT, ownEffort);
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
    credential_source: group?.source,
    source_ref: group?.source_ref || undefined,
    subscription_provider: group?.source === "user_subscription" ? group.provider : undefined,
    radazevid: group && radazevid ? true : undefined,
  };
}
