import type { ApiClient } from "@/core/api/apiClient";
import type { Outbox } from "@/core/outbox/outbox";
import type { Runtime } from "@/core/ports";
import type { RealtimeClient } from "@/core/realtime/realtimeClient";
import type { ServiceClock } from "@/core/serviceClock";
import type { CoreStores } from "@/core/stores/coreStores";
import type { RowsStore } from "@/timeline/rows/rowsStore";
import type { SubagentsStore } from "@/timeline/subagents/subagentsStore";
import type { PlatformPort } from "./platform/platformPort";
import type { NewSessionDraftStore } from "./remembered/newSessionDraft";
import type { NewSessionPrefsStore } from "./remembered/newSessionPrefs";
import type { SignedInScope, SignedInService } from "./signedInScope";
import type { WaitingLoads } from "./waitingLoads";

export type Stores = CoreStores & { rows: RowsStore; subagents: SubagentsStore };

/** What every screen is given. All but `api` is there as long as the process. */
export type Services = {
  platform: PlatformPort;
  runtime: Runtime;
  /** Ends with the user's sign-out, except outside `SignedInServices`. */
  api: ApiClient;
  /** Whether the user to whom these were given has gone: for what goes on after anything but a call. */
  hasSignedOut(): boolean;
  realtime: RealtimeClient;
  stores: Stores;
  outbox: Outbox;
  waitingLoads: WaitingLoads;
  serviceClock: ServiceClock;
  newSessionDraft: NewSessionDraftStore;
  newSessionPrefs: NewSessionPrefsStore;
  scope: SignedInScope<Services>;
};

/** Declares a service with one instance for each user. Declare it once, outside any component. */
export function signedInService<Instance>(
  definition: SignedInService<Services, Instance>,
): SignedInService<Services, Instance> {
  return Object.freeze(definition);
}
