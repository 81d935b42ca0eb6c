import { MINUTE } from "../format/times";
import { usePoll } from "./usePoll";

/**
 * Loads again once one of these times has passed, such as that of a task's next run: from then on the
 * data are out of date. Each minute until they name later ones.
 */
export function useReloadOncePast(reload: () => void, times: readonly (string | undefined)[]) {
  usePoll(() => {
    const isPast = (time = "") => Date.parse(time) <= Date.now();
    if (times.some(isPast)) reload();
  }, MINUTE);
}
