/** Wall time and timers; a test hands in one that it moves by hand. */
export type ServiceClock = {
  /** Milliseconds since the epoch. */
  wall(): number;
  scheduler: {
    setTimeout(run: () => void, ms: number): unknown;
    clearTimeout(handle: unknown): void;
  };
};

export const systemClock: ServiceClock = {
  wall: () => Date.now(),
  scheduler: {
    setTimeout: (run, ms) => setTimeout(run, ms),
    clearTimeout: (handle) => clearTimeout(handle as NodeJS.Timeout),
  },
};

export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

export const isoTime = (ms: number) => new Date(ms).toISOString();
