import type { Scheduler } from "@/core/ports";
import type { ListPlacePort } from "./listPlacePort";
import type { ListRules } from "./listRules";
import type { RowHeights } from "./rowHeights";

/** By then all that a press opens shows. */
const MOST_FRAMES = 12;

type Parts = {
  rules: Pick<ListRules, "opens" | "opened">;
  place: Pick<ListPlacePort, "isTold">;
  rows: Pick<RowHeights, "placeOf">;
  scheduler: Pick<Scheduler, "frame">;
};

/**
 * On a phone: makes a change by which a press opens or closes something in a row, whose upper end stays
 * where it is. The phone has to know before the change that it is to keep that.
 */
export function openRow({ rules, place, rows, scheduler }: Parts) {
  let presses = 0;
  return (key: string, change: () => void): void => {
    presses += 1;
    const press = presses;
    const heightOf = () => rows.placeOf(key)?.length;
    const before = heightOf();
    const wait = (frames: number) => {
      // The next press goes on from here.
      if (press !== presses) return;
      if (frames === 0 || (heightOf() !== before && place.isTold())) rules.opened();
      else scheduler.frame(() => wait(frames - 1));
    };
    rules.opens(key);
    // In the first frame the list only gets to know.
    scheduler.frame(() =>
      scheduler.frame(() => {
        change();
        wait(MOST_FRAMES);
      }),
    );
  };
}
