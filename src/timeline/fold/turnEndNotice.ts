import { ownValue } from "@/core/ownValue";
import type { ZhEnMsg } from "@/core/pair";
import type { BlockCarry } from "./blockCarry";
import type { ErrorPayload, StatusPayload } from "./eventPayloads";
import type { NoticeTone, RunEnvMark } from "./foldItem";
import {
  CREDENTIAL_MISSING_CODE,
  DORMANT_MSG,
  GENERIC_END_NOTICES,
  HELPER_OFFLINE_STOP_MSG,
  INTERRUPT_REASON_MSG,
  RUNNER_UPGRADE_INTERRUPT_MSG,
  SHUTDOWN_STOP_MSG,
  SUBSCRIPTION_ERROR_CODES,
} from "./turnEndTexts";

export type EndNotice = { tone: NoticeTone; msg: ZhEnMsg; rn?: RunEnvMark };

type TurnFlags = Pick<BlockCarry, "turnOpen" | "turnEnded" | "upgradeNoticed">;

const DORMANT: EndNotice = { tone: "info", msg: DORMANT_MSG, rn: "dormant" };
const SHUTDOWN: EndNotice = { tone: "info", msg: SHUTDOWN_STOP_MSG, rn: "shutdown" };
const HELPER_OFFLINE: EndNotice = {
  tone: "info",
  msg: HELPER_OFFLINE_STOP_MSG,
  rn: "helper_offline",
};
/** Shown once in a turn. */
export const UPGRADED_NOTICE: EndNotice = {
  tone: "warning",
  msg: RUNNER_UPGRADE_INTERRUPT_MSG,
  rn: "upgraded",
};

/**
 * What the timeline says about the end of a turn, if anything. `turn` is how things stood before
 * this very status changed them.
 */
export function endNotice(payload: StatusPayload, turn: TurnFlags): EndNotice | undefined {
  const { status, reason } = payload;
  if (status === "run_interrupted") return interruptNotice(reason, turn);
  if (status === "run_failed") return GENERIC_END_NOTICES.run_failed;
  if (status !== "turn_stopped" || isSteerStop(payload) || turn.turnEnded) return undefined;
  if (reason === "runner_upgrade") return UPGRADED_NOTICE;
  if (reason === "shutdown") return SHUTDOWN;
  if (reason === "helper_offline") return HELPER_OFFLINE;
  return GENERIC_END_NOTICES.turn_stopped;
}

function interruptNotice(reason: string | undefined, turn: TurnFlags): EndNotice | undefined {
  const upgrade = reason === "runner_upgrade";
  if (upgrade && turn.upgradeNoticed) return undefined;
  // With no turn to interrupt, the session only went to sleep.
  if (!turn.turnOpen) return DORMANT;
  if (upgrade) return UPGRADED_NOTICE;
  if (reason === "shutdown") return SHUTDOWN;
  const msg = interruptReasonMsg(reason);
  return msg ? { tone: "warning", msg } : GENERIC_END_NOTICES.run_interrupted;
}

export function interruptReasonMsg(reason: string | undefined): ZhEnMsg | undefined {
  return reason ? ownValue(INTERRUPT_REASON_MSG, reason) : undefined;
}

/** The turn was stopped only to go on with a new message of the user. */
export function isSteerStop(payload: StatusPayload): boolean {
  return payload.status === "turn_stopped" && payload.reason === "steered";
}

const CLI_COMPLAINT = /^\s*not logged in\s*·\s*please run \/login\b/i;

/** The agent's command line asks for a sign-in that can't be done from here. */
export function isCliNotLoggedIn(text: unknown): boolean {
  return typeof text === "string" && CLI_COMPLAINT.test(text);
}

export function isCredentialMissing(payload: ErrorPayload | undefined): boolean {
  if (!payload) return false;
  if (payload.code === CREDENTIAL_MISSING_CODE) return true;
  return !SUBSCRIPTION_ERROR_CODES.has(payload.code ?? "") && isCliNotLoggedIn(payload.message);
}
