import type { Schedule } from "@/core/contract/schedule";
import { isoTime, type ServiceClock } from "../clock";
import { ServiceError } from "../serviceError";
import { nextRun } from "./runTimes";

/** So many failed runs in a row pause a task. */
const PAUSING_FAILURES = 3;

/** One user's scheduled tasks, and the drafts of an agent that wait for the user's decision. */
export class Schedules {
  private records: readonly Schedule[] = [];

  constructor(
    private readonly clock: ServiceClock,
    private readonly changed: () => void,
  ) {}

  /** As clients see them. A paused task has no next run; a draft says when it would have one. */
  get all(): readonly Schedule[] {
    const now = this.clock.wall();
    return this.records.map((task) => {
      const runs = task.enabled || task.status === "pending_confirm";
      const next = runs ? nextRun(task, now) : undefined;
      return { ...task, next_run_at: next === undefined ? undefined : isoTime(next) };
    });
  }

  get(taskId: string): Schedule {
    const task = this.all.find(({ task_id }) => task_id === taskId);
    if (!task) throw new ServiceError("NOT_FOUND");
    return task;
  }

  /** Adds tasks, or puts them in the place of those with the same ids. */
  put(...tasks: Schedule[]): void {
    const ids = new Set(tasks.map(({ task_id }) => task_id));
    this.records = [...this.records.filter(({ task_id }) => !ids.has(task_id)), ...tasks];
    this.changed();
  }

  remove(taskId: string): Schedule {
    const task = this.get(taskId);
    this.records = this.records.filter(({ task_id }) => task_id !== taskId);
    this.changed();
    return task;
  }

  confirmDraft(taskId: string): Schedule {
    this.put({ ...this.draft(taskId), status: "active", enabled: true });
    return this.get(taskId);
  }

  discardDraft(taskId: string): Schedule {
    return this.remove(this.draft(taskId).task_id);
  }

  toggle(taskId: string, enabled: boolean): Schedule {
    const task = this.get(taskId);
    if (task.status === "pending_confirm") throw new ServiceError("CONFLICT");
    this.put({ ...task, enabled, ...(enabled ? { consecutive_failures: 0 } : {}) });
    return this.get(taskId);
  }

  /** Counts how a run ended. The task may have been deleted meanwhile. */
  ran(taskId: string, well: boolean): Schedule | undefined {
    const task = this.records.find(({ task_id }) => task_id === taskId);
    if (!task) return undefined;
    const consecutive_failures = well ? 0 : (task.consecutive_failures ?? 0) + 1;
    const paused = consecutive_failures >= PAUSING_FAILURES;
    this.put({ ...task, consecutive_failures, enabled: task.enabled && !paused });
    return this.get(taskId);
  }

  private draft(taskId: string): Schedule {
    const draft = this.get(taskId);
    if (draft.status !== "pending_confirm") throw new ServiceError("CONFLICT");
    return draft;
  }
}
