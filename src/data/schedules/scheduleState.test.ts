import { expect, test } from "vitest";
import { scheduleState } from "./scheduleState";

const AT = "2026-03-06T09:00Z";

test.each([
  [{ status: "pending_confirm", next_run_at: AT, consecutive_failures: 4 }, { kind: "draft" }],
  [{ consecutive_failures: 2 }, { kind: "paused" }],
  [{ consecutive_failures: 3 }, { kind: "failed", n: 3 }],
  [
    { enabled: true, consecutive_failures: 3, next_run_at: AT },
    { kind: "next", at: AT },
  ],
  [{ enabled: true }, { kind: "none" }],
])("the state of %j is %j", (fields, state) => {
  expect(scheduleState({ task_id: "t1", ...fields })).toEqual(state);
});
