import type { ApiClient } from "@/core/api/apiClient";
import type { ModelChoiceGroup, ModelDraft } from "@/data/models/modelChoices";
import { switchRequest } from "@/data/models/modelDraft";
import type { NewSessionPrefsStore } from "@/services/remembered/newSessionPrefs";
import type { ChatSessionRecord } from "../../session/useChatSession";
import { modelPrefWrites, rememberModelPrefs } from "./pickedPrefs";

export type ModelSwitch = {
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
  onSession(session: ChatSessionRecord): void;
  prefs: Pick<NewSessionPrefsStore, "write">;
  userId: string | null;
};

/** The switched session, or nothing when the user would not have it compacted. Throws what a call throws. */
export async function switchSessionModel(job: ModelSwitch): Promise<ChatSessionRecord | undefined> {
  const { api, draft, group } = job;
  const request = switchRequest(job.sessionId, draft, group);
  const { compact_needed = false } = await api.call<{ compact_needed?: boolean }>(
    "session.PreviewSwitchModel",
    request,
  );
  if (compact_needed && !(await job.confirmCompact())) return undefined;

  const session = await api.call<ChatSessionRecord>("session.SwitchModel", {
    ...request,
    confirm_compact: compact_needed,
  });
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
