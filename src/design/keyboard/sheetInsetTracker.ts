export type SheetInsetTracker<Event> = ReturnType<typeof createSheetInsetTracker<Event>>;

/**
 * The lower edge of a sheet's outermost container in the window. An iPhone measures what lies in a sheet
 * from the sheet's own top, but there every sheet reaches down to the window's end.
 */
export const sheetContainerBottom = (
  os: string,
  { y, h }: { y: number; h: number },
  windowHeight: number,
): number => (os === "ios" ? windowHeight : y + h);

export type InsetSource<Event> = {
  /** Calls `done` later with the container's bottom edge, or never when there is no container. */
  measure: (done: (bottom: number) => void) => void;
  /** The part of the container's lower end that the keyboard may cover. */
  reserve: () => number;
  /** `event` is passed when the change should be animated with the keyboard. */
  commit: (inset: number, event?: Event) => void;
};

/**
 * Tracks the bottom padding that keeps a container's content clear of the keyboard. It is 0 where
 * the system resizes the window itself.
 */
export function createSheetInsetTracker<Event>({ measure, reserve, commit }: InsetSource<Event>) {
  let keyboardTop = Number.POSITIVE_INFINITY;
  let movement: Event | undefined;
  let generation = 0;
  let stopped = false;

  const relayout = () => {
    generation += 1;
    const current = generation;
    measure((bottom) => {
      // A newer measurement is under way, and will take the keyboard's event along.
      if (stopped || current !== generation) return;
      const event = movement;
      movement = undefined;
      commit(Math.max(0, bottom - keyboardTop - reserve()), event);
    });
  };

  return {
    /** `top` is in the window's coordinates; infinite for a keyboard that went away. */
    keyboard(top: number, event?: Event) {
      keyboardTop = top;
      movement = event;
      relayout();
    },
    /** The container has moved or changed its size. */
    relayout,
    stop() {
      stopped = true;
    },
  };
}
