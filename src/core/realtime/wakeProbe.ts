import type { Scheduler } from "../ports";
import { Timer } from "../timer";

/** Why the app thinks that its connection may have died unnoticed. */
export type WakeReason =
  "foreground" | "foreground-long" | "resume" | "network-changed" | "online" | "retry";

type ProbeProfile = {
  timeoutMs: number;
  /** Grants one more full period when the deadline passes. */
  tolerate: boolean;
  /** The app was away so long that a silent socket is given up as soon as the service answers over HTTP. */
  long: boolean;
};

export const PROBE_PROFILES: Readonly<Record<WakeReason, ProbeProfile>> = {
  foreground: { timeoutMs: 15_000, tolerate: true, long: false },
  "foreground-long": { timeoutMs: 2000, tolerate: false, long: true },
  resume: { timeoutMs: 2000, tolerate: false, long: true },
  "network-changed": { timeoutMs: 3000, tolerate: false, long: false },
  online: { timeoutMs: 3000, tolerate: false, long: false },
  retry: { timeoutMs: 3000, tolerate: false, long: false },
};

/** Frames that were on their way before the app slept arrive within this time and prove nothing. */
const PROBE_GRACE_MS = 300;
const SILENT_CHECK_DELAY_MS = 200;
const HOST_RECHECK_MS = 1000;
/** A socket that the app was not away from for long gets at least this time to speak. */
const SILENT_WINDOW_MS = 2500;

export type ProbeOutcome = "alive" | "reconnect" | "silent-socket";

export type ProbePorts = {
  scheduler: Scheduler;
  ping(): void;
  /** Whether the service answers over HTTP. */
  checkHost?: () => Promise<boolean>;
  ended(probe: WakeProbe, outcome: ProbeOutcome): void;
};

/**
 * Finds out whether a socket that looks open still carries anything: it pings, and unless a frame
 * arrives by the deadline the connection is given up. A service that answers over HTTP while the
 * socket stays silent ends the wait early.
 */
export class WakeProbe {
  readonly startedAt: number;
  private deadline: number;
  private tolerate: boolean;
  private long: boolean;
  /** The first reason of "foreground" alone waits for the deadline. */
  private silentWanted: boolean;
  private grace = true;
  private over = false;
  private checkingHost = false;
  private readonly deadlineTimer: Timer;
  private readonly graceTimer: Timer;
  private readonly silentTimer: Timer;

  constructor(
    private readonly ports: ProbePorts,
    readonly reason: WakeReason,
  ) {
    const { scheduler } = ports;
    const profile = PROBE_PROFILES[reason];
    this.deadlineTimer = new Timer(scheduler);
    this.graceTimer = new Timer(scheduler);
    this.silentTimer = new Timer(scheduler);
    this.startedAt = scheduler.now();
    this.deadline = this.startedAt + profile.timeoutMs;
    this.tolerate = profile.tolerate;
    this.long = profile.long;
    this.silentWanted = reason !== "foreground";
    ports.ping();
    this.graceTimer.start(PROBE_GRACE_MS, () => {
      this.grace = false;
      ports.ping();
      if (this.silentWanted) this.checkSilence(SILENT_CHECK_DELAY_MS);
    });
    this.armDeadline(this.deadline);
  }

  /** A second reason to doubt the same connection: the stricter of the two rules holds. */
  strengthen(reason: WakeReason): void {
    const profile = PROBE_PROFILES[reason];
    if (profile.long) this.long = true;
    const deadline = this.ports.scheduler.now() + profile.timeoutMs;
    if (deadline < this.deadline) this.armDeadline(deadline);
    if (reason !== "foreground") {
      this.tolerate = false;
      this.silentWanted = true;
      if (!this.grace) this.checkSilence(SILENT_CHECK_DELAY_MS);
    }
    this.ports.ping();
  }

  frameArrived(): void {
    if (!this.grace) this.end("alive");
  }

  cancel(): void {
    this.over = true;
    this.deadlineTimer.stop();
    this.graceTimer.stop();
    this.silentTimer.stop();
  }

  private end(outcome: ProbeOutcome): void {
    if (this.over) return;
    this.cancel();
    this.ports.ended(this, outcome);
  }

  private armDeadline(at: number): void {
    this.deadline = at;
    this.deadlineTimer.start(Math.max(0, at - this.ports.scheduler.now()), () => {
      if (!this.tolerate) {
        this.end("reconnect");
        return;
      }
      this.tolerate = false;
      this.ports.ping();
      this.armDeadline(this.ports.scheduler.now() + PROBE_PROFILES[this.reason].timeoutMs);
    });
  }

  private checkSilence(delayMs: number): void {
    const { checkHost } = this.ports;
    if (!checkHost || this.checkingHost || this.silentTimer.waiting) return;
    this.silentTimer.start(delayMs, async () => {
      this.checkingHost = true;
      const reachable = await answers(checkHost);
      this.checkingHost = false;
      if (this.over) return;
      // Without an answer the network is at fault and not the socket; the deadline decides.
      if (!reachable) this.checkSilence(HOST_RECHECK_MS);
      else this.condemn();
    });
  }

  private condemn(): void {
    const elapsed = this.ports.scheduler.now() - this.startedAt;
    const wait = this.long ? 0 : SILENT_WINDOW_MS - elapsed;
    if (wait <= 0) this.end("silent-socket");
    else this.silentTimer.start(wait, () => this.end("silent-socket"));
  }
}

async function answers(checkHost: () => Promise<boolean>): Promise<boolean> {
  try {
    return await checkHost();
  } catch {
    return false;
  }
}
