import { useRef, useState } from "react";
import { CLOSED } from "../navigation/useCloseScreen";

/**
 * `run` starts the action unless it is still under way, so that a second press does nothing. One that
 * ends with what `useCloseScreen` gave it stays under way: no press on the screen counts as it leaves.
 * The action tells of its failures itself.
 */
export function useOneAtATime<Args extends unknown[]>(
  action: (...args: Args) => Promise<unknown>,
): { run(...args: Args): void; underWay: boolean } {
  const started = useRef(false);
  const [underWay, setUnderWay] = useState(false);
  const set = (now: boolean) => {
    started.current = now;
    setUnderWay(now);
  };
  const run = (...args: Args) => {
    if (started.current) return;
    set(true);
    void action(...args).then(
      (end) => end === CLOSED || set(false),
      (error) => {
        set(false);
        throw error;
      },
    );
  };
  return { run, underWay };
}
