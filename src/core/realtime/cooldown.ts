import { ApiError } from "../api/errors";
import type { Scheduler } from "../ports";
import { isWait, rateLimitedDelayMs } from "./reconnectPolicy";

/** After the service has said "too many requests", no session asks for its history for a while. */
export class Cooldown {
  private until = 0;

  constructor(
    private readonly scheduler: Scheduler,
    private readonly random: () => number,
  ) {}

  get remainingMs(): number {
    return Math.max(0, this.until - this.scheduler.now());
  }

  /** Tells whether the failure was a rate limit. The end of the wait never moves closer. */
  noteRateLimited(error: unknown): boolean {
    if (!(error instanceof ApiError)) return false;
    if (error.code !== "RATE_LIMITED" && error.status !== 429) return false;
    const waitMs = isWait(error.retryAfter) ? error.retryAfter * 1000 : undefined;
    const until = this.scheduler.now() + rateLimitedDelayMs(waitMs, this.random());
    this.until = Math.max(this.until, until);
    return true;
  }

  async wait(): Promise<void> {
    while (this.remainingMs > 0) {
      await new Promise<void>((resolve) => {
        this.scheduler.setTimeout(resolve, this.remainingMs);
      });
    }
  }
}
