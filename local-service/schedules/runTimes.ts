import { Cron } from "croner";
import type { Schedule } from "@/core/contract/schedule";
import { isoTime, MINUTE } from "../clock";

const CLOSEST_RUNS = 15 * MINUTE;
/** Enough runs to meet the two that lie closest, whatever the five fields say. */
const RUNS_LOOKED_AT = 100;

type Plan = Pick<Schedule, "cron" | "run_once_at" | "timezone">;

/** The time of the first run after `from`, in milliseconds; nothing when there is none any more. */
export function nextRun({ cron, run_once_at, timezone }: Plan, from: number): number | undefined {
  if (run_once_at) {
    const at = Date.parse(run_once_at);
    return at > from ? at : undefined;
  }
  // It has no callback, so that it only calculates: the timers are those of the service's clock.
  const next = cron && new Cron(cron, { timezone, mode: "5-part" }).nextRun(new Date(from));
  return next ? next.getTime() : undefined;
}

/** Whether the service takes a plan: a cron that it can read, in a zone that it knows, not too often. */
export function isPlan(plan: Plan, now: number): boolean {
  if (plan.run_once_at) return !Number.isNaN(Date.parse(plan.run_once_at));
  try {
    const { cron = "", timezone } = plan;
    const runs = new Cron(cron, { timezone, mode: "5-part" }).nextRuns(
      RUNS_LOOKED_AT,
      isoTime(now),
    );
    return (
      runs.length > 0 &&
      runs.every((run, at) => {
        const before = runs[at - 1];
        return !before || run.getTime() - before.getTime() >= CLOSEST_RUNS;
      })
    );
  } catch {
    return false;
  }
}
