import { expect, it } from "vitest";
import type { ErrorPayload, StatusPayload } from "./eventPayloads";
import { endNotice, isCredentialMissing } from "./turnEndNotice";
import {
  DORMANT_MSG,
  GENERIC_END_NOTICES,
  HELPER_OFFLINE_STOP_MSG,
  INTERRUPT_REASON_MSG,
  RUNNER_UPGRADE_INTERRUPT_MSG,
  SHUTDOWN_STOP_MSG,
} from "./turnEndTexts";

const OPEN = { turnOpen: true, turnEnded: false, upgradeNoticed: false };
const ENDED = { turnOpen: false, turnEnded: true, upgradeNoticed: false };
const NOTICED = { ...OPEN, upgradeNoticed: true };

const cases: [string, string | undefined, typeof OPEN, unknown][] = [
  ["turn_completed", undefined, OPEN, undefined],
  ["turn_stopped", "steered", OPEN, undefined],
  ["turn_stopped", undefined, ENDED, undefined],
  ["turn_stopped", "runner_upgrade", NOTICED, RUNNER_UPGRADE_INTERRUPT_MSG],
  ["turn_stopped", "shutdown", OPEN, SHUTDOWN_STOP_MSG],
  ["turn_stopped", "helper_offline", OPEN, HELPER_OFFLINE_STOP_MSG],
  ["turn_stopped", "constructor", OPEN, GENERIC_END_NOTICES.turn_stopped.msg],
  ["run_interrupted", "runner_upgrade", OPEN, RUNNER_UPGRADE_INTERRUPT_MSG],
  ["run_interrupted", "runner_upgrade", NOTICED, undefined],
  ["run_interrupted", "runner_upgrade", ENDED, DORMANT_MSG],
  ["run_interrupted", "lost", ENDED, DORMANT_MSG],
  ["run_interrupted", "lost", OPEN, INTERRUPT_REASON_MSG.lost],
  ["run_interrupted", "constructor", OPEN, GENERIC_END_NOTICES.run_interrupted.msg],
  ["run_failed", undefined, ENDED, GENERIC_END_NOTICES.run_failed.msg],
];

it.each(cases)("%s with reason %s, %o", (status, reason, turn, msg) => {
  const payload: StatusPayload = { status, reason };
  expect(endNotice(payload, turn)?.msg).toBe(msg);
});

const COMPLAINT = " NOT LOGGED IN · Please run /login";

it.each<[ErrorPayload, boolean]>([
  [{ code: "credential_missing" }, true],
  [{ message: COMPLAINT }, true],
  [{ code: "subscription_expired", message: COMPLAINT }, false],
  [{ message: "You are not logged in · please run /login" }, false],
])("%o means missing credentials: %s", (payload, missing) => {
  expect(isCredentialMissing(payload)).toBe(missing);
});
