import { ApiError, detail, NetworkError } from "@/core/api/errors";
import type { Environment } from "@/core/contract/lifecycle";
import type { DesktopStatus } from "@/core/contract/preview";

/** What the user is told of the cloud computer's desktop. */
export type DeskPhase =
  | "none"
  | "prep"
  | "late"
  | "off"
  | "fail"
  | "unsup"
  | "limited"
  | "reconn"
  | "taken"
  | "ok"
  /** Only of the live view: it is connecting. */
  | "conn";

export type DeskError = {
  /** One of the service's codes, "NETWORK" or "UNKNOWN". */
  code: string;
  reason?: string;
};

/** All that decides about the phase. Times are milliseconds of the wall clock. */
export type DeskFacts = {
  /** Null when there is no computer, absent until that is known. */
  env?: Environment | null;
  status?: DesktopStatus;
  error: DeskError | null;
  /** When the last good snapshot came. */
  lastOkAt?: number;
  /** When the watching began. */
  prepSince?: number;
  /** The grant under which this device controls the desktop. */
  ownEpoch?: number;
  now: number;
};

export const DESK_LATE_AFTER_MS = 120_000;
export const DESK_FAIL_AFTER_MS = 30_000;

/** A stopped, missing or starting computer shows as that, whatever went wrong since. */
export function deskPhase(facts: DeskFacts): DeskPhase {
  const { env, error, status } = facts;
  if (env === null) return "none";
  if (env === undefined) return "prep";
  switch (env.state) {
    case "deleted":
    case "failed":
      return "none";
    case "retained":
      return "off";
    case "provisioning":
    case "replacing":
      return preparing(facts);
  }
  if (error) return troubledPhase(facts, error);
  switch (status?.state) {
    case "failed":
      return "fail";
    case "starting":
      return preparing(facts);
    case "stopped":
      return "off";
    case "unknown":
      return "unsup";
  }
  return isElsewhere(facts) ? "taken" : "ok";
}

/** By its record alone. Until that is known, it may. */
export const mayRun = (env: DeskFacts["env"]): boolean =>
  env === undefined || deskPhase({ env, error: null, now: 0 }) === "ok";

function troubledPhase(facts: DeskFacts, { code, reason }: DeskError): DeskPhase {
  switch (code) {
    case "LIMIT_EXCEEDED":
      return "limited";
    case "ENV_NOT_READY":
      if (reason === "runtime_outdated") return "unsup";
      return reason === "desktop_failed" ? "fail" : preparing(facts);
    case "NOT_FOUND":
      return facts.status?.state === "starting" ? preparing(facts) : "off";
  }
  const since = facts.lastOkAt ?? facts.prepSince;
  return since !== undefined && facts.now - since > DESK_FAIL_AFTER_MS ? "fail" : "reconn";
}

const preparing = ({ now, prepSince }: DeskFacts): DeskPhase =>
  prepSince !== undefined && now - prepSince > DESK_LATE_AFTER_MS ? "late" : "prep";

/** Another device holds mouse and keyboard. */
const isElsewhere = ({ status, ownEpoch }: DeskFacts): boolean =>
  status?.controller !== undefined &&
  status.control_epoch !== undefined &&
  status.control_epoch !== ownEpoch;

/** There is no desktop to be seen, or not the one of this moment. */
export const deskDown = (phase: DeskPhase): boolean => phase !== "ok" && phase !== "taken";

export const deskHasComputer = (phase: DeskPhase): boolean => phase !== "none";

export function deskError(failure: unknown): DeskError {
  if (failure instanceof NetworkError) return { code: "NETWORK" };
  if (!(failure instanceof ApiError)) return { code: "UNKNOWN" };
  return { code: failure.code, reason: detail(failure.body, "reason") };
}

/**
 * The new record. A short reply about the same computer keeps what it doesn't tell: storage and
 * egress address.
 */
export function mergeEnv(before: Environment | null | undefined, next: Environment): Environment {
  const stands = next.state === "running" || next.state === "retained";
  const isSame = before?.environment_id === next.environment_id;
  if (!before || !isSame || !stands || (next.storage && next.egress_ip)) return next;
  return {
    ...next,
    storage: next.storage ?? before.storage,
    egress_ip: next.egress_ip || before.egress_ip,
  };
}
