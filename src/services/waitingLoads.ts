import { isCode, NetworkError, UnreadableReplyError } from "@/core/api/errors";
import type { Scheduler } from "@/core/ports";
import type { RealtimeClient } from "@/core/realtime/realtimeClient";
import { backoffMs } from "@/core/realtime/reconnectPolicy";
import { Timer } from "@/core/timer";
import { GatewayError } from "./signin/gatewayErrors";

/** What a proxy answers when it can't reach the service. */
const PROXY_STATUSES = [502, 503, 504];

/**
 * Whether a call failed for want of a connection: nothing answered, or only something on the way to
 * the service did. It counts, too, when the service says itself that it is away for the moment.
 */
export function isUnreached(error: unknown): boolean {
  if (error instanceof NetworkError) return true;
  if (error instanceof UnreadableReplyError) return !error.isJson;
  if (error instanceof GatewayError) return !error.code && PROXY_STATUSES.includes(error.status);
  // The client gives this code to what a proxy answers, too.
  return isCode(error, "UPSTREAM_UNAVAILABLE");
}

/** `again` does nothing while a run is under way. */
export type WaitingLoad = { again(): void };

type Options = {
  realtime: Pick<
    RealtimeClient,
    "connectionInfo" | "onInfoChange" | "clientActivity" | "onActivityChange"
  >;
  scheduler: Scheduler;
  random?: () => number;
};

/**
 * Loads that failed for want of a connection. All run again when it may be back: the socket opens,
 * the network returns, the app comes to the foreground, or any other call is answered.
 *
 * An occasion may never come: before the first load there is no socket, and a socket may outlive a
 * gap that a request didn't. So while the app is visible one load at a time tries by itself, after
 * waits that grow as those of the socket. Its answer wakes the others.
 */
export class WaitingLoads {
  /** The one that has waited longest comes first. */
  private readonly waiting = new Set<WaitingLoad>();
  private readonly timer: Timer;
  private readonly options: Options;
  /** Tries since one of them last got through. */
  private tries = 0;
  /** Nothing has been answered since a load began to wait, or last tried by itself. */
  private silent = false;

  constructor(options: Options) {
    this.options = options;
    const { realtime, scheduler } = options;
    this.timer = new Timer(scheduler);
    let { status, network } = realtime.connectionInfo;
    realtime.onInfoChange((info) => {
      const opened = info.status === "open" && status !== "open";
      const online = info.network !== "offline" && network === "offline";
      ({ status, network } = info);
      if (opened || online) this.wakeAll();
    });
    let { visible } = realtime.clientActivity;
    realtime.onActivityChange((activity) => {
      const returned = activity.visible && !visible;
      visible = activity.visible;
      if (returned) this.wakeAll();
    });
  }

  /** Takes how a run has ended: with this error, or well. */
  ended(load: WaitingLoad, error?: unknown): void {
    const hasWaited = this.waiting.delete(load);
    if (isUnreached(error)) {
      // Only a load's first failure says that the service may be out of reach. If later ones counted
      // too, a load that never gets through would start all others again at every answered call.
      if (!hasWaited) this.silent = true;
      this.waiting.add(load);
    } else if (hasWaited) {
      this.tries = 0;
      this.timer.stop();
    }
    this.planTry();
  }

  /** A call of the service got through. Only the first one after an outage tells something new. */
  answered(): void {
    if (!this.silent) return;
    this.silent = false;
    this.wakeAll();
  }

  /** Asks until the service can be reached, and ends as that call does. */
  reach<T>(ask: () => Promise<T>): Promise<T> {
    return new Promise((resolve, reject) => {
      let running = false;
      const load: WaitingLoad = {
        again: async () => {
          if (running) return;
          running = true;
          try {
            const answer = await ask();
            this.ended(load);
            resolve(answer);
          } catch (error) {
            this.ended(load, error);
            if (!isUnreached(error)) reject(error);
          }
          running = false;
        },
      };
      load.again();
    });
  }

  /** Nobody wants the load any more. */
  forget(load: WaitingLoad): void {
    this.waiting.delete(load);
    if (this.waiting.size === 0) this.clear();
  }

  /** Nobody wants any of them. */
  clear(): void {
    this.waiting.clear();
    this.tries = 0;
    this.timer.stop();
  }

  private wakeAll(): void {
    for (const load of [...this.waiting]) load.again();
    this.planTry();
  }

  private planTry(): void {
    if (this.timer.waiting || this.waiting.size === 0) return;
    const { random = Math.random } = this.options;
    this.timer.start(backoffMs(this.tries, random()), () => this.tryOne());
  }

  private tryOne(): void {
    const [load] = this.waiting;
    if (!load || !this.options.realtime.clientActivity.visible) return;
    this.tries += 1;
    this.silent = true;
    // To the end of the line, lest one that never gets an answer stand in the way of the others.
    this.waiting.delete(load);
    this.waiting.add(load);
    load.again();
    this.planTry();
  }
}
