import type { Schedule, ScheduleSpec } from "@/core/contract/schedule";
import { defineOperations } from "../operation";
import { flag, invalid, list, optionalText, requiredText, sentAs, wholeNumber } from "../params";
import type { Sessions } from "../sessions/sessions";
import { isPlan } from "./runTimes";

export const scheduleOperations = defineOperations({
  "schedule.ListSchedules": ({ schedules }, { user_id }, params) => {
    const projectId = optionalText(params, "project_id");
    const scope = optionalText(params, "scope");
    const items = schedules
      .of(user_id)
      .all.filter(({ project_id }) => projectId === undefined || project_id === projectId)
      .filter((task) => scope === undefined || (task.scope ?? "project") === scope);
    return { items: items.slice(0, wholeNumber(params, "limit", items.length)) };
  },

  "schedule.UpsertSchedule"(service, { user_id }, params) {
    const { schedules, projects, sessions, random, clock } = service;
    const own = schedules.of(user_id);
    const taskId = optionalText(params, "task_id");
    const known = taskId === undefined ? undefined : own.get(taskId);
    const projectId = optionalText(params, "project_id");
    const scope = optionalText(params, "scope") ?? known?.scope ?? "project";
    if (projectId) projects.get(user_id, projectId);
    else if (scope !== "session") throw invalid(params, "project_id");

    const plan = {
      cron: optionalText(params, "cron"),
      run_once_at: optionalText(params, "run_once_at"),
      timezone: requiredText(params, "timezone"),
    };
    if (!isPlan(plan, clock.wall()))
      throw invalid(params, plan.run_once_at ? "run_once_at" : "cron");
    const spec = sentAs<ScheduleSpec>(params.spec);
    if (!requiredText(spec, "prompt").trim()) throw invalid(spec, "prompt");
    const name = requiredText(params, "name");
    if (!name.trim()) throw invalid(params, "name");

    const task: Schedule = {
      status: "active",
      created_via: "manual",
      ...known,
      ...plan,
      enabled: params.enabled === undefined || flag(params, "enabled"),
      task_id: taskId ?? random.id("sch"),
      name,
      kind: requiredText(params, "kind"),
      scope,
      project_id: projectId,
      source_session_id: optionalText(params, "source_session_id") ?? known?.source_session_id,
      spec: {
        ...known?.spec,
        ...(params.spec as ScheduleSpec),
        notify_on: list(spec, "notify_on") as string[],
      },
    };
    own.put(task);
    if (known) tellDraftingSession(sessions, user_id, "schedule_updated", task);
  },

  "schedule.Toggle"({ schedules, sessions }, { user_id }, params) {
    const task = schedules
      .of(user_id)
      .toggle(requiredText(params, "task_id"), flag(params, "enabled"));
    tellDraftingSession(sessions, user_id, "schedule_updated", task);
    return task;
  },

  "schedule.DeleteSchedule"({ schedules, sessions }, { user_id }, params) {
    const task = schedules.of(user_id).remove(requiredText(params, "task_id"));
    tellDraftingSession(sessions, user_id, "schedule_deleted", task);
  },

  "schedule.ConfirmDraft"({ schedules, sessions }, { user_id }, params) {
    const task = schedules.of(user_id).confirmDraft(requiredText(params, "task_id"));
    tellDraftingSession(sessions, user_id, "schedule_updated", task);
  },

  "schedule.DiscardDraft"({ schedules, sessions }, { user_id }, params) {
    const task = schedules.of(user_id).discardDraft(requiredText(params, "task_id"));
    tellDraftingSession(sessions, user_id, "schedule_updated", task);
  },
});

type Change = "schedule_updated" | "schedule_deleted";

/** The chat in which an agent drafted the task shows what has become of it. */
function tellDraftingSession(sessions: Sessions, userId: string, change: Change, task: Schedule) {
  const session = sessions.find(userId, task.source_session_id ?? "");
  const { task_id, project_id, name } = task;
  const payload = { status: change, [change]: { task_id, project_id, name } };
  if (session) sessions.append(session, "status", payload);
}
