import type { OnThrown } from "@/core/contained";
import type { SessionEvent } from "@/core/contract/session";
import type { Scheduler } from "@/core/ports";
import { Timer } from "@/core/timer";
import { RowsDeriver } from "../rows/rowsDeriver";
import { type RowsStore, setSessionRows } from "../rows/rowsStore";
import { SubagentsDeriver } from "../subagents/subagentsDeriver";
import { type SubagentsStore, setSessionSubagents } from "../subagents/subagentsStore";

export type TimelineStores = { rows: RowsStore; subagents: SubagentsStore };

/**
 * Keeps the rows and the subagents of one session in their stores. While only a part of what was missed
 * has come, the writes can be held back: a part shows requests as open that were settled long ago.
 */
export class SessionViews {
  private rows: RowsDeriver;
  private readonly subagents: SubagentsDeriver;
  private readonly holdTimer: Timer;
  /** Nothing is written for now. */
  held = false;
  private waiting = false;
  /** What `whenShown` was given meanwhile. */
  private readonly steps: (() => void)[] = [];
  private idle = false;

  constructor(
    private readonly stores: TimelineStores,
    private readonly sessionId: string,
    scheduler: Scheduler,
    /** Hears of a write that failed. */
    private readonly onError: (error: unknown) => void,
    /** Hears of an event that threw, and cost only its own row. */
    private readonly onThrown: OnThrown,
  ) {
    this.rows = new RowsDeriver({}, stores.rows.getState().bySession[sessionId]);
    this.subagents = new SubagentsDeriver(
      stores.subagents.getState().bySession[sessionId],
      onThrown,
    );
    this.holdTimer = new Timer(scheduler);
  }

  /** Events up to this one can't be appended any more. */
  get maxSeq(): number {
    return this.rows.maxSeq;
  }

  /** Derives everything anew from the whole log. Rows that come out as they were stay the same. */
  rebuild(log: readonly SessionEvent[], forkLastSeq: number | undefined, idle: boolean): void {
    const rows = new RowsDeriver({ forkLastSeq, onThrown: this.onThrown }, this.rows.rows);
    rows.append(log);
    this.rows = rows;
    this.write(idle);
  }

  append(events: readonly SessionEvent[], idle: boolean): void {
    this.rows.append(events);
    this.write(idle);
  }

  /** Writes what changed; also for a session that turned idle, which ends its subagents. */
  write(idle: boolean): void {
    this.idle = idle;
    if (this.held) {
      this.waiting = true;
      return;
    }
    setSessionRows(this.stores.rows, this.sessionId, this.rows.rows);
    try {
      if (this.subagents.update(this.rows.blocks, { sessionIdle: idle })) {
        setSessionSubagents(this.stores.subagents, this.sessionId, this.subagents.result);
      }
    } catch (error) {
      this.onError(error);
    }
  }

  /** Writes nothing until `release`, or until the time is over. */
  hold(ms: number): void {
    if (this.held || ms === 0) return;
    this.held = true;
    this.holdTimer.start(ms, () => this.release());
  }

  release(): void {
    this.holdTimer.stop();
    this.held = false;
    try {
      if (this.waiting) this.write(this.idle);
    } catch (error) {
      this.onError(error);
    }
    this.waiting = false;
    for (const step of this.steps.splice(0)) step();
  }

  /** For whatever gives way to rows, or comes after them: runs at once, or as soon as they are written. */
  whenShown(step: () => void): void {
    if (this.held) this.steps.push(step);
    else step();
  }
}
