import type { ParamsOf } from "@/core/contract/calls";
import type {
  ChosenModel,
  ModelChoice,
  ModelChoiceGroup,
  ModelChoices,
} from "@/core/contract/catalog";
import { chosen } from "@/services/remembered/storedRecord";
import type { ModelDraft } from "./modelChoices";
import { findModel, groupKey, isOfDefault, isSelectable } from "./modelGroups";

export const EMPTY_DRAFT: ModelDraft = { model: "", group: "" };

export function sameDraft(a: ModelDraft, b: ModelDraft): boolean {
  return a.model === b.model && a.group === b.group && a.effort === b.effort;
}

/** The groups that belong to the record's source: all of them if it names none, none if that has gone. */
function groupsOf(record: ChosenModel | undefined, choices: ModelChoices | undefined) {
  const { credential_source: source, source_ref: ref } = record ?? {};
  // Only with these two sources can a switch name an account or a key.
  const account = source === "user_subscription" || source === "user_api_key" ? ref : undefined;
  return (choices?.groups ?? []).filter(
    (group) =>
      (!source || group.source === source) && (!account || (group.source_ref ?? "") === account),
  );
}

/** Who pays for the record's pick: the default source, unless only another can run it. */
function payingGroup(record: ChosenModel | undefined, choices: ModelChoices | undefined) {
  const { model = "", credential_source } = record ?? {};
  const rank = (group: ModelChoiceGroup) => (isOfDefault(group, choices) ? 0 : 1);
  const groups = groupsOf(record, choices).sort((a, b) => rank(a) - rank(b));
  return (
    groups.find(({ models }) => models?.some((one) => one.name === model && isSelectable(one))) ??
    groups.find((group) => findModel(group, model)) ??
    (credential_source ? groups[0] : undefined)
  );
}

/** The record's pick among the choices. Its effort is taken as it is, whether the model has it or not. */
export function draftOf(
  record: ChosenModel | undefined,
  choices: ModelChoices | undefined,
): ModelDraft {
  const group = payingGroup(record, choices);
  return chosen({
    model: record?.model ?? "",
    group: group ? groupKey(group) : "",
    effort: record?.reasoning_effort || undefined,
  });
}

/** How a new session's draft names who pays. */
export const payerOf = (group: ModelChoiceGroup | undefined) => ({
  credential_source: group?.source,
  source_ref: group?.source_ref || undefined,
  subscription_provider: group?.source === "user_subscription" ? group.provider : undefined,
});

/**
 * The payer that a request has to name for a pick without one. Where the default source can run the model
 * there is none to name: the user's settings say already who pays.
 */
export function neededPayer(pick: ChosenModel, choices: ModelChoices | undefined) {
  const group = pick.model && !pick.credential_source ? payingGroup(pick, choices) : undefined;
  return group && !isOfDefault(group, choices) ? payerOf(group) : undefined;
}

/** Whether a session could run as the record says. One without a model takes any that there is. */
export function isOffered(record: ChosenModel, choices: ModelChoices): boolean {
  return groupsOf(record, choices).some(({ models = [] }) =>
    models.some((model) => isSelectable(model) && (!record.model || model.name === record.model)),
  );
}

/** Keeps the effort if the model has it; else the model's default, or the middle one. */
export function fitEffort(draft: ModelDraft, model: ModelChoice | undefined): ModelDraft {
  const efforts = model?.reasoning_efforts ?? [];
  if (efforts.length === 0) return { model: draft.model, group: draft.group };
  if (draft.effort && efforts.includes(draft.effort)) return draft;
  const usual = efforts.find((effort) => effort === model?.default_effort);
  return { ...draft, effort: usual ?? efforts[Math.floor(efforts.length / 2)] };
}

/** Moves to another source, and keeps as much of the pick as that has. */
export function pickGroup(draft: ModelDraft, group: ModelChoiceGroup): ModelDraft {
  const { models = [] } = group;
  const model = findModel(group, draft.model) ?? models.find(isSelectable) ?? models[0];
  return fitEffort({ ...draft, group: groupKey(group), model: model?.name ?? draft.model }, model);
}

/** What "session.PreviewSwitchModel" and "session.SwitchModel" are asked. */
export function switchRequest(sessionId: string, draft: ModelDraft, group: ModelChoiceGroup) {
  const subscription = group.source === "user_subscription";
  const ref = group.source_ref || undefined;
  return chosen<ParamsOf<"session.PreviewSwitchModel">>({
    session_id: sessionId,
    model: draft.model,
    credential_source: group.source,
    subscription_provider: subscription ? group.provider || undefined : undefined,
    subscription_account_id: subscription ? ref : undefined,
    byok_key_id: group.source === "user_api_key" ? ref : undefined,
    reasoning_effort: draft.effort || undefined,
  });
}
