import type { Scheduler } from "../ports";
import { Timer } from "../timer";

export type HeartbeatPorts = {
  scheduler: Scheduler;
  /** Sends the frame. */
  ping(): void;
  /** A wake probe runs and decides about the connection. */
  probing(): boolean;
  /** Nothing came for a whole interval after a ping. */
  silent(): void;
};

/** A timer may fire a moment early by the clock that `now` reads. */
const TIMER_SLACK_MS = 5;

/** Pings an open connection now and then, and notices when nothing comes back. */
export class Heartbeat {
  private readonly timer: Timer;
  /** When the oldest ping went out that no frame has followed. */
  private unansweredPingAt: number | undefined;

  constructor(
    private readonly ports: HeartbeatPorts,
    /** Stays in force for later connections until the service names another. */
    public intervalMs: number,
  ) {
    this.timer = new Timer(ports.scheduler);
  }

  schedule(delayMs = this.intervalMs): void {
    this.timer.start(delayMs, () => {
      if (!this.ports.probing() && this.silentFor(Math.min(delayMs, this.intervalMs))) {
        this.ports.silent();
        return;
      }
      this.ping();
      this.schedule();
    });
  }

  ping(): void {
    this.unansweredPingAt ??= this.ports.scheduler.now();
    this.ports.ping();
  }

  /** Any frame is a sign of life. */
  frameArrived(): void {
    this.unansweredPingAt = undefined;
  }

  stop(): void {
    this.timer.stop();
    this.unansweredPingAt = undefined;
  }

  private silentFor(ms: number): boolean {
    const since = this.unansweredPingAt;
    return since !== undefined && this.ports.scheduler.now() - since >= ms - TIMER_SLACK_MS;
  }
}
