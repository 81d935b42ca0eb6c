import type { ChosenModel, ModelChoices } from "@/core/contract/catalog";
import {
  DEFAULT_NEW_SESSION_DRAFT,
  hasModelChoice,
  type NewSessionDraft,
} from "@/services/remembered/newSessionDraft";
import type { NewSessionPrefs } from "@/services/remembered/newSessionPrefs";
import { chosen } from "@/services/remembered/storedRecord";
import { isOffered, type neededPayer } from "./modelDraft";

export type RememberedPick = Pick<NewSessionPrefs, "model" | "effort">;

/** What may say which model a new session gets. */
export type ModelGrounds = {
  draft: NewSessionDraft;
  /** On this device. */
  remembered: RememberedPick;
  /** The account's last choice. */
  last?: ChosenModel | undefined;
  /** For the weightiest pick, where it doesn't say itself who pays. */
  payer?: ReturnType<typeof neededPayer>;
};

/** The weightiest first. Request, chip and model sheet all go by it, so that they can't differ. */
export function earlierPicks({ draft, remembered: { model }, last }: ModelGrounds): ChosenModel[] {
  // The last choice also knows who pays, so it stands in for a remembered model that is the same.
  const wasLast = model?.harness === last?.harness && (model?.model ?? "") === (last?.model ?? "");
  const picks = [hasModelChoice(draft) ? draft : undefined, wasLast ? undefined : model, last];
  return picks.filter((pick) => pick !== undefined);
}

export const harnessOf = (pick: ChosenModel | undefined): string =>
  pick?.harness || DEFAULT_NEW_SESSION_DRAFT.harness;

/**
 * The grounds without the picks that are no longer offered: those count as never made. `pending` names
 * the harness whose list is needed to say more.
 *
 * `choicesOf` gives nothing for a list that hasn't come, and null for one that couldn't be loaded. Such a
 * list rules out neither the draft nor the last choice; a remembered model counts only once it is listed.
 */
export function offeredGrounds(
  grounds: ModelGrounds,
  choicesOf: (harness: string) => ModelChoices | null | undefined,
): { grounds: ModelGrounds; pending?: string } {
  const [first] = earlierPicks(grounds);
  if (!first) return { grounds };
  const harness = harnessOf(first);
  const choices = choicesOf(harness);
  // A harness alone was picked for itself, also one for which nothing is listed.
  const harnessAlone = first === grounds.draft && !first.model && !first.credential_source;
  const listed = choices ? isOffered(first, choices) : first !== grounds.remembered.model;
  const stands = harnessAlone || listed;
  const left = stands ? grounds : without(first, grounds);
  if (choices === undefined) return { grounds: left, pending: harness };
  return stands ? { grounds } : offeredGrounds(left, choicesOf);
}

function without(pick: ChosenModel, grounds: ModelGrounds): ModelGrounds {
  const { draft, remembered, last } = grounds;
  if (pick === last) return { draft, remembered };
  if (pick !== draft) return { ...grounds, remembered: chosen({ effort: remembered.effort }) };
  const { permission_mode } = draft;
  return { ...grounds, draft: chosen({ ...DEFAULT_NEW_SESSION_DRAFT, permission_mode }) };
}
