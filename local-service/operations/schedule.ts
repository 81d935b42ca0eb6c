import { wholeNumber } from "../params";
import type { Operations } from "./operation";

export const scheduleOperations: Operations = {
  "schedule.ListSchedules": ({ holdings }, account, params) => {
    const { schedules } = holdings.of(account.user_id);
    return { items: schedules.slice(0, wholeNumber(params, "limit", schedules.length)) };
  },
};
