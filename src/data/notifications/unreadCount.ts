import type { ApiClient } from "@/core/api/apiClient";

/** A start asks for the count, and its first connection opens within this time: no need to ask again. */
const JUST_COUNTED_MS = 10_000;

/** How many notices the signed-in user hasn't read. Hands each count on to `show`. */
export class UnreadCount {
  /** Rises with each request and each count that comes without one, so that late answers are dropped. */
  private generation = 0;
  private askedAt = Number.NEGATIVE_INFINITY;

  constructor(
    private readonly api: Pick<ApiClient, "call">,
    private readonly show: (count: number | undefined) => void,
    /** Wall-clock milliseconds, which also pass while the device sleeps. */
    private readonly now: () => number = Date.now,
  ) {}

  /** Never fails: the last count stays then. */
  async refresh(): Promise<void> {
    this.generation += 1;
    const asked = this.generation;
    this.askedAt = this.now();
    const params = { unread_only: true, limit: 1 };
    const reply = await this.api.call("notify.ListNotifications", params).catch(() => {});
    if (asked !== this.generation) return;
    if (reply) this.show(reply.unread_count);
    else this.askedAt = Number.NEGATIVE_INFINITY;
  }

  /**
   * For when the connection opens, which tells nothing of the notices that came without one. `missedMs`
   * is the realtime client's.
   */
  async catchUp(missedMs: number): Promise<void> {
    const isFirst = missedMs === Number.POSITIVE_INFINITY;
    if (!isFirst || this.now() - this.askedAt >= JUST_COUNTED_MS) await this.refresh();
  }

  /** The count came by itself. Without one, nobody is signed in. */
  set(count: number | undefined): void {
    this.generation += 1;
    this.show(count);
  }
}
