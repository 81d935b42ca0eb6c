import { expect, test } from "vitest";
import { bindRealtimeLifecycle, type NetworkState } from "./realtimeLifecycle";

function setup() {
  const calls: string[] = [];
  let now = 0;
  let changeState = (_: string) => {};
  let changeNetwork = (_: NetworkState) => {};
  let answerRead = (_: NetworkState) => {};
  const unbind = bindRealtimeLifecycle(
    {
      setActivity: ({ visible, focused }) => calls.push(`visible ${visible}, focused ${focused}`),
      checkAlive: (reason) => calls.push(reason),
      setNetwork: (network) => calls.push(network),
    },
    {
      now: () => now,
      appState: {
        current: () => "active",
        onChange: (listener) => {
          changeState = listener;
          return () => {};
        },
      },
      network: {
        get: () =>
          new Promise((resolve) => {
            answerRead = resolve;
          }),
        onChange: (listener) => {
          changeNetwork = listener;
          return () => {};
        },
      },
    },
  );
  return {
    unbind,
    wait: (ms: number) => {
      now += ms;
    },
    state: (state: string) => changeState(state),
    network: (report: NetworkState) => changeNetwork(report),
    async read(report: NetworkState) {
      answerRead(report);
      await new Promise((resolve) => setImmediate(resolve));
    },
    /** What the client was told since the last look. */
    told: () => calls.splice(0),
  };
}

test("a return tells how long the app was away", () => {
  const app = setup();
  const reasons = () => app.told().filter((call) => call.startsWith("foreground"));
  const leaveFor = (ms: number, ...states: string[]) => {
    for (const state of states) app.state(state);
    app.wait(ms);
    app.state("active");
    return reasons();
  };
  expect(leaveFor(9999, "background")).toEqual(["foreground"]);
  expect(leaveFor(10_000, "inactive", "background")).toEqual(["foreground-long"]);
  expect(leaveFor(60_000, "inactive")).toEqual(["foreground"]);
});

test("another kind of connection wakes the client, the same one again does not", async () => {
  const app = setup();
  await app.read({ isConnected: true, type: "WIFI" });
  app.network({ isConnected: false, type: "NONE" });
  app.network({ isConnected: true, type: "WIFI" });
  expect(app.told().slice(1)).toEqual(["online", "offline", "online"]);
  app.network({ isConnected: false });
  app.network({ isConnected: true, type: "CELLULAR" });
  app.network({});
  expect(app.told()).toEqual(["offline", "online", "network-changed", "unknown"]);
});

test("a slow read of the network neither undoes a newer report nor outlives the binding", async () => {
  const app = setup();
  app.network({ isConnected: false });
  await app.read({ isConnected: true, type: "WIFI" });
  app.state("active");
  app.told();
  app.unbind();
  await app.read({ isConnected: true, type: "WIFI" });
  expect(app.told()).toEqual([]);
});
