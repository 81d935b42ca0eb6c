import type { Scheduler } from "@/core/ports";
import type { ClientActivity, Connectivity } from "@/core/realtime/realtimeOptions";

export type AppStateSource = {
  current(): string;
  onChange(listener: (state: string) => void): () => void;
};

export type NetworkState = {
  /** Absent while the device doesn't know. */
  isConnected?: boolean;
  /** Kind of connection, such as wifi, as the device names it; absent when it can't tell. */
  type?: string;
};

export type NetworkSource = {
  get(): Promise<NetworkState>;
  onChange(listener: (report: NetworkState) => void): () => void;
};

export type LifecycleSources = {
  appState: AppStateSource;
  network?: NetworkSource;
  scheduler: Pick<Scheduler, "setTimeout">;
  now?: () => number;
};

type RealtimeLifecycle = {
  setActivity(activity: ClientActivity): void;
  checkAlive(reason: "foreground" | "foreground-long" | "network-changed"): void;
  setNetwork(network: Connectivity): void;
};

/** Away for this long, the phone has probably cut the connection. */
export const LONG_BACKGROUND_MS = 10_000;

/**
 * On Android `expo-network` tells that a network was lost, and of the one that took its place it may
 * tell nothing: an event without a connection is looked into after this time.
 */
const SECOND_LOOK_MS = 1000;

function activityOf(state: string): ClientActivity {
  const activity = { visible: state !== "background", focused: state === "active" };
  return state === "active" || state === "inactive" || state === "background"
    ? { ...activity, appState: state }
    : activity;
}

/** Tells the realtime client when the app comes and goes and when the network changes. */
export function bindRealtimeLifecycle(
  client: RealtimeLifecycle,
  { appState, network, scheduler, now = Date.now }: LifecycleSources,
): () => void {
  let backgroundSince = appState.current() === "background" ? now() : undefined;
  let lastType: string | undefined;
  /** Rises with every report and read, so that a slow read can't undo a newer report. */
  let generation = 0;

  function onNetwork({ isConnected, type }: NetworkState) {
    generation += 1;
    client.setNetwork(isConnected === undefined ? "unknown" : isConnected ? "online" : "offline");
    if (!isConnected || !type) return;
    if (lastType && lastType !== type) client.checkAlive("network-changed");
    lastType = type;
  }

  async function readNetwork() {
    if (!network) return;
    generation += 1;
    const began = generation;
    const report = await network.get().catch(() => undefined);
    if (report && began === generation) onNetwork(report);
  }

  function onNetworkEvent(report: NetworkState) {
    onNetwork(report);
    if (report.isConnected !== false || appState.current() !== "active") return;
    const told = generation;
    scheduler.setTimeout(() => {
      if (told === generation) void readNetwork();
    }, SECOND_LOOK_MS);
  }

  function onAppState(state: string) {
    client.setActivity(activityOf(state));
    if (state === "background") backgroundSince ??= now();
    if (state !== "active") return;
    const away = backgroundSince === undefined ? 0 : now() - backgroundSince;
    backgroundSince = undefined;
    client.checkAlive(away >= LONG_BACKGROUND_MS ? "foreground-long" : "foreground");
    void readNetwork();
  }

  client.setActivity(activityOf(appState.current()));
  const stopAppState = appState.onChange(onAppState);
  const stopNetwork = network?.onChange(onNetworkEvent);
  void readNetwork();

  return () => {
    generation += 1;
    stopAppState();
    stopNetwork?.();
  };
}
