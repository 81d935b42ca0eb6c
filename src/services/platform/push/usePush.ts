import { useEffect, useEffectEvent, useSyncExternalStore } from "react";
import { useServices } from "../../useServices";
import type { PushEvent } from "./pushPort";

const useController = () => useServices().platform.push.controller;

/** Whether the app may notify, and what can be done about it. */
export function usePushPermission() {
  const controller = useController();
  return {
    /** Null until it was read. */
    permission: useSyncExternalStore(controller.subscribe, controller.permission),
    request: controller.requestPermission,
    openSettings: controller.openSettings,
    refresh: controller.refreshPermission,
    /** Whether the service can push to this kind of device. */
    remotePush: controller.remotePush,
  };
}

/** Hears of notifications that the user opens, also of the one that started the app. */
export function usePushOpen(onOpen: (event: PushEvent) => void): void {
  const { events } = useServices().platform.push;
  const opened = useEffectEvent(onOpen);
  useEffect(() => events.onOpen((event) => opened(event)), [events]);
}

/** Hears of notifications that arrive while the app runs. */
export function usePushReceived(onReceive: (event: PushEvent) => void): void {
  const { events } = useServices().platform.push;
  const received = useEffectEvent(onReceive);
  useEffect(() => events.onReceive((event) => received(event)), [events]);
}

/**
 * Shows the count at the app's icon, from the moment on that this is allowed. It does so for each answer of the
 * service, also when the count is the same: a push may have set another badge. Without a count that stays.
 */
export function usePushBadge(answer: { readonly count?: number }): void {
  const controller = useController();
  const { permission } = usePushPermission();
  const allowed = permission?.status === "granted";
  useEffect(() => {
    if (allowed && answer.count !== undefined) controller.setBadge(answer.count);
  }, [controller, allowed, answer]);
}
