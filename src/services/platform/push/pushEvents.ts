import { Listeners } from "@/core/listeners";
import type { PushEvent, PushEvents } from "./pushPort";

/** Carries what became of notifications to whoever listens. */
export function createPushEvents(): PushEvents {
  const receiving = new Listeners<PushEvent>();
  const opening = new Listeners<PushEvent>();
  /** The system may report one opening twice: as the start of the app and as a press. */
  const opened = new Set<string>();
  let waiting: PushEvent | undefined;

  return {
    emitOpen(event) {
      if (opened.has(event.id)) return;
      opened.add(event.id);
      if (opening.isEmpty) waiting = event;
      else opening.call(event);
    },
    onOpen(listener) {
      const remove = opening.add(listener);
      const event = waiting;
      waiting = undefined;
      if (event) listener(event);
      return remove;
    },
    emitReceive: (event) => receiving.call(event),
    onReceive: (listener) => receiving.add(listener),
  };
}
