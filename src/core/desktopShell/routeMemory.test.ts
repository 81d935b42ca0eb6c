import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import { createDesktopRouteMemory, RELAY_DIRECT_TTL_MS } from "./routeMemory";

test("a mark lasts from the first failure, and a second one doesn't make it longer", async () => {
  const clock = createClock();
  const memory = createDesktopRouteMemory({ now: clock.wall });
  const request = { workspace_id: "ws_1", mode: "view", route: "relay" };
  expect(memory.withRoute(request)).toBe(request);

  expect(memory.markDirect("ws_1")).toBe(true);
  await clock.advance(RELAY_DIRECT_TTL_MS - 1);
  expect(memory.markDirect("ws_1")).toBe(false);
  expect(memory.withRoute(request)).toEqual({ ...request, route: "direct" });
  expect(memory.preference("ws_2")).toBeUndefined();

  await clock.advance(1);
  expect(memory.withRoute(request)).toBe(request);
  expect(memory.markDirect("ws_1")).toBe(true);
});
