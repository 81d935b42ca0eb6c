import { wsUrl } from "@/config/sites";
import { AbortFlag } from "./api/abortFlag";
import type { ApiClient } from "./api/apiClient";
import type { FetchMessagesResponse } from "./contract/messaging";
import { Outbox } from "./outbox/outbox";
import type { AuthPort, KvStorage, Runtime } from "./ports";
import { RealtimeClient } from "./realtime/realtimeClient";
import { type CoreStores, createCoreStores } from "./stores/coreStores";
import { putFetchedSessions } from "./stores/fetchedSessions";

const LARGEST_PAGE = 500;
const SMALLEST_PAGE = 25;
/** No platform ends a request that just hangs, and until it ends the session's log stands still. */
const PAGE_TIMEOUT_MS = 60_000;
/** After a page that came so quickly, one twice as long will come in time too. */
const QUICK_PAGE_MS = 15_000;

export type ClientCoreOptions = {
  runtime: Runtime;
  api: ApiClient;
  storage: KvStorage;
  apiBase: string;
  deviceId: string;
  clientVersion: string;
  auth: Pick<AuthPort, "getToken" | "onUnauthenticated">;
  /** Whether the service answers over HTTP at all. */
  checkHost?: () => Promise<boolean>;
  random?: () => number;
  /** Wall-clock milliseconds. */
  wallNow?: () => number;
};

export type ClientCore = {
  realtime: RealtimeClient;
  stores: CoreStores;
  outbox: Outbox;
};

/** Joins the pieces of the core. Nothing connects before the first subscription. */
export function createClientCore(options: ClientCoreOptions): ClientCore {
  const { runtime, api, storage, auth, random, wallNow } = options;
  const { scheduler } = runtime;
  const stores = createCoreStores();
  /** Shrinks while pages don't come in time, or a slow network would never get through a long log. */
  let pageSize = LARGEST_PAGE;

  async function fetchSince(sessionId: string, sinceSeq: number): Promise<FetchMessagesResponse> {
    const signal = new AbortFlag();
    const askedAt = scheduler.now();
    const limit = scheduler.setTimeout(() => {
      pageSize = Math.max(SMALLEST_PAGE, Math.floor(pageSize / 2));
      signal.abort();
    }, PAGE_TIMEOUT_MS);
    try {
      const page = await api.call(
        "messaging.FetchMessages",
        {
          session_id: sessionId,
          since_seq: sinceSeq,
          limit: pageSize,
          // The log is handed over number by number, so the events that an edit replaced belong to it.
          include_superseded: true,
        },
        { signal },
      );
      if (scheduler.now() - askedAt < QUICK_PAGE_MS) {
        pageSize = Math.min(LARGEST_PAGE, pageSize * 2);
      }
      return page;
    } finally {
      scheduler.clearTimeout(limit);
    }
  }

  const realtime = new RealtimeClient({
    runtime,
    url: wsUrl(options.apiBase),
    token: async () => (await auth.getToken())?.access_token,
    deviceId: options.deviceId,
    clientVersion: options.clientVersion,
    fetchSince,
    checkHost: options.checkHost,
    onConnectionError: (error) => {
      if (error.code === "UNAUTHENTICATED") auth.onUnauthenticated();
    },
    random,
    wallNow,
  });

  const outbox = new Outbox({
    api,
    scheduler,
    storage,
    controlEpoch: (sessionId) => stores.sessions.getState().byId[sessionId]?.control_epoch,
    renewEpoch: async (session_id) => {
      const record = await api.call("session.GetSession", { session_id });
      putFetchedSessions(stores.sessions, [record]);
    },
    now: wallNow,
  });

  return { realtime, stores, outbox };
}
