import { AbortFlag } from "../api/abortFlag";
import type { ApiClient } from "../api/apiClient";
import { ApiError } from "../api/errors";
import { Listeners } from "../listeners";
import type { RealtimeClient } from "./realtimeClient";
import {
  PRESENCE_UNKNOWN,
  PRESENCE_UNSUPPORTED,
  presenceFromEvent,
  presenceFromFetch,
  type RunnerPresence,
  samePresence,
} from "./runnerPresence";

export const RUNNER_PRESENCE_EVENT = "environment.runner_presence_changed";

export type RunnerPresenceTracker = {
  get(): RunnerPresence;
  subscribe(listener: () => void): () => void;
  /** Asks the service, unless it has said that it can't tell. */
  refresh(viaReconnect?: boolean): Promise<RunnerPresence>;
  /** For a change of user: nothing that was learnt or asked before counts any more. */
  reset(): void;
  dispose(): void;
};

type Api = Pick<ApiClient, "call">;
type Realtime = Pick<RealtimeClient, "connectionStatus" | "onStatusChange" | "onUserEvent">;

/** Whether the user's agent runner on the cloud computer answers, kept up to date while the socket is open. */
export function createRunnerPresence(api: Api, realtime: Realtime): RunnerPresenceTracker {
  const listeners = new Listeners<void>();
  let value = PRESENCE_UNKNOWN;
  let fetching: Promise<RunnerPresence> | undefined;
  /** Ends the running fetch. Without it the client would let the next one join the same request. */
  let abort = new AbortFlag();
  /** Rises with each event, which is newer than any answer that was asked for before it. */
  let news = 0;
  let connectedBefore = false;
  let viaReconnect = false;

  const set = (next: RunnerPresence) => {
    if (samePresence(value, next)) return;
    value = next;
    listeners.call();
  };

  const fetch = (): Promise<RunnerPresence> => {
    if (fetching) return fetching;
    const asked = news;
    const run = api
      .call("messaging.GetRunnerPresence", {}, { signal: abort })
      .then(
        (reply) => {
          if (asked === news) set(presenceFromFetch(reply, viaReconnect));
        },
        (error: unknown) => {
          const unknownThere = error instanceof ApiError && error.status === 404;
          if (asked === news && unknownThere) set(PRESENCE_UNSUPPORTED);
        },
      )
      .then(() => {
        if (fetching === run) {
          fetching = undefined;
          viaReconnect = false;
        }
        return value;
      });
    fetching = run;
    return run;
  };

  const connected = () => {
    if (connectedBefore) viaReconnect = true;
    connectedBefore = true;
    void fetch();
  };

  const stops = [
    realtime.onStatusChange((status) => {
      if (status === "open") connected();
    }),
    realtime.onUserEvent(({ type, payload }) => {
      if (type !== RUNNER_PRESENCE_EVENT || !payload) return;
      news += 1;
      set(presenceFromEvent(payload));
    }),
  ];
  if (realtime.connectionStatus === "open") connected();

  return {
    get: () => value,
    subscribe: (listener) => listeners.add(listener),
    refresh(reconnected = false) {
      if (!fetching && !value.supported) return Promise.resolve(value);
      if (reconnected) viaReconnect = true;
      return fetch();
    },
    reset() {
      news += 1;
      abort.abort();
      abort = new AbortFlag();
      fetching = undefined;
      connectedBefore = false;
      viaReconnect = false;
      set(PRESENCE_UNKNOWN);
    },
    dispose() {
      for (const stop of stops) stop();
      listeners.clear();
    },
  };
}

const trackers = new WeakMap<Realtime, RunnerPresenceTracker>();

/** The one tracker of a client. */
export function runnerPresenceFor(api: Api, realtime: Realtime): RunnerPresenceTracker {
  const known = trackers.get(realtime);
  if (known) return known;
  const tracker = createRunnerPresence(api, realtime);
  trackers.set(realtime, tracker);
  return tracker;
}

export function resetRunnerPresenceFor(realtime: Realtime): void {
  trackers.get(realtime)?.reset();
}
