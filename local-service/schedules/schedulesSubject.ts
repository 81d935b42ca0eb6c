import { PerUser } from "../perUser";
import type { Subject } from "../subject";
import { seedBusySchedules } from "./busySchedules";
import { scheduleOperations } from "./scheduleOperations";
import { ScheduleRuns } from "./scheduleRuns";
import { Schedules } from "./schedules";

type State = { schedules: PerUser<Schedules>; scheduleRuns: ScheduleRuns };

export const schedulesSubject: Subject<State> = {
  create(service) {
    const scheduleRuns = new ScheduleRuns(service);
    const changed = () => scheduleRuns.plan();
    return { schedules: new PerUser(() => new Schedules(service.clock, changed)), scheduleRuns };
  },

  operations: scheduleOperations,

  seed: { busy: seedBusySchedules },

  start: ({ scheduleRuns }) => scheduleRuns.follow(),

  troubles: {
    runSchedule(
      { accounts, schedules, scheduleRuns },
      { task_id, fails }: { task_id: string; fails?: boolean },
    ) {
      for (const { user_id } of accounts.all) {
        const task = schedules.of(user_id).all.find((one) => one.task_id === task_id);
        if (task) scheduleRuns.run(user_id, task, { fails });
      }
    },
  },
};
