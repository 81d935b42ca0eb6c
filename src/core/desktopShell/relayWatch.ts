import type { Scheduler } from "../ports";
import { Timer } from "../timer";
import { type DesktopRouteMemory, RELAY_DIRECT_TTL_MS } from "./routeMemory";

/** A relay that has said nothing for so long is given up. */
export const RELAY_STATUS_TIMEOUT_MS = 15_000;

export type RelayMetric =
  | {
      event: "desktop_route_ready";
      workspace_id: string;
      route: string;
      open_to_ready_ms: number;
      fallback_reason?: string;
    }
  | {
      event: "desktop_route_fallback";
      workspace_id: string;
      reason: string;
      elapsed_ms: number;
    };

export type RelayWatchOptions = {
  workspaceId: string;
  clock: Pick<Scheduler, "now" | "setTimeout" | "clearTimeout">;
  memory: Pick<DesktopRouteMemory, "markDirect">;
  /** The connection has to be opened anew, now by the direct route. */
  onFallback(reason: string): void;
  emit?(metric: RelayMetric): void;
  timeoutMs?: number;
  minFallbackIntervalMs?: number;
};

export type RelayWatch = {
  /** A new attempt to connect begins. */
  opening(): void;
  linked(link: { route?: string }): void;
  /** Waits for a sign of life once more. */
  rearm(): void;
  /** A sign of life. */
  status(): void;
  ready(): void;
  /** Whether the reason was the relay's fault and led to the direct route. */
  unavailable(reason: string): boolean;
  readonly pending: boolean;
  readonly route: string | undefined;
  stop(): void;
};

export const isRelayReason = (reason: string) => reason.startsWith("relay_");

/** Moves the live connection to a cloud desktop off the relay when that stays silent. */
export function createRelayWatch(options: RelayWatchOptions): RelayWatch {
  const { workspaceId, clock, memory, onFallback, emit } = options;
  const { timeoutMs = RELAY_STATUS_TIMEOUT_MS } = options;
  const { minFallbackIntervalMs = RELAY_DIRECT_TTL_MS } = options;
  const waiting = new Timer(clock);
  let route: string | undefined;
  let startedAt: number | undefined;
  let linkedAt = 0;
  let readyTold = false;
  /** The next attempt goes on from the one that the relay let down. */
  let goesOn = false;
  let fallbackReason: string | undefined;
  let lastFallbackAt: number | undefined;

  const since = (start: number) => Math.max(0, clock.now() - start);

  const wait = () => {
    if (route === "relay") waiting.start(timeoutMs, () => fallBack("status_timeout"));
  };

  const fallBack = (reason: string): boolean => {
    waiting.stop();
    const recently =
      lastFallbackAt !== undefined && clock.now() - lastFallbackAt < minFallbackIntervalMs;
    if (route !== "relay" || recently) return false;
    lastFallbackAt = clock.now();
    memory.markDirect(workspaceId);
    // After a first picture only the time without one counts.
    if (readyTold) startedAt = linkedAt;
    readyTold = false;
    route = undefined;
    fallbackReason = reason;
    goesOn = true;
    emit?.({
      event: "desktop_route_fallback",
      workspace_id: workspaceId,
      reason,
      elapsed_ms: startedAt === undefined ? 0 : since(startedAt),
    });
    onFallback(reason);
    return true;
  };

  return {
    opening() {
      waiting.stop();
      route = undefined;
      if (!goesOn) {
        startedAt = clock.now();
        fallbackReason = undefined;
        readyTold = false;
      }
      goesOn = false;
    },
    linked(link) {
      waiting.stop();
      route = link.route ?? "direct";
      linkedAt = clock.now();
      wait();
    },
    rearm: wait,
    status: () => waiting.stop(),
    ready() {
      waiting.stop();
      if (readyTold || startedAt === undefined || route === undefined) return;
      readyTold = true;
      emit?.({
        event: "desktop_route_ready",
        workspace_id: workspaceId,
        route,
        open_to_ready_ms: since(startedAt),
        ...(fallbackReason === undefined ? {} : { fallback_reason: fallbackReason }),
      });
    },
    unavailable: (reason) => isRelayReason(reason) && fallBack(reason),
    get pending() {
      return waiting.waiting;
    },
    get route() {
      return route;
    },
    stop() {
      waiting.stop();
      goesOn = false;
    },
  };
}
