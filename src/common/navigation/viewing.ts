import { useSyncExternalStore } from "react";
import { createStore } from "zustand/vanilla";
import { textOf } from "@/core/contract/outsideData";
import { focusedRoute, type NavigationRoute, type NavigationState } from "./navigationState";

/** What somebody looks at, as the service's notifications name it too: "session:", "project:" or "schedule:" and an id. */
export type ViewingRef = string;

const SESSION_ROUTES: ReadonlySet<string> = new Set([
  "Chat",
  "ChatPanel",
  "ChatModel",
  "ChatPermission",
  "SideChat",
  "Diff",
  "Preview",
  "ChatMap",
  "Live",
  "LiveSheet",
]);

export function viewingRefOf(route: NavigationRoute | undefined): ViewingRef | undefined {
  if (!route) return undefined;
  const params = (route.params ?? {}) as Record<string, unknown>;
  const ref = (kind: string, value: unknown) => {
    const id = textOf(value);
    return id && `${kind}:${id}`;
  };
  if (SESSION_ROUTES.has(route.name)) return ref("session", params.sessionId);
  if (route.name === "Project") return ref("project", params.projectId);
  if (route.name === "ScheduleEdit") return ref("schedule", params.scheduleId);
  return undefined;
}

/** Knows what is on screen, so that nothing announces what the user already sees. */
export function createViewing() {
  const shown = createStore<ViewingRef | undefined>(() => undefined);
  const session = createStore<string | null>(() => null);
  let route: NavigationRoute | undefined;
  let active = true;

  const settleSession = () => {
    const seesChat = active && route?.name === "Chat";
    session.setState((seesChat && shown.getState()?.slice("session:".length)) || null, true);
  };

  return {
    /** For the navigator: its state once it is ready and after every change. */
    setViewingState(state: NavigationState | undefined) {
      route = focusedRoute(state);
      shown.setState(viewingRefOf(route), true);
      settleSession();
    },
    /** For the navigator: false while the app is in the background. */
    setAppActive(now: boolean) {
      active = now;
      settleSession();
    },
    isAppActive: () => active,
    getViewingRoute: () => route,
    getViewingRef: shown.getState,
    subscribeViewingRef: (listener: () => void) => shown.subscribe(listener),

    /**
     * The session whose chat is on screen while the app is in front. Whatever lies over the chat, a small
     * sheet too, hides its end, where the agent asks.
     */
    getViewingSessionId: session.getState,
    isViewingSession: (id: string) => session.getState() === id,
    subscribeViewingSession: (listener: () => void) => session.subscribe(listener),
  };
}

export const viewing = createViewing();

export const useViewingRef = () =>
  useSyncExternalStore(viewing.subscribeViewingRef, viewing.getViewingRef);

export const useViewingSessionId = () =>
  useSyncExternalStore(viewing.subscribeViewingSession, viewing.getViewingSessionId);
