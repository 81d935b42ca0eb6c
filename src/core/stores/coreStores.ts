import { type AccountStore, createAccountStore } from "./accountStore";
import { type ApprovalsStore, createApprovalsStore } from "./approvalsStore";
import { createDrawerStore, type DrawerStore } from "./drawerStore";
import { createEventsStore, type EventsStore } from "./eventsStore";
import { resetStore } from "./resetStore";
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

/** Forgets what sessions contain, so that the next user of the device can't read it. */
export function clearSessionContents(
  stores: Pick<CoreStores, "events" | "streaming" | "approvals">,
): void {
  resetStore(stores.events);
  resetStore(stores.streaming);
  resetStore(stores.approvals);
}
