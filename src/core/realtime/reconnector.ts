import type { Scheduler } from "../ports";
import { Timer } from "../timer";
import {
  type Loss,
  offlineRetryMs,
  planReconnect,
  RECONNECT,
  type ReconnectTimings,
  spread,
} from "./reconnectPolicy";

export type ReconnectorOptions = {
  scheduler: Scheduler;
  random: () => number;
  wallNow: () => number;
  timings: ReconnectTimings;
  connect(): void;
};

/** Holds what is known about earlier attempts, and the timer of the next one. */
export class Reconnector {
  /** Attempts since the last stable connection. */
  attempt = 0;
  /** Slowed down because the network is offline. */
  paused = false;
  /** Wall-clock time of the planned attempt, for whoever shows a countdown. */
  retryAt: number | undefined;
  /** How many of the attempts were made while offline. */
  private offlineBumps = 0;
  private restartUntil: number | undefined;
  private readonly timer: Timer;

  constructor(private readonly options: ReconnectorOptions) {
    this.timer = new Timer(options.scheduler);
  }

  get waiting(): boolean {
    return this.timer.waiting;
  }

  afterLoss(loss: Loss, network: { offline: boolean; foreground: boolean }): void {
    const { scheduler, random, timings } = this.options;
    const plan = planReconnect({
      ...network,
      loss,
      attempt: this.attempt,
      now: scheduler.now(),
      restartUntil: this.restartUntil,
      timings,
      draw: random(),
    });
    this.restartUntil = plan.restartUntil;
    if (network.offline) {
      this.paused = true;
      this.offlineBumps += 1;
    }
    if (plan.counts) this.attempt += 1;
    this.arm(plan.delayMs);
  }

  /** The network went away while an attempt was planned. */
  pause(): void {
    this.paused = true;
    this.arm(offlineRetryMs(this.options.timings, this.options.random()));
  }

  /** The network came back: all clients notice at once, so each waits a little of its own. */
  soon(): void {
    this.cancel();
    this.arm(spread(this.options.random(), RECONNECT.kickSpreadMs));
  }

  /** The next attempt takes place now, or is no longer needed. */
  cancel(): void {
    this.timer.stop();
    this.paused = false;
    this.retryAt = undefined;
  }

  forgetAttempts(): void {
    this.attempt = 0;
    this.offlineBumps = 0;
  }

  /** Attempts without a network say nothing about the service. */
  forgiveOffline(): void {
    this.attempt = Math.max(0, this.attempt - this.offlineBumps);
    this.offlineBumps = 0;
  }

  forgetRestart(): void {
    this.restartUntil = undefined;
  }

  private arm(delayMs: number): void {
    this.retryAt = this.options.wallNow() + delayMs;
    this.timer.start(delayMs, this.options.connect);
  }
}
