import type { Scheduler, TimerHandle } from "../ports";
import { Timer } from "../timer";

export type FrameBatcherOptions<T> = {
  /** 0 leaves flushing to the animation frames alone. */
  maxDelayMs?: number;
  /** Gets the batch that was lost. */
  onError?: (error: unknown, items: T[]) => void;
};

/**
 * Collects items and hands them over once per animation frame. An app in the background draws no
 * frames, so a timer flushes too.
 */
export class FrameBatcher<T> {
  private frame: { handle: TimerHandle } | undefined;
  private readonly timer: Timer;
  private disposed = false;
  private items: T[] = [];

  constructor(
    private readonly scheduler: Scheduler,
    private readonly flush: (items: T[]) => void,
    private readonly opts: FrameBatcherOptions<T> = {},
  ) {
    this.timer = new Timer(scheduler);
  }

  get size(): number {
    return this.items.length;
  }

  push(item: T): void {
    if (this.disposed) return;
    this.items.push(item);
    this.frame ??= { handle: this.scheduler.frame(() => this.flushNow()) };
    const { maxDelayMs = 1000 } = this.opts;
    if (maxDelayMs > 0 && !this.timer.waiting) this.timer.start(maxDelayMs, () => this.flushNow());
  }

  flushNow(): void {
    this.cancel();
    if (this.items.length === 0) return;
    // What comes in while the batch is flushed belongs to the next one.
    const items = this.items;
    this.items = [];
    try {
      this.flush(items);
    } catch (error) {
      this.opts.onError?.(error, items);
    }
  }

  /** Forgets what was collected. */
  dispose(): void {
    this.disposed = true;
    this.cancel();
    this.items = [];
  }

  private cancel(): void {
    this.timer.stop();
    if (this.frame) this.scheduler.cancelFrame(this.frame.handle);
    this.frame = undefined;
  }
}
