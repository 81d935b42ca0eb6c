import { useSyncExternalStore } from "react";
import { viewing } from "./viewing";

export const useViewingRef = () =>
  useSyncExternalStore(viewing.subscribeViewingRef, viewing.getViewingRef);

export const useViewingSessionId = () =>
  useSyncExternalStore(viewing.subscribeViewingSession, viewing.getViewingSessionId);
