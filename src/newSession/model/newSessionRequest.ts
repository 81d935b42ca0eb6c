import { CLOUD_HOST } from "@/services/remembered/hosts";
import {
  DEFAULT_NEW_SESSION_DRAFT,
  draftToCreateFields,
  hasModelChoice,
  type NewSessionDraft,
} from "@/services/remembered/newSessionDraft";
import type { NewSessionPrefs } from "@/services/remembered/newSessionPrefs";
import { chosen } from "@/services/remembered/storedRecord";
import type { LastChoice } from "@/shell/feedReplies";
import { newSessionLocation } from "../place/selection";

/** What is remembered on this device and still offered. */
export type Remembered = Pick<NewSessionPrefs, "model" | "effort">;

/** The three that may say which model runs, in the order in which they count. */
export type ModelGrounds = { draft: NewSessionDraft; remembered: Remembered; last?: LastChoice };

type Choice = LastChoice & Pick<NewSessionDraft, "radazevid"> & { harness: string };

/** The one of them that counts. Chip and request both read it, so that they can't differ. */
export function leadingChoice({ draft, remembered: { model }, last = {} }: ModelGrounds): Choice {
  if (hasModelChoice(draft)) return draft;
  // Who pays is known only for the model that was used last.
  const isLast = model?.harness === last.harness && (model?.model ?? "") === (last.model ?? "");
  if (model && !isLast) return model;
  const harness = last.harness || DEFAULT_NEW_SESSION_DRAFT.harness;
  return { ...last, harness, radazevid: undefined };
}

/** The body of "session.CreateSession". */
export function newSessionRequest(
  grounds: ModelGrounds & { projectId?: string | null; host?: string },
) {
  const { draft, remembered, projectId, host = CLOUD_HOST } = grounds;
  const fields = draftToCreateFields(leadingChoice(grounds));
  return chosen({
    project_id: projectId ?? undefined,
    ...fields,
    reasoning_effort: draft.reasoning_effort ?? remembered.effort ?? fields.reasoning_effort,
    permission_mode: draft.permission_mode,
    confirm_full_access: draft.permission_mode === "full" || undefined,
    ...newSessionLocation(host),
  });
}

export type NewSessionRequest = ReturnType<typeof newSessionRequest>;
