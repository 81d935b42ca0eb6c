import type { Scheduler } from "@/core/ports";
import type { AppStateSource } from "@/services/platform/realtimeLifecycle";

/** Whether the user has before them the screen that wants the microphone. */
export type Presence = {
  here(): boolean;
  /** The same after a question for permission, behind which the app itself steps back for a moment. */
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
