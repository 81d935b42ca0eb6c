import { createClock } from "@testing/clock";
import { expect, it } from "vitest";
import { createRelayWatch, type RelayMetric } from "./relayWatch";
import { createDesktopRouteMemory } from "./routeMemory";

function start() {
  const clock = createClock();
  const memory = createDesktopRouteMemory({ now: clock.scheduler.now });
  const metrics: RelayMetric[] = [];
  const fallbacks: string[] = [];
  const watch = createRelayWatch({
    workspaceId: "w1",
    clock: clock.scheduler,
    memory,
    onFallback: (reason) => fallbacks.push(reason),
    emit: (metric) => metrics.push(metric),
  });
  return { clock, memory, metrics, fallbacks, watch };
}

it("a relay that says nothing gives way to the direct route after 15 seconds", async () => {
  const { clock, memory, metrics, fallbacks, watch } = start();
  const params = { workspace_id: "w1" };
  watch.opening();
  await clock.advance(1000);
  watch.linked({ route: "relay" });
  await clock.advance(14_999);
  expect([watch.pending, fallbacks, memory.withRoute(params)]).toEqual([true, [], params]);
  await clock.advance(1);
  expect([watch.route, fallbacks]).toEqual([undefined, ["status_timeout"]]);
  expect(memory.withRoute(params)).toEqual({ workspace_id: "w1", route: "direct" });

  watch.opening();
  watch.linked({});
  await clock.advance(2000);
  watch.ready();
  watch.ready();
  // The whole time until there was a picture, beginning with the attempt that failed.
  expect(metrics).toEqual([
    {
      event: "desktop_route_fallback",
      workspace_id: "w1",
      reason: "status_timeout",
      elapsed_ms: 16_000,
    },
    {
      event: "desktop_route_ready",
      workspace_id: "w1",
      route: "direct",
      open_to_ready_ms: 18_000,
      fallback_reason: "status_timeout",
    },
  ]);
});

it("a sign of life keeps the relay, until it is waited for again", async () => {
  const { clock, fallbacks, watch } = start();
  watch.opening();
  watch.linked({ route: "relay" });
  watch.status();
  await clock.advance(60_000);
  expect(fallbacks).toEqual([]);
  watch.rearm();
  await clock.advance(15_000);
  expect(fallbacks).toEqual(["status_timeout"]);
});

it("only the relay’s own failures count, and not twice within ten minutes", async () => {
  const { clock, metrics, watch } = start();
  const relayed = () => {
    watch.opening();
    watch.linked({ route: "relay" });
  };
  relayed();
  expect([watch.unavailable("desktop_failed"), watch.unavailable("relay_closed")]).toEqual([
    false,
    true,
  ]);
  relayed();
  expect(watch.unavailable("relay_closed")).toBe(false);
  await clock.advance(600_000);
  // Not after a fallback that nobody went on from.
  watch.stop();
  relayed();
  await clock.advance(500);
  watch.ready();
  expect(metrics.at(-1)).toMatchObject({ event: "desktop_route_ready", open_to_ready_ms: 500 });
  expect(metrics.at(-1)).not.toHaveProperty("fallback_reason");
  await clock.advance(1000);
  expect(watch.unavailable("relay_closed")).toBe(true);
  expect(metrics.at(-1)).toMatchObject({ elapsed_ms: 1500 });
});
