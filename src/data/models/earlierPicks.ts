import type { ChosenModel } from "@/core/contract/catalog";
import { hasModelChoice, type NewSessionDraft } from "@/services/remembered/newSessionDraft";
import type { NewSessionPrefs } from "@/services/remembered/newSessionPrefs";

export type RememberedPick = Pick<NewSessionPrefs, "model" | "effort">;

/**
 * What may say which model a new session gets, the weightiest first: the draft, what is remembered on this
 * device, the account's last choice. Request, chip and model sheet all go by it, so that they can't differ.
 */
export function earlierPicks(
  draft: NewSessionDraft,
  last: ChosenModel | undefined,
  { model }: RememberedPick,
): ChosenModel[] {
  // The last choice also knows who pays, so it stands in for a remembered model that is the same.
  const wasLast = model?.harness === last?.harness && (model?.model ?? "") === (last?.model ?? "");
  const picks = [hasModelChoice(draft) ? draft : undefined, wasLast ? undefined : model, last];
  return picks.filter((pick) => pick !== undefined);
}
