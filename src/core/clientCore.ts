import { wsUrl } from "@/config/sites";
import type { ApiClient } from "./api/apiClient";
import type { FetchMessagesResponse } from "./contract/frames";
import { AbortFlag } from "./outbox/abortFlag";
import { Outbox } from "./outbox/outbox";
import type { AuthPort, KvStorage, Runtime } from "./ports";
import { RealtimeClient } from "./realtime/realtimeClient";
import { type CoreStores, createCoreStores } from "./stores/coreStores";

const PAGE_SIZE = 500;
/** No platform ends a request that just hangs, and until it ends the session's log stands still. */
const PAGE_TIMEOUT_MS = 60_000;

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

  async function fetchSince(sessionId: string, sinceSeq: number): Promise<FetchMessagesResponse> {
    const signal = new AbortFlag();
    const limit = scheduler.setTimeout(() => signal.abort(), PAGE_TIMEOUT_MS);
    try {
      return await api.call<FetchMessagesResponse>(
        "messaging.FetchMessages",
        {
          session_id: sessionId,
          since_seq: sinceSeq,
          limit: PAGE_SIZE,
          // The log is handed over number by number, so the events that an edit replaced belong to it.
          include_superseded: true,
        },
        { signal },
      );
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
    now: wallNow,
  });
  // Messages that were never confirmed come back as failed. Without them the app still works.
  outbox.restore().catch(() => {});

  return { realtime, stores, outbox };
}
