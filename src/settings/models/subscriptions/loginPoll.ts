import type { Scheduler, TimerHandle } from "@/core/ports";

const POLL_INTERVAL = 2000;
const POLL_MAX_DELAY = 30_000;
const POLL_MAX_FAILURES = 5;
const POLL_DEADLINE = 15 * 60_000;

type LoginPollOptions<Result> = {
  fetch: () => Promise<Result>;
  /** Says whether to go on. */
  onResult: (result: Result) => boolean;
  /** Too many fetches in a row have failed. */
  onStall: (failure: unknown) => void;
  onTimeout: () => void;
  scheduler: Pick<Scheduler, "setTimeout" | "clearTimeout">;
  interval?: number;
  maxDelay?: number;
  maxFailures?: number;
  deadline?: number;
  /** The wall clock, since a phone's other one may stand still while its screen is off. */
  now?: () => number;
};

/** How long to wait after so many failures in a row. */
function pollDelay(failures: number, interval = POLL_INTERVAL, maxDelay = POLL_MAX_DELAY): number {
  return failures <= 0 ? interval : Math.min(interval * 2 ** failures, maxDelay);
}

/**
 * Asks how a sign-in stands until it ends, also while the person is away in the browser. The first
 * question comes one interval after the start.
 */
export function startLoginPoll<Result>(options: LoginPollOptions<Result>): { stop(): void } {
  const { fetch, onResult, onStall, onTimeout, scheduler, now = Date.now } = options;
  const { interval = POLL_INTERVAL, maxDelay = POLL_MAX_DELAY } = options;
  const { maxFailures = POLL_MAX_FAILURES, deadline = POLL_DEADLINE } = options;
  const startedAt = now();
  let failures = 0;
  let stopped = false;
  let timer: TimerHandle;

  const schedule = () => {
    timer = scheduler.setTimeout(tick, pollDelay(failures, interval, maxDelay));
  };
  const succeeded = (result: Result) => {
    if (stopped) return;
    failures = 0;
    if (!onResult(result)) stopped = true;
    if (!stopped) schedule();
  };
  const failed = (failure: unknown) => {
    if (stopped) return;
    failures += 1;
    if (failures < maxFailures) schedule();
    else {
      stopped = true;
      onStall(failure);
    }
  };
  function tick() {
    if (stopped) return;
    if (now() - startedAt >= deadline) {
      stopped = true;
      onTimeout();
    } else void fetch().then(succeeded, failed);
  }

  schedule();
  return {
    stop() {
      stopped = true;
      scheduler.clearTimeout(timer);
    },
  };
}
