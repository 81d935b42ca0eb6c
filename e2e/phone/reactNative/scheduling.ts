import type { NativeModules, NativeSide } from "../nativeSide";

type IdleCallback = (deadline: { didTimeout: boolean; timeRemaining(): number }) => void;

/** When React's own work runs. */
export function scheduling({ engine }: NativeSide): NativeModules {
  return {
    NativeMicrotasksCxx: {
      queueMicrotask: (work: () => void) => queueMicrotask(() => engine.call(work)),
    },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (work: IdleCallback) =>
        setImmediate(() => engine.call(() => work({ didTimeout: false, timeRemaining: () => 10 }))),
      cancelIdleCallback: clearImmediate,
    },
  };
}
