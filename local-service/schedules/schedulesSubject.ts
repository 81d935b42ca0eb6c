import type { Schedule } from "@/core/contract/schedule";
import { defineOperations } from "../operation";
import { optionalText, requiredText, wholeNumber } from "../params";
import { PerUser } from "../perUser";
import type { Sessions } from "../sessions/sessions";
import type { Subject } from "../subject";
import { seedBusySchedules } from "./busySchedules";
import { Schedules } from "./schedules";

const operations = defineOperations({
  "schedule.ListSchedules": ({ schedules }, { user_id }, params) => {
    const projectId = optionalText(params, "project_id");
    const items = schedules
      .of(user_id)
      .all.filter(({ project_id }) => projectId === undefined || project_id === projectId);
    return { items: items.slice(0, wholeNumber(params, "limit", items.length)) };
  },

  "schedule.ConfirmDraft": ({ schedules, sessions }, { user_id }, params) => {
    const confirmed = schedules.of(user_id).confirmDraft(requiredText(params, "task_id"));
    tellDraftingSession(sessions, user_id, confirmed);
  },

  "schedule.DiscardDraft": ({ schedules, sessions }, { user_id }, params) => {
    const discarded = schedules.of(user_id).discardDraft(requiredText(params, "task_id"));
    tellDraftingSession(sessions, user_id, discarded);
  },
});

function tellDraftingSession(sessions: Sessions, userId: string, draft: Schedule): void {
  const session = sessions.find(userId, draft.source_session_id ?? "");
  const told = { status: "schedule_updated", schedule_updated: { task_id: draft.task_id } };
  if (session) sessions.append(session, "status", told);
}

export const schedulesSubject: Subject<{ schedules: PerUser<Schedules> }> = {
  create: () => ({ schedules: new PerUser(() => new Schedules()) }),
  operations,
  seed: { busy: seedBusySchedules },
};
