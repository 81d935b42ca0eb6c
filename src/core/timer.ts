import type { Scheduler, TimerHandle } from "./ports";

/** One time-out that is set again and again: setting it replaces the one that still waits. */
export class Timer {
  private handle: TimerHandle;
  private set = false;

  constructor(private readonly scheduler: Pick<Scheduler, "setTimeout" | "clearTimeout">) {}

  get waiting(): boolean {
    return this.set;
  }

  start(ms: number, run: () => void): void {
    this.stop();
    this.set = true;
    this.handle = this.scheduler.setTimeout(() => {
      this.set = false;
      run();
    }, ms);
  }

  stop(): void {
    if (!this.set) return;
    this.set = false;
    this.scheduler.clearTimeout(this.handle);
  }
}
