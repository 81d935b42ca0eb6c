import type { ApiClient } from "@/core/api/apiClient";
import { isCode } from "@/core/api/errors";
import { byText } from "@/core/byText";
import type { Project } from "@/core/contract/project";
import type { Schedule } from "@/core/contract/schedule";
import { fewAtATime } from "@/core/fewAtATime";
import { isUnreached } from "@/services/waitingLoads";

export type SchedulesData = {
  tasks: readonly Schedule[];
  /** As the service lists them, the deleted ones too. */
  projects: readonly Project[];
  names: ReadonlyMap<string, string>;
};

/** As the service will have it. Who resumes a task forgives its failures. */
export const toggled = (schedule: Schedule, enabled: boolean): Schedule => ({
  ...schedule,
  enabled,
  consecutive_failures: enabled ? 0 : schedule.consecutive_failures,
});

/** One list, by name; a task that several lists hold counts as the first has it. */
export function mergeTasks(lists: readonly (readonly Schedule[])[]): Schedule[] {
  const byId = new Map<string, Schedule>();
  for (const task of lists.flat()) if (!byId.has(task.task_id)) byId.set(task.task_id, task);
  return [...byId.values()].sort((a, b) => byText(a.name ?? "", b.name ?? ""));
}

export async function loadSchedules(api: Pick<ApiClient, "call">): Promise<SchedulesData> {
  const { projects = [] } = await api.call("project.ListProjects", {});
  const living = projects.filter(({ state }) => state !== "deleted");
  const lists = await fewAtATime(
    [...living.map(({ project_id }) => ({ project_id })), TIMERS],
    async (which) => {
      const list = api.call("schedule.ListSchedules", which);
      return which === TIMERS ? list.catch(withoutTimers) : list;
    },
  );
  return {
    tasks: mergeTasks(lists.map(({ items = [] }) => items)),
    projects,
    names: new Map(projects.map(({ project_id, name = "" }) => [project_id, name])),
  };
}

const TIMERS = { scope: "session" } as const;

/** Older services know no timers of sessions. Whatever passes says nothing of that. */
function withoutTimers(error: unknown): { items?: readonly Schedule[] } {
  if (isUnreached(error) || isCode(error, "RATE_LIMITED")) throw error;
  return {};
}
