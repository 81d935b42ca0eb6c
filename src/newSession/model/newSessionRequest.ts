import type { LastChoice } from "@/core/contract/account";
import type { ParamsOf } from "@/core/contract/calls";
import { earlierPicks, type RememberedPick } from "@/data/models/earlierPicks";
import { CLOUD_HOST } from "@/services/remembered/hosts";
import {
  DEFAULT_NEW_SESSION_DRAFT,
  draftToCreateFields,
  type NewSessionDraft,
} from "@/services/remembered/newSessionDraft";
import { chosen } from "@/services/remembered/storedRecord";
import { newSessionLocation } from "../place/selection";

/**
 * The three sources that may decide which model runs. `remembered` holds only what is still
 * offered.
 */
export type ModelGrounds = {
  draft: NewSessionDraft;
  remembered: RememberedPick;
  last?: LastChoice;
};

/** The source that wins. */
export function leadingChoice({ draft, remembered, last }: ModelGrounds) {
  const [first] = earlierPicks(draft, last, remembered);
  const harness = first?.harness || DEFAULT_NEW_SESSION_DRAFT.harness;
  return { ...first, harness, radazevid: draft.radazevid };
}

export type NewSessionRequest = ParamsOf<"session.CreateSession"> &
  Pick<NewSessionDraft, "permission_mode">;

export function newSessionRequest(
  grounds: ModelGrounds & { projectId?: string | null; host?: string },
): NewSessionRequest {
  const { draft, remembered, projectId, host = CLOUD_HOST } = grounds;
  const fields = draftToCreateFields(leadingChoice(grounds));
  return chosen<NewSessionRequest>({
    project_id: projectId ?? undefined,
    ...fields,
    reasoning_effort: draft.reasoning_effort ?? remembered.effort ?? fields.reasoning_effort,
    permission_mode: draft.permission_mode,
    confirm_full_access: draft.permission_mode === "full" || undefined,
    ...newSessionLocation(host),
  });
}
