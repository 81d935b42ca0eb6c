/*
 * Keeps one drawer of tabs per session, plus a separate layout that belongs to no session. Each
 * action goes through `change` or `changeLayout`, which hand the held value to a pure step and
 * write only if a different object comes back. Width and maximized state follow the same two
 * helpers, `maximize` and `leaveMaximized`, for drawers and layout alike. Tabs carry a number from
 * a counter shared by the whole store, by which `withRoom` picks the one to give up at a limit.
 */
import { createStore, type StoreApi } from "zustand/vanilla";
import { type Keyed, keyed, withKey } from "../keyed";
import { patched } from "./patched";

export type DrawerLayout = {
  width?: number;
  maximized?: boolean;
  /** The width to go back to when the drawer is no longer maximized. */
  restoreWidth?: number;
};

export type DrawerTab = {
  id: string;
  type: string;
  params?: unknown;
  /** Position in the order of opening. */
  openSeq?: number;
};

export type DrawerState = DrawerLayout & {
  open: boolean;
  tabs: readonly DrawerTab[];
  activeTabId?: string;
};

type OpenTabOptions = {
  /** Several tabs of one type may stand side by side, told apart by the ids given. */
  multiple?: boolean;
  /**
   * Zero, the default, means no limit.
   */
  maxTabs?: number;
};

export type DrawersState = {
  bySession: Keyed<DrawerState>;
  layout?: DrawerLayout;
  openTab(
    sessionId: string,
    tab: { type: string; id?: string; params?: unknown },
    options?: OpenTabOptions,
  ): void;
  closeTab(sessionId: string, tabId: string): void;
  setActiveTab(sessionId: string, tabId: string): void;
  setOpen(sessionId: string, open: boolean): void;
  setWidth(sessionId: string, width: number): void;
  setMaximized(sessionId: string, on: boolean, restoreWidth?: number): void;
  restore(sessionId: string, drawer: DrawerState): void;
  setLayoutWidth(width: number): void;
  setLayoutMaximized(on: boolean, restoreWidth?: number): void;
  restoreLayout(layout: DrawerLayout): void;
};

export type DrawerStore = StoreApi<DrawersState>;

/**
 * Shared by all sessions without a drawer, so it must not be mutated. Being one constant, it also
 * lets `selectDrawer` return the same object each time, and subscribers that compare by identity
 * see no change.
 */
const CLOSED: DrawerState = { open: false, tabs: [] };
const NO_LAYOUT: DrawerLayout = {};

export function createDrawerStore(): DrawerStore {
  // Lives outside the state, so replacing the state doesn't set it back. It counts over all
  // sessions; only the order within one drawer matters.
  let opened = 0;
  return createStore<DrawersState>()((set) => {
    const change = (sessionId: string, next: (drawer: DrawerState) => DrawerState) =>
      set((state) => {
        const held = state.bySession[sessionId] ?? CLOSED;
        const drawer = next(held);
        // Returning the state itself makes zustand skip the listeners, so a step signals "nothing
        // to do" by returning the drawer it was given.
        return drawer === held ? state : { bySession: withKey(state.bySession, sessionId, drawer) };
      });
    const changeLayout = (next: (layout: DrawerLayout) => DrawerLayout) =>
      set((state) => {
        const held = state.layout ?? NO_LAYOUT;
        const layout = next(held);
        return layout === held ? state : { layout };
      });

    return {
      bySession: keyed(),
      openTab: (sessionId, { type, id, params }, { multiple, maxTabs = 0 } = {}) =>
        change(sessionId, (drawer) => {
          // An id counts only together with `multiple`: type "web" with id "w2" becomes tab "web"
          // without it and "w2" with it. A missing or empty id falls back to the type.
          const tabId = (multiple && id) || type;
          const held = drawer.tabs.find((tab) => tab.id === tabId);
          if (held) {
            const tab = patched(held, { params });
            // The list is kept when the tab didn't change, since a new array would make the drawer
            // look changed too.
            const tabs = tab === held ? drawer.tabs : replaced(drawer.tabs, held, tab);
            return patched(drawer, { open: true, activeTabId: tabId, tabs });
          }
          opened += 1;
          // Room is made before the active tab is looked up, because dropping a tab to its left
          // shifts its index. The copy is needed as `splice` works in place and `withRoom` may
          // return the held list.
          const tabs = [...withRoom(drawer, maxTabs)];
          const active = tabs.findIndex((tab) => tab.id === drawer.activeTabId);
          // Without an active tab in the list the new one goes to the end.
          const at = active < 0 ? tabs.length : active + 1;
          tabs.splice(at, 0, { id: tabId, type, params, openSeq: opened });
          return { ...drawer, open: true, activeTabId: tabId, tabs };
        }),
      closeTab: (sessionId, tabId) =>
        change(sessionId, (drawer) => {
          const at = drawer.tabs.findIndex((tab) => tab.id === tabId);
          if (at < 0) return drawer;
          const tabs = drawer.tabs.filter((tab) => tab.id !== tabId);
          // After the filter, `at` points to the right-hand neighbour: closing active "b" in a, b,
          // c shows "c". Closing "c" finds nothing there and falls back to the last tab, "b".
          const activeTabId =
            drawer.activeTabId === tabId ? (tabs[at] ?? tabs.at(-1))?.id : drawer.activeTabId;
          const next = { ...drawer, tabs, activeTabId };
          // An emptied drawer also leaves the maximized state, so that it opens again at its
          // earlier width.
          return tabs.length > 0 ? next : { ...next, ...leaveMaximized(next), open: false };
        }),
      // An id that no tab has is ignored, which keeps `activeTabId` from pointing at nothing.
      setActiveTab: (sessionId, tabId) =>
        change(sessionId, (drawer) =>
          drawer.tabs.some((tab) => tab.id === tabId)
            ? patched(drawer, { activeTabId: tabId })
            : drawer,
        ),
      setOpen: (sessionId, open) =>
        change(sessionId, (drawer) =>
          patched(drawer, open ? { open } : { ...leaveMaximized(drawer), open }),
        ),
      setWidth: (sessionId, width) => change(sessionId, (drawer) => patched(drawer, { width })),
      setMaximized: (sessionId, on, restoreWidth) =>
        change(sessionId, (drawer) => patched(drawer, maximize(drawer, on, restoreWidth))),
      restore: (sessionId, drawer) => {
        // Tabs opened from here on count as opened later than the restored ones.
        for (const tab of drawer.tabs) opened = Math.max(opened, tab.openSeq ?? 0);
        change(sessionId, () => drawer);
      },
      setLayoutWidth: (width) => changeLayout((layout) => patched(layout, { width })),
      setLayoutMaximized: (on, restoreWidth) =>
        changeLayout((layout) => patched(layout, maximize(layout, on, restoreWidth))),
      restoreLayout: (layout) => changeLayout(() => layout),
    };
  });
}

function maximize(size: DrawerLayout, on: boolean, restoreWidth?: number): DrawerLayout {
  if (!on) return leaveMaximized(size);
  // A width already noted wins over the current one. Maximized at 400 and then widened to 1200, a
  // second call still keeps 400.
  return { maximized: true, restoreWidth: restoreWidth ?? size.restoreWidth ?? size.width };
}

function leaveMaximized(size: DrawerLayout): DrawerLayout {
  // The empty patch leaves the width alone when there is nothing to undo, so closing a normal
  // drawer doesn't resize it.
  if (!size.maximized) return {};
  return { maximized: false, width: size.restoreWidth ?? size.width, restoreWidth: undefined };
}

/** At the limit, the tab that was opened first makes room, but never the one on show. */
function withRoom({ tabs, activeTabId }: DrawerState, maxTabs: number): readonly DrawerTab[] {
  if (maxTabs <= 0 || tabs.length < maxTabs) return tabs;
  let oldest: DrawerTab | undefined;
  for (const tab of tabs) {
    if (tab.id === activeTabId) continue;
    // A tab without a number counts as 0, hence as older than any numbered here. On a tie the one
    // further left goes.
    if (!oldest || (tab.openSeq ?? 0) < (oldest.openSeq ?? 0)) oldest = tab;
  }
  // Takes out one tab at most. If the active tab is the only one, `oldest` stays undefined and the
  // list keeps its content.
  return tabs.filter((tab) => tab !== oldest);
}

function replaced<T>(list: readonly T[], from: T, to: T): T[] {
  return list.map((item) => (item === from ? to : item));
}

export const selectDrawer = (sessionId: string) => (state: DrawersState) =>
  state.bySession[sessionId] ?? CLOSED;

export const selectDrawerLayout = (state: DrawersState) => state.layout ?? NO_LAYOUT;
