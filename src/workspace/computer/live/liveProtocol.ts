import { originOf } from "@/common/webView/pageRules";
import { isRecord } from "@/core/contract/outsideData";
import type { DesktopLink } from "@/core/contract/preview";
import type { DeskPhase } from "../deskPhase";

/** How the live view stands with its desktop. */
export type LiveConn =
  /** Not running. */
  | "idle"
  /** A fresh start, without a failure that mattered so far. */
  | "connecting"
  | "ok"
  /** Something failed, and the next attempt is on its way. */
  | "reconn"
  /** Given up; waits for the user, as "limited" does. */
  | "fail"
  /** Too many open views, or too much traffic. */
  | "limited";

/** What happens in the web view that shows a link. */
export type LiveEvent =
  | { kind: "loaded" }
  | { kind: "neterror" }
  /** The page's process has ended. */
  | { kind: "crash" }
  | { kind: "http"; status: number }
  /** A message of the page, parsed. */
  | { kind: "msg"; data: unknown };

export type LiveAction =
  | { action: "ignore" | "ok" | "reauth" | "limited" }
  /** `relay`: it was the relay that failed, not the desktop. */
  | { action: "retry"; relay?: boolean };

/** What the page says of its desktop. */
export type DesktopMessage = {
  state: "unavailable" | "reauth" | "limited";
  status?: number;
  reason?: string;
  /** It ended because nobody had used it for long. */
  source?: "kasm";
};

/** A streak of failures that is older is given up. */
export const LIVE_FAIL_AFTER_MS = 30_000;
/** A desktop that is still starting is asked again after this time. */
export const LIVE_NOT_READY_MS = 4_000;

const BACKOFF_MS = [1_000, 2_000, 4_000];

/** How long to wait before the next attempt, after `count` earlier ones of the same streak. */
export const liveBackoffMs = (count: number): number => BACKOFF_MS[count] ?? 5_000;

/** How long a page may load before it counts as failed. */
export const liveLoadTimeoutMs = (route: DesktopLink["route"]): number =>
  route === "relay" ? 15_000 : 20_000;

export function parseDesktopMessage(value: unknown): DesktopMessage | undefined {
  if (!isRecord(value)) return undefined;
  const { wb, action, state, status, reason } = value;
  if (wb === undefined && action === "idle_session_timeout") {
    return { state: "unavailable", source: "kasm" };
  }
  if (wb !== "desktop") return undefined;
  if (state !== "unavailable" && state !== "reauth" && state !== "limited") return undefined;
  const message: DesktopMessage = { state };
  if (typeof status === "number" && Number.isInteger(status)) message.status = status;
  if (typeof reason === "string" && /^[a-z0-9_]{1,64}$/.test(reason)) message.reason = reason;
  return message;
}

/** The first picture is there. */
export const isLiveFrame = (value: unknown): boolean =>
  isRecord(value) && value.wb === "live" && value.state === "frame";

export function parseKasmConnectionState(value: unknown): string | undefined {
  if (!isRecord(value) || value.wb !== undefined || value.action !== "connection_state") {
    return undefined;
  }
  return typeof value.value === "string" ? value.value : undefined;
}

const IGNORE = { action: "ignore" } as const;

/** What an event asks for. A page that has loaded doesn't show a desktop yet. */
export function classifyLive(event: LiveEvent): LiveAction {
  switch (event.kind) {
    case "loaded":
      return IGNORE;
    case "neterror":
    case "crash":
      return { action: "retry" };
    case "http":
      if (event.status < 400) return IGNORE;
      if (event.status === 403 || event.status === 409) return { action: "reauth" };
      return { action: event.status === 429 ? "limited" : "retry" };
    case "msg":
      return classifyMessage(event.data);
  }
}

function classifyMessage(data: unknown): LiveAction {
  if (isLiveFrame(data)) return { action: "ok" };
  const connection = parseKasmConnectionState(data);
  if (connection === "connected") return { action: "ok" };
  if (connection === "disconnected") return { action: "retry" };
  const message = parseDesktopMessage(data);
  if (!message) return IGNORE;
  if (message.state !== "unavailable") return { action: message.state };
  return { action: "retry", relay: message.reason?.startsWith("relay_") ?? false };
}

/** Only the first failure of a link counts, and nothing that comes after it. */
export function stepLive(failed: boolean, event: LiveEvent): { failed: boolean; act: LiveAction } {
  if (failed) return { failed, act: IGNORE };
  const act = classifyLive(event);
  return { failed: act.action !== "ignore" && act.action !== "ok", act };
}

const HOPELESS = ["NOT_FOUND", "PERMISSION_DENIED", "FORBIDDEN", "PAYMENT_REQUIRED"];

/** What becomes of a desktop that didn't open, by the code and reason of its failure. */
export function openFailure(code: string, reason?: string): "limited" | "wait" | "stop" | "retry" {
  if (code === "LIMIT_EXCEEDED") return "limited";
  if (code === "ENV_NOT_READY") {
    return reason === undefined || reason === "desktop_not_ready" ? "wait" : "stop";
  }
  return HOPELESS.includes(code) ? "stop" : "retry";
}

const DESK_DECIDES: readonly DeskPhase[] = ["none", "off", "unsup", "prep", "late", "limited"];

/** What a live screen shows: without a desktop the computer's own phase, else that of the live view. */
export function livePhase(desk: DeskPhase, conn: LiveConn): DeskPhase {
  if (DESK_DECIDES.includes(desk)) return desk;
  if (conn === "ok") return desk === "taken" ? "taken" : "ok";
  return conn === "idle" || conn === "connecting" ? "conn" : conn;
}

export function sameOrigin(one: string | undefined, other: string | undefined): boolean {
  const origin = originOf(one);
  return origin !== undefined && origin === originOf(other);
}
