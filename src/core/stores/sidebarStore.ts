import { createStore, type StoreApi } from "zustand/vanilla";
import { type Keyed, keyed } from "../keyed";

type SidebarState = {
  groups: Keyed<unknown>;
  groupOrder: readonly string[];
  pinned: readonly string[];
  unreadBySession: Keyed<number>;
};

export type SidebarStore = StoreApi<SidebarState>;

export function createSidebarStore(): SidebarStore {
  return createStore<SidebarState>()(() => ({
    groups: keyed(),
    groupOrder: [],
    pinned: [],
    unreadBySession: keyed(),
  }));
}

export const selectUnread = (sessionId: string) => (state: SidebarState) =>
  state.unreadBySession[sessionId] ?? 0;
