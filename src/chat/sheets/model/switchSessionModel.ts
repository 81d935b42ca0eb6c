import type { ApiClient } from "@/core/api/apiClient";
import type { ModelChoiceGroup } from "@/core/contract/catalog";
import type { Session } from "@/core/contract/session";
import type { ModelDraft } from "@/data/models/modelChoices";
import { switchRequest } from "@/data/models/modelDraft";
import type { NewSessionPrefsStore } from "@/services/remembered/newSessionPrefs";
import { modelPrefWrites, rememberModelPrefs } from "./pickedPrefs";

export type SwitchJob = {
  api: Pick<ApiClient, "call">;
  sessionId: string;
  harness: string | undefined;
  /** What the session runs with, and what it is to run with. */
  base: ModelDraft;
  draft: ModelDraft;
  effortPicked: boolean;
  group: ModelChoiceGroup;
  /** Asked when the conversation doesn't fit into the new model as it is. */
  confirmCompact(): Promise<boolean>;
  onSession(session: Session): void;
  prefs: Pick<NewSessionPrefsStore, "write">;
  userId: string | null;
};

/** The switched session, or nothing when the user would not have it compacted. Throws what a call throws. */
export async function switchSessionModel(job: SwitchJob): Promise<Session | undefined> {
  const { api, draft, group } = job;
  const request = switchRequest(job.sessionId, draft, group);
  const { compact_needed = false } = await api.call("session.PreviewSwitchModel", request);
  if (compact_needed && !(await job.confirmCompact())) return undefined;

  const confirmed = { ...request, confirm_compact: compact_needed };
  const session = await api.call("session.SwitchModel", confirmed);
  job.onSession(session);
  const before = { harness: job.harness ?? session.harness, draft: job.base };
  const writes = modelPrefWrites(
    before,
    { harness: session.harness, draft },
    job.effortPicked,
    group,
  );
  await rememberModelPrefs(job.prefs, job.userId, writes);
  return session;
}
