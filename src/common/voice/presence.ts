import type { Scheduler } from "@/core/ports";
import type { AppStateSource } from "@/services/platform/realtimeLifecycle";

/** Whether the screen that wants the microphone is focused, with the app in the foreground. */
export type Presence = {
  here(): boolean;
  /**
   * The same, after a permission prompt: that makes the app inactive, so this waits a moment for
   * its return.
   */
  hereAgain(): Promise<boolean>;
};

const RETURN_MS = 1000;

export function presenceOf(
  shown: () => boolean,
  appState: AppStateSource,
  scheduler: Scheduler,
): Presence {
  const inFront = () => appState.current() === "active";
  const here = () => shown() && inFront();
  const returned = () =>
    new Promise<void>((resolve) => {
      const done = () => {
        unsubscribe();
        scheduler.clearTimeout(timer);
        resolve();
      };
      const timer = scheduler.setTimeout(done, RETURN_MS);
      const unsubscribe = appState.onChange((state) => {
        if (state === "active") done();
      });
    });
  return {
    here,
    async hereAgain() {
      if (!inFront()) await returned();
      return here();
    },
  };
}
