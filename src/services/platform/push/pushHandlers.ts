import { payloadOf, titleOf } from "./pushData";
import type { PushNative, SystemNotification } from "./pushNative";
import type { PushData, PushEvent, PushEvents } from "./pushPort";
import { shownPushes } from "./shownPushes";

const eventOf = (notification: SystemNotification, payload: PushData = {}): PushEvent => ({
  id: notification.request.identifier,
  payload,
  title: titleOf(notification),
});

/** Turns the system's notifications into events from here on, the one that started the app included. */
export function installPushHandlers(
  native: PushNative,
  events: Pick<PushEvents, "emitOpen" | "emitReceive">,
  setBadge: (count: number) => void,
): () => void {
  async function dismiss(ref: string) {
    for (const push of await shownPushes(native)) if (push.payload.ref === ref) push.dismiss();
  }

  const open = (notification: SystemNotification, coldStart: boolean) => {
    events.emitOpen({ ...eventOf(notification, payloadOf(notification)), coldStart });
    native.clearLastOpened();
  };

  native.keepQuietInFront();
  const stopReceiving = native.onReceived((notification) => {
    const payload = payloadOf(notification);
    if (!payload) return;
    if (payload.badge !== undefined) setBadge(payload.badge);
    if (payload.dismiss_ref) dismiss(payload.dismiss_ref).catch(() => {});
    else events.emitReceive(eventOf(notification, payload));
  });
  const stopOpening = native.onOpened((notification) => open(notification, false));

  native
    .lastOpened()
    .then((launcher) => launcher && open(launcher, true))
    .catch(() => {});
  return () => {
    stopReceiving();
    stopOpening();
  };
}
