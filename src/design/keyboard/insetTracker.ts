export type InsetTracker<Event> = ReturnType<typeof createInsetTracker<Event>>;

export type InsetSource<Event> = {
  /** Answers later with the container's lower edge, or never when there is no container. */
  measure: (done: (bottom: number) => void) => void;
  /** The part of the container's lower end that the keyboard may cover. */
  reserve: () => number;
  /** `event` comes along when the change is to follow the keyboard's own movement. */
  commit: (inset: number, event?: Event) => void;
};

/**
 * How far a container's content must keep from its lower edge so that the keyboard covers none of
 * it. Where the system itself makes room for the keyboard, the two don't meet and it is 0.
 */
export function createInsetTracker<Event>({ measure, reserve, commit }: InsetSource<Event>) {
  let keyboardTop = Number.POSITIVE_INFINITY;
  let movement: Event | undefined;
  let generation = 0;
  let stopped = false;

  const relayout = () => {
    generation += 1;
    const current = generation;
    measure((bottom) => {
      // A later measurement is under way, and with it the movement.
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
