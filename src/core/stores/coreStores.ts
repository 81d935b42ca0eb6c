/*
 * Gathers seven independently created stores into one object that can be handed around as a unit.
 * Nothing here links them, so work that concerns several, such as a reset, has to address each
 * store.
 */
import { type AccountStore, createAccountStore } from "./accountStore";
import { type ApprovalsStore, createApprovalsStore } from "./approvalsStore";
import { createDrawerStore, type DrawerStore } from "./drawerStore";
import { createEventsStore, type EventsStore } from "./eventsStore";
import { createSessionsStore, type SessionsStore } from "./sessionsStore";
import { createSidebarStore, type SidebarStore } from "./sidebarStore";
import { createStreamingStore, type StreamingStore } from "./streamingStore";

export type CoreStores = {
  sessions: SessionsStore;
  events: EventsStore;
  streaming: StreamingStore;
  approvals: ApprovalsStore;
  drawer: DrawerStore;
  account: AccountStore;
  sidebar: SidebarStore;
};

/**
 * Each call builds a new set, so two callers, such as two tests, share no state.
 */
export function createCoreStores(): CoreStores {
  return {
    sessions: createSessionsStore(),
    events: createEventsStore(),
    streaming: createStreamingStore(),
    approvals: createApprovalsStore(),
    drawer: createDrawerStore(),
    account: createAccountStore(),
    sidebar: createSidebarStore(),
  };
}
