import type { Scheduler } from "@/core/ports";

const FRAME_MS = 16;
/** 2026-03-02 09:00 UTC, a Monday without a change of clocks. */
const START = Date.UTC(2026, 2, 2, 9);

type Timer = { id: number; at: number; run: () => void };

export type TestClock = {
  /** For the client's core. */
  scheduler: Scheduler;
  /** Wall-clock milliseconds since the epoch, moving with the same hand. */
  wall(): number;
  /** Moves time on, running each timer at its own moment and whatever it sets in motion. */
  advance(ms: number): Promise<void>;
  /** The device sleeps so long: what is due meanwhile runs late, as it wakes. */
  sleep(ms: number): Promise<void>;
  /** Lets pending promises and in-process requests finish without moving time. */
  settle(): Promise<void>;
  /** Timers that still wait; a test that ends with some has found a leak. */
  pending(): number;
};

/** A clock and scheduler that stand still until a test moves them. */
export function createClock(start = START): TestClock {
  let elapsed = 0;
  let lastId = 0;
  const timers = new Map<number, Timer>();

  const add = (run: () => void, ms: number) => {
    lastId += 1;
    timers.set(lastId, { id: lastId, at: elapsed + Math.max(0, ms), run });
    return lastId;
  };
  const remove = (handle: unknown) => {
    timers.delete(handle as number);
  };
  const next = (until: number) => {
    let found: Timer | undefined;
    for (const timer of timers.values()) {
      if (timer.at <= until && (!found || timer.at < found.at)) found = timer;
    }
    return found;
  };
  // The service's router takes a turn of its own for every hundred routes that it passes.
  const settle = async () => {
    for (let round = 0; round < 16; round += 1) {
      await new Promise<void>((resolve) => setImmediate(resolve));
    }
  };

  const advance = async (ms: number) => {
    const until = elapsed + ms;
    await settle();
    for (let timer = next(until); timer; timer = next(until)) {
      elapsed = Math.max(elapsed, timer.at);
      timers.delete(timer.id);
      timer.run();
      await settle();
    }
    elapsed = until;
  };

  return {
    scheduler: {
      now: () => elapsed,
      setTimeout: add,
      clearTimeout: remove,
      frame: (run) => add(run, FRAME_MS),
      cancelFrame: remove,
      idle: (run) => add(run, 0),
      cancelIdle: remove,
    },
    wall: () => start + elapsed,
    advance,
    async sleep(ms) {
      await settle();
      elapsed += ms;
      await advance(0);
    },
    settle,
    pending: () => timers.size,
  };
}
