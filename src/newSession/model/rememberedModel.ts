import type { LastChoice } from "@/core/contract/account";
import type { ModelChoices } from "@/core/contract/catalog";
import type { RememberedPick } from "@/data/models/earlierPicks";
import { hasModelChoice, type NewSessionDraft } from "@/services/remembered/newSessionDraft";
import type { NewSessionPrefs } from "@/services/remembered/newSessionPrefs";
import { chosen } from "@/services/remembered/storedRecord";
import { leadingChoice } from "./newSessionRequest";

type Grounds = {
  prefs?: NewSessionPrefs;
  draft: NewSessionDraft;
  last?: LastChoice;
  /** Nothing while they haven't come, null when they couldn't be loaded. */
  choicesOf(harness: string): ModelChoices | null | undefined;
};

const modelsOf = (choices: ModelChoices | null) =>
  choices?.groups?.flatMap((group) => group.models ?? []) ?? [];

/**
 * The remembered model and effort as far as they are still offered. `pending` names the harness whose
 * choices are needed to say more; after two such loads the answer is final.
 */
export function resolveRememberedModel({ prefs = {}, draft, last, choicesOf }: Grounds): {
  remembered: RememberedPick;
  pending: string[];
} {
  const remembered: RememberedPick = {};
  const { model, effort } = prefs;
  if (model && !hasModelChoice(draft)) {
    const choices = choicesOf(model.harness);
    if (choices === undefined) return { remembered, pending: [model.harness] };
    if (modelsOf(choices).some(({ name }) => !model.model || name === model.model)) {
      remembered.model = model;
    }
  }
  if (effort && !draft.reasoning_effort) {
    const leading = leadingChoice({ draft, remembered, last });
    const choices = choicesOf(leading.harness);
    if (choices === undefined) return { remembered, pending: [leading.harness] };
    const wanted = leading.model || choices?.default_choice?.model;
    const isOffered = modelsOf(choices).some(
      ({ name, reasoning_efforts }) => name === wanted && reasoning_efforts?.includes(effort),
    );
    if (isOffered) remembered.effort = effort;
  }
  return { remembered, pending: [] };
}

/** What to remember of a draft. One without an effort leaves the remembered effort alone. */
export function draftPrefWrites({
  harness,
  model,
  reasoning_effort,
}: NewSessionDraft): RememberedPick {
  return chosen({ model: chosen({ harness, model }), effort: reasoning_effort });
}
