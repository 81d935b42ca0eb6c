import { expect, test } from "vitest";
import { scheduleState } from "./scheduleState";

const NOW = Date.parse("2026-03-06T09:00Z");
const PAST = "2026-03-06T08:59Z";
const LATER = "2026-03-06T09:01Z";

test.each([
  [{ status: "pending_confirm", next_run_at: LATER, consecutive_failures: 4 }, { kind: "draft" }],
  [{ consecutive_failures: 2 }, { kind: "paused" }],
  [{ consecutive_failures: 3 }, { kind: "failed", n: 3 }],
  [
    { enabled: true, consecutive_failures: 3, next_run_at: LATER },
    { kind: "next", at: LATER },
  ],
  [{ enabled: true }, { kind: "none" }],
  [{ enabled: true, run_once_at: PAST }, { kind: "over" }],
  [{ run_once_at: PAST }, { kind: "over" }],
  [{ run_once_at: LATER }, { kind: "paused" }],
  // This device's clock is fast.
  [
    { enabled: true, run_once_at: PAST, next_run_at: PAST },
    { kind: "next", at: PAST },
  ],
])("the state of %j is %j", (fields, state) => {
  expect(scheduleState({ task_id: "t1", ...fields }, NOW)).toEqual(state);
});
