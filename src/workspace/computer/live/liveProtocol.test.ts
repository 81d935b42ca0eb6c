import { expect, test } from "vitest";
import {
  classifyLive,
  type LiveEvent,
  livePhase,
  openFailure,
  parseDesktopMessage,
  sameOrigin,
  stepLive,
} from "./liveProtocol";

test("a broken status or reason costs only itself", () => {
  const parse = (fields: object) => parseDesktopMessage({ wb: "desktop", ...fields });
  const state = "unavailable";
  expect(parse({ state, status: 502, reason: "relay_lost" })).toEqual({
    state,
    status: 502,
    reason: "relay_lost",
  });
  for (const reason of ["Relay_lost", "relay-lost", "", "a".repeat(65), 7]) {
    expect(parse({ state, status: 403.5, reason }), String(reason)).toEqual({ state });
  }
  expect(parse({ state: "asleep" })).toBeUndefined();
});

const message = (data: unknown): LiveEvent => ({ kind: "msg", data });
const http = (status: number): LiveEvent => ({ kind: "http", status });

test.each<[LiveEvent, string]>([
  [{ kind: "loaded" }, "ignore"],
  [{ kind: "crash" }, "retry"],
  [http(399), "ignore"],
  [http(401), "retry"],
  [http(403), "reauth"],
  [http(409), "reauth"],
  [http(429), "limited"],
  [message({ wb: "live", state: "frame" }), "ok"],
  [message({ wb: "live", state: "drawn" }), "ignore"],
  [message({ action: "connection_state", value: "connected" }), "ok"],
  [message({ action: "connection_state", value: "disconnected" }), "retry"],
  [message({ action: "connection_state", value: "connecting" }), "ignore"],
  [message({ wb: "desktop", action: "connection_state", value: "connected" }), "ignore"],
  [message({ wb: "desktop", state: "reauth", reason: "relay_lost" }), "reauth"],
  [message({ action: "idle_session_timeout" }), "retry"],
  [message({ wb: "live", action: "idle_session_timeout" }), "ignore"],
  [message([]), "ignore"],
  [message("connected"), "ignore"],
])("%j asks for “%s”", (event, action) => {
  expect(classifyLive(event).action).toBe(action);
});

test("only a reason of the relay puts the blame on it", () => {
  const relayOf = (reason?: string) =>
    classifyLive(message({ wb: "desktop", state: "unavailable", reason }));
  expect(relayOf("relay_closed")).toEqual({ action: "retry", relay: true });
  expect(relayOf("RELAY_closed")).toEqual({ action: "retry", relay: false });
});

test("after its first failure a link has nothing more to say", () => {
  const { failed } = stepLive(false, http(500));
  expect(failed).toBe(true);
  const late = message({ wb: "live", state: "frame" });
  expect(stepLive(failed, late)).toEqual({ failed: true, act: { action: "ignore" } });
});

test.each([
  ["LIMIT_EXCEEDED", undefined, "limited"],
  ["ENV_NOT_READY", undefined, "wait"],
  ["ENV_NOT_READY", "desktop_not_ready", "wait"],
  ["ENV_NOT_READY", "desktop_failed", "stop"],
  ["NOT_FOUND", undefined, "stop"],
  ["NETWORK", undefined, "retry"],
])("a desktop that doesn’t open for %s (%s) leads to “%s”", (code, reason, next) => {
  expect(openFailure(code, reason)).toBe(next);
});

test.each([
  ["prep", "ok", "prep"],
  ["ok", "idle", "conn"],
  ["reconn", "ok", "ok"],
  ["fail", "ok", "ok"],
  ["taken", "ok", "taken"],
  ["taken", "reconn", "reconn"],
] as const)("a computer that is “%s” with a live view “%s” shows as “%s”", (desk, conn, shown) => {
  expect(livePhase(desk, conn)).toBe(shown);
});

test("one origin is a scheme and an authority, as they stand", () => {
  expect(sameOrigin("HTTPS://Desk.example/a?b", "https://desk.EXAMPLE/c#d")).toBe(true);
  expect(sameOrigin("https://desk.example", "https://desk.example:443")).toBe(false);
  expect(sameOrigin("https://desk.example", "http://desk.example")).toBe(false);
  expect(sameOrigin("about:blank", "about:blank")).toBe(false);
  expect(sameOrigin(undefined, undefined)).toBe(false);
});
