import type { ParamsOf } from "@/core/contract/calls";
import type { Schedule } from "@/core/contract/schedule";
import { deviceTimezone, planZone } from "./nextRun";
import { planCron, planUnchanged, readPlan, type SchedulePlan } from "./schedulePlan";
import { DEFAULT_NOTIFY, type NotifyChoice, notifyChoice, notifyOn } from "./scheduleRules";

/** What the editor lets the user change. */
export type ScheduleFields = {
  name: string;
  prompt: string;
  projectId: string | undefined;
  plan: SchedulePlan;
  notify: NotifyChoice;
};

const NEW_PLAN = "0 9 * * *";

export const newFields = (projectId: string | undefined): ScheduleFields => ({
  name: "",
  prompt: "",
  projectId,
  plan: readPlan(NEW_PLAN),
  notify: DEFAULT_NOTIFY,
});

export const fieldsOf = ({ name, spec, project_id, ...plan }: Schedule): ScheduleFields => ({
  name: name ?? "",
  prompt: spec?.prompt ?? "",
  projectId: project_id || undefined,
  plan: readPlan(plan.cron, plan.run_once_at, plan.timezone),
  notify: notifyChoice(spec?.notify_on),
});

type Request = ParamsOf<"schedule.UpsertSchedule">;

/** The request that makes a new schedule. */
export const newSchedule = ({
  name,
  prompt,
  projectId,
  plan,
  notify,
}: ScheduleFields): Request => ({
  project_id: projectId,
  name: name.trim(),
  kind: "agent",
  ...timesOf(plan),
  spec: { prompt: prompt.trim(), notify_on: notifyOn(notify) },
});

/**
 * The request that changes a schedule. It holds all of it, as it is `now`, but for what the user has
 * changed since the editor was `opened`: another device may have changed the rest meanwhile.
 */
export function changedSchedule(fields: ScheduleFields, opened: Schedule, now: Schedule): Request {
  const before = fieldsOf(opened);
  const latest = fieldsOf(now);
  const taken = <Name extends "name" | "prompt" | "projectId">(name: Name) =>
    fields[name] === before[name] ? latest[name] : fields[name];
  const { cron, run_once_at, timezone = deviceTimezone(), spec } = now;
  return {
    task_id: now.task_id,
    scope: now.scope,
    source_session_id: now.source_session_id,
    enabled: Boolean(now.enabled),
    kind: now.kind || "agent",
    // A timer belongs to its session alone.
    project_id: now.scope === "session" ? undefined : taken("projectId"),
    name: taken("name").trim(),
    ...(planUnchanged(fields.plan, opened)
      ? { cron, run_once_at, timezone }
      : timesOf(fields.plan, opened)),
    spec: {
      ...spec,
      prompt: taken("prompt").trim(),
      notify_on:
        fields.notify === before.notify ? (spec?.notify_on ?? []) : notifyOn(fields.notify),
    },
  };
}

/** Cron, moment and zone mean something only together. */
const timesOf = (plan: SchedulePlan, opened?: Schedule) => ({
  cron: plan.once ? undefined : planCron(plan),
  run_once_at: plan.once,
  timezone: planZone(plan, opened),
});
