import { callOut } from "../listeners";
import type { DropReason, RealtimeMetric } from "./realtimeOptions";
import type { ProbeOutcome, WakeProbe, WakeReason } from "./wakeProbe";

/** Measures how long connections last and how long it takes to get one back. */
export class ConnectionMetrics {
  private connectedAt = 0;
  /** Since when there has been no connection. */
  private downSince: number | undefined;
  /** The wake hint that led to the coming connection. */
  private wake: WakeReason | undefined;

  constructor(
    private readonly now: () => number,
    private readonly report: ((metric: RealtimeMetric) => void) | undefined,
  ) {}

  reset(): void {
    this.downSince = undefined;
    this.wake = undefined;
  }

  woken(reason: WakeReason | undefined): void {
    this.wake = reason ?? this.wake;
  }

  connecting(): void {
    this.downSince ??= this.now();
  }

  connected(attempt: number): void {
    this.connectedAt = this.now();
    const elapsedMs = this.connectedAt - (this.downSince ?? this.connectedAt);
    const wake = this.wake ? { wake: this.wake } : {};
    this.reset();
    callOut(this.report, { type: "connected", attempt, elapsedMs, ...wake });
  }

  dropped(reason: DropReason): void {
    this.downSince = this.now();
    callOut(this.report, {
      type: "dropped",
      reason,
      connectedMs: this.downSince - this.connectedAt,
    });
  }

  probed({ reason, startedAt }: WakeProbe, outcome: ProbeOutcome): void {
    callOut(this.report, { type: "probe", reason, outcome, ms: this.now() - startedAt });
  }
}
