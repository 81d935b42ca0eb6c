import type { Scheduler } from "@/core/ports";
import type { ListPosition } from "./listPosition";
import type { RowHeights } from "./rowHeights";

/** By then all that a press opens shows. */
const MOST_FRAMES = 12;

type Parts = {
  position: Pick<ListPosition, "opens" | "isTold" | "opened">;
  rows: Pick<RowHeights, "placeOf">;
  scheduler: Pick<Scheduler, "frame">;
};

/**
 * On a phone: makes a change by which a press opens or closes something in a row, whose upper end stays
 * where it is. The phone has to know before the change that it is to keep that.
 */
export function openRow({ position, rows, scheduler }: Parts) {
  let presses = 0;
  return (key: string, change: () => void): void => {
    presses += 1;
    const press = presses;
    const heightOf = () => rows.placeOf(key)?.length;
    const before = heightOf();
    const wait = (frames: number) => {
      // The next press goes on from here.
      if (press !== presses) return;
      if (frames === 0 || (heightOf() !== before && position.isTold())) position.opened();
      else scheduler.frame(() => wait(frames - 1));
    };
    position.opens(key);
    // In the first frame the list only gets to know.
    scheduler.frame(() =>
      scheduler.frame(() => {
        change();
        wait(MOST_FRAMES);
      }),
    );
  };
}
