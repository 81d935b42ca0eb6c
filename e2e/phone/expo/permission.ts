import type { NativeSide } from "../nativeSide";

/**
 * Asks the user, who agrees. Android does so in an activity of its own, also for what was allowed
 * before, and the app is in the background for that moment.
 */
export const permission =
  ({ device, emit, work }: NativeSide) =>
  () =>
    work(async () => {
      if (device.system === "android") {
        for (const state of ["background", "active"]) {
          emit("appStateDidChange", { app_state: state });
          await new Promise(setImmediate);
        }
      }
      return { granted: true, status: "granted", canAskAgain: true };
    });
