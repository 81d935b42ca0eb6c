/*
 * Builds the realtime client, the stores and the outbox and wires them together through callbacks,
 * so that none has to know the others. The session records in the store are the shared state: the
 * page fetcher reads the length of a log from them, and the outbox reads the control epoch. Both
 * look it up at the moment of the call, so a record that arrives later counts from then on.
 */
import { wsUrl } from "@/config/sites";
import { within } from "./api/abortable";
import type { ApiClient } from "./api/apiClient";
import { NetworkError } from "./api/errors";
import { Outbox } from "./outbox/outbox";
import type { AuthPort, KvStorage, Runtime } from "./ports";
import { LogPages } from "./realtime/logPages";
import { RealtimeClient } from "./realtime/realtimeClient";
import { type CoreStores, createCoreStores } from "./stores/coreStores";
import { putFetchedSessions } from "./stores/fetchedSessions";
import { addToQueue } from "./stores/streamingStore";

/** On a poor line a reply may take most of it. */
const RECORD_TIMEOUT_MS = 30_000;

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
  const pages = new LogPages({
    api,
    scheduler,
    lastSeqOf: (sessionId) => stores.sessions.getState().byId[sessionId]?.last_seq,
  });

  const realtime = new RealtimeClient({
    runtime,
    url: wsUrl(options.apiBase),
    token: async () => (await auth.getToken())?.access_token,
    deviceId: options.deviceId,
    clientVersion: options.clientVersion,
    fetchSince: (...page) => pages.fetchSince(...page),
    // Tried once, without the API client's own retries, and bounded in time; running over counts
    // as a network error.
    fetchRecord: (session_id) =>
      within(
        scheduler,
        RECORD_TIMEOUT_MS,
        (signal) => api.call("session.GetSession", { session_id }, { retry: false, signal }),
        () => new NetworkError(),
      ),
    checkHost: options.checkHost,
    // Only a refused sign-in concerns the auth port; other connection errors end here.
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
    // Returns nothing: the fresh record goes into the store, where `controlEpoch` above finds the
    // new epoch for the next try.
    renewEpoch: async (session_id, signal) => {
      const record = await api.call("session.GetSession", { session_id }, { signal });
      putFetchedSessions(stores.sessions, [record]);
    },
    onQueued: ({ sessionId, clientMsgId, text, attachments }) =>
      addToQueue(stores.streaming, sessionId, { clientMsgId, text, attachments }),
    now: wallNow,
  });

  return { realtime, stores, outbox };
}
