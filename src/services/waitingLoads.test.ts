import { createScriptedClient } from "@testing/scriptedClient";
import { expect, test } from "vitest";
import { ApiError, NetworkError, toApiError } from "@/core/api/errors";
import { GatewayError, NetworkError as GatewayNetworkError } from "./signin/gatewayErrors";
import { isUnreached, WaitingLoads } from "./waitingLoads";

test.each([
  ["no network", new NetworkError(), true],
  ["no token, for want of a network", new GatewayNetworkError(), true],
  ["a proxy without a service behind it", toApiError(502, {}), true],
  ["the same before the sign-in", new GatewayError(503, null), true],
  ["a maintenance", toApiError(503, { code: "UPSTREAM_UNAVAILABLE" }), true],
  ["another word of the service", toApiError(409, { code: "ENV_NOT_READY" }), false],
  ["the sign-in's own word", new GatewayError(503, "busy"), false],
  ["a fault of the service", new ApiError("INTERNAL", "网络连接失败", 500), false],
  ["a text about the network", new Error(new NetworkError().message), false],
])("%s: unreached %s", (_name, error, unreached) => {
  expect(isUnreached(error)).toBe(unreached);
});

/** Loads that the test answers: each run is noted, and ends when the test says so. */
function start(names: string[]) {
  const { client, clock, ...rest } = createScriptedClient();
  const waiting = new WaitingLoads({
    realtime: client,
    scheduler: clock.scheduler,
    random: () => 0.5,
  });
  const runs: string[] = [];
  const refused = new Set(names);
  for (const name of names) {
    let underWay = false;
    const load = {
      again() {
        if (underWay) return;
        underWay = true;
        runs.push(name);
        if (!refused.has(name)) waiting.answered();
        underWay = false;
        waiting.ended(load, refused.has(name) ? new NetworkError() : undefined);
      },
    };
    waiting.ended(load, new NetworkError());
  }
  /** The runs since it was last asked. */
  const seen = () => runs.splice(0).join(" ");
  return { client, clock, refused, seen, waiting, ...rest };
}

test("while nothing answers, one load at a time tries after growing waits", async () => {
  const { client, clock, refused, seen } = start(["a", "b"]);
  const waits: string[] = [];
  for (const ms of [1000, 2000, 5000, 10_000, 30_000, 30_000]) {
    await clock.advance(ms - 1);
    expect(seen()).toBe("");
    await clock.advance(1);
    waits.push(seen());
  }
  expect(waits).toEqual(["a", "b", "a", "b", "a", "b"]);

  client.setActivity({ visible: false, focused: false });
  await clock.advance(120_000);
  expect(seen()).toBe("");
  client.setActivity({ visible: true, focused: true });
  expect(seen()).toBe("a b");

  refused.clear();
  await clock.advance(30_000);
  expect([seen(), clock.pending()]).toEqual(["a b", 0]);
});

test("all run when the socket opens or the network returns", async () => {
  const { client, connect, seen } = start(["a", "b"]);
  await connect();
  expect(seen()).toBe("a b");
  client.setNetwork("offline");
  expect(seen()).toBe("");
  client.setNetwork("online");
  expect(seen()).toBe("a b");
});

test("a load that never gets through doesn’t run with each answer that others get", async () => {
  const { client, clock, refused, seen } = start(["bad", "b", "c", "d"]);
  client.setNetwork("offline");
  await clock.advance(60_000);
  seen();
  for (const name of ["b", "c", "d"]) refused.delete(name);
  client.setNetwork("online");
  expect(seen().match(/bad/g)?.length).toBeLessThanOrEqual(2);
  await clock.advance(60_000);
  expect(seen()).toBe("bad bad bad bad bad");
});

test("the first call that is answered wakes all, and later ones wake nobody until a load is cut off anew", async () => {
  const { clock, refused, seen, waiting } = start(["bad", "b"]);
  await clock.advance(20_000);
  seen();
  refused.delete("b");
  waiting.answered();
  waiting.answered();
  expect(seen()).toBe("bad b");

  const load = { again: () => waiting.ended(load) };
  waiting.ended(load, new NetworkError());
  waiting.answered();
  waiting.answered();
  expect(seen()).toBe("bad");
});

test("a load that never gets through waits ever longer, also while others are answered", async () => {
  const { clock, seen, waiting } = start(["bad"]);
  for (let second = 0; second < 600; second += 5) {
    await clock.advance(5000);
    waiting.answered();
  }
  expect(seen().match(/bad/g)?.length).toBeLessThan(50);
});
