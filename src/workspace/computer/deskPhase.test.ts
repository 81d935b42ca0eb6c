import { expect, test } from "vitest";
import { ApiError, NetworkError } from "@/core/api/errors";
import { type DeskFacts, type DeskPhase, deskError, deskPhase, mergeEnv } from "./deskPhase";

const START = 1_000_000;
const env = (state: string) => ({ environment_id: "env_1", state });
const running = env("running");
const error = (code: string, reason?: string) => ({ code, reason });
const controller = { since: "2026-03-02T09:00:00Z" };

/** Every fact but these is that of a screen that has just opened. */
const PHASES: [DeskPhase, Partial<DeskFacts>][] = [
  ["none", { env: null }],
  ["prep", { now: START + 600_000 }],
  ["none", { env: env("failed") }],
  ["off", { env: env("retained"), error: error("NETWORK") }],
  ["prep", { env: env("provisioning"), now: START + 120_000 }],
  ["late", { env: env("provisioning"), now: START + 120_001 }],
  ["ok", { env: running }],
  ["ok", { env: env("a newer word"), status: { state: "ready" } }],
  ["fail", { env: running, status: { state: "failed" } }],
  ["prep", { env: running, status: { state: "starting" } }],
  ["off", { env: running, status: { state: "stopped" } }],
  ["unsup", { env: running, status: { state: "unknown" } }],
  ["ok", { env: running, status: { controller, control_epoch: 7 }, ownEpoch: 7 }],
  ["taken", { env: running, status: { controller, control_epoch: 7 }, ownEpoch: 6 }],
  ["taken", { env: running, status: { controller, control_epoch: 7 } }],
  ["ok", { env: running, status: { controller } }],
  ["ok", { env: running, status: { control_epoch: 7 } }],
  ["limited", { env: running, status: { state: "stopped" }, error: error("LIMIT_EXCEEDED") }],
  ["unsup", { env: running, error: error("ENV_NOT_READY", "runtime_outdated") }],
  ["fail", { env: running, error: error("ENV_NOT_READY", "desktop_failed") }],
  ["prep", { env: running, error: error("ENV_NOT_READY", "desktop_not_ready") }],
  ["off", { env: running, error: error("NOT_FOUND") }],
  ["prep", { env: running, status: { state: "starting" }, error: error("NOT_FOUND") }],
  ["reconn", { env: running, error: error("NETWORK"), now: START + 30_000 }],
  ["fail", { env: running, error: error("NETWORK"), now: START + 30_001 }],
  ["reconn", { env: running, error: error("OTHER"), lastOkAt: START + 1, now: START + 30_001 }],
];

test.each(PHASES)("%s: %o", (phase, facts) => {
  expect(deskPhase({ error: null, prepSince: START, now: START, ...facts })).toBe(phase);
});

test("a failure keeps its code and the service's reason", () => {
  const body = { code: "ENV_NOT_READY", message: "", details: { reason: "desktop_failed" } };
  expect(deskError(new ApiError("ENV_NOT_READY", "", 409, body))).toEqual({
    code: "ENV_NOT_READY",
    reason: "desktop_failed",
  });
  expect(deskError(new NetworkError())).toEqual({ code: "NETWORK" });
  expect(deskError("?")).toEqual({ code: "UNKNOWN" });
});

test("a short reply blanks neither storage nor address of the same computer", () => {
  const storage = { used_bytes: 1, total_bytes: 2 };
  const full = { ...running, storage, egress_ip: "192.0.2.7" };
  expect(mergeEnv(full, { ...running, egress_ip: "192.0.2.8" })).toEqual({
    ...full,
    egress_ip: "192.0.2.8",
  });
  const another = { environment_id: "env_2", state: "running" };
  expect(mergeEnv(full, another)).toBe(another);
  const gone = env("deleted");
  expect(mergeEnv(full, gone)).toBe(gone);
});
