import type { ParamsOf } from "@/core/contract/calls";
import { earlierPicks, harnessOf, type ModelGrounds } from "@/data/models/earlierPicks";
import { CLOUD_HOST } from "@/services/remembered/hosts";
import { draftToCreateFields, type NewSessionDraft } from "@/services/remembered/newSessionDraft";
import { chosen } from "@/services/remembered/storedRecord";
import { newSessionLocation } from "../place/selection";

/** The pick that wins. */
export function leadingChoice(grounds: ModelGrounds) {
  const [first] = earlierPicks(grounds);
  const { payer, draft } = grounds;
  return { ...first, ...payer, harness: harnessOf(first), radazevid: draft.radazevid };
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
