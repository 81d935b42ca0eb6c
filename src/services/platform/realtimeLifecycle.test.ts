import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import { bindRealtimeLifecycle, type NetworkState } from "./realtimeLifecycle";

function setup() {
  const calls: string[] = [];
  const clock = createClock();
  let reads = 0;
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
      now: clock.wall,
      scheduler: clock.scheduler,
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
            reads += 1;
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
    wait: clock.advance,
    reads: () => reads,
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

test("a return tells how long the app was away", async () => {
  const app = setup();
  const reasons = () => app.told().filter((call) => call.startsWith("foreground"));
  const leaveFor = async (ms: number, ...states: string[]) => {
    for (const state of states) app.state(state);
    await app.wait(ms);
    app.state("active");
    return reasons();
  };
  expect(await leaveFor(9999, "background")).toEqual(["foreground"]);
  expect(await leaveFor(10_000, "inactive", "background")).toEqual(["foreground-long"]);
  expect(await leaveFor(60_000, "inactive")).toEqual(["foreground"]);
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

test("a lost network is looked into once more, in case another one has taken its place", async () => {
  const app = setup();
  await app.read({ isConnected: true, type: "WIFI" });
  app.network({ isConnected: false, type: "NONE" });
  await app.wait(1000);
  expect(app.reads()).toBe(2);
  await app.read({ isConnected: true, type: "CELLULAR" });
  expect(app.told().slice(1)).toEqual(["online", "offline", "online", "network-changed"]);

  // What was read to be lost is believed.
  app.network({ isConnected: false });
  await app.wait(1000);
  await app.read({ isConnected: false });
  await app.wait(60_000);
  expect(app.reads()).toBe(3);
});
