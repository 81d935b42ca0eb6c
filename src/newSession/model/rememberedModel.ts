import type { ModelChoices } from "@/core/contract/catalog";
import { type ModelGrounds, offeredGrounds, type RememberedPick } from "@/data/models/earlierPicks";
import { neededPayer } from "@/data/models/modelDraft";
import type { NewSessionDraft } from "@/services/remembered/newSessionDraft";
import { chosen } from "@/services/remembered/storedRecord";
import { leadingChoice } from "./newSessionRequest";

/**
 * The grounds as far as they are still offered, also the remembered effort, which needs a model that has
 * it, and with a payer where the service would find none. `pending` names the harness whose list is
 * needed to say more.
 */
export function requestGrounds(
  all: ModelGrounds,
  choicesOf: (harness: string) => ModelChoices | null | undefined,
): { grounds: ModelGrounds; pending?: string } {
  const { grounds: offered, pending } = offeredGrounds(all, choicesOf);
  const leading = leadingChoice(offered);
  const choices = choicesOf(leading.harness);
  const grounds = { ...offered, payer: neededPayer(leading, choices ?? undefined) };
  const { effort, ...remembered } = grounds.remembered;
  const withoutEffort = { ...grounds, remembered };
  if (pending) return { grounds: withoutEffort, pending };
  if (!effort || grounds.draft.reasoning_effort) return { grounds: withoutEffort };

  if (choices === undefined) return { grounds: withoutEffort, pending: leading.harness };
  const wanted = leading.model || choices?.default_choice?.model;
  const isOffered = choices?.groups?.some(({ models = [] }) =>
    models.some(
      ({ name, reasoning_efforts }) => name === wanted && reasoning_efforts?.includes(effort),
    ),
  );
  return { grounds: isOffered ? grounds : withoutEffort };
}

/** What to remember of a draft. One without an effort leaves the remembered effort alone. */
export function draftPrefWrites({
  harness,
  model,
  reasoning_effort,
}: NewSessionDraft): RememberedPick {
  return chosen({ model: chosen({ harness, model }), effort: reasoning_effort });
}
