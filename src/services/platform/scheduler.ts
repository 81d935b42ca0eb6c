import type { Scheduler } from "@/core/ports";

type Timeout = ReturnType<typeof setTimeout>;

/** Safari has no idle callbacks; a short timer lets a frame pass there. */
const idleCallbacks = typeof requestIdleCallback === "function";

export const platformScheduler: Scheduler = {
  now: () => performance.now(),
  setTimeout: (run, ms) => setTimeout(run, ms),
  clearTimeout: (handle) => clearTimeout(handle as Timeout),
  frame: (run) => requestAnimationFrame(() => run()),
  cancelFrame: (handle) => cancelAnimationFrame(handle as number),
  idle: (run, timeoutMs) =>
    idleCallbacks
      ? requestIdleCallback(() => run(), { timeout: timeoutMs })
      : setTimeout(run, Math.min(50, timeoutMs)),
  cancelIdle: (handle) =>
    idleCallbacks ? cancelIdleCallback(handle as number) : clearTimeout(handle as Timeout),
};
