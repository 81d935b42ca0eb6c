import { createStore, type StoreApi } from "zustand/vanilla";

export type SidebarState = {
  groups: Readonly<Record<string, unknown>>;
  groupOrder: readonly string[];
  pinned: readonly string[];
  unreadBySession: Readonly<Record<string, number>>;
};

export type SidebarStore = StoreApi<SidebarState>;

export function createSidebarStore(): SidebarStore {
  return createStore<SidebarState>()(() => ({
    groups: {},
    groupOrder: [],
    pinned: [],
    unreadBySession: {},
  }));
}

export const selectUnread = (sessionId: string) => (state: SidebarState) =>
  state.unreadBySession[sessionId] ?? 0;
