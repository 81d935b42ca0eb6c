import { createPushController, type PushControllerOptions } from "./pushController";
import { createPushEvents } from "./pushEvents";
import { installPushHandlers } from "./pushHandlers";
import { shownPushes } from "./shownPushes";

/** The app's side of push, on a phone's notifications or on pretended ones. */
export function createPush(options: PushControllerOptions) {
  const events = createPushEvents();
  const controller = createPushController(options);
  installPushHandlers(options.native, events, controller.setBadge);
  return { controller, events, shown: () => shownPushes(options.native) };
}
