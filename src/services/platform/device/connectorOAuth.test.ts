/*
 * Checks how a link is read as a connector callback and how the port hands it on. Two tables cover
 * the reading alone; the later tests send links through a port from `openPort` and set its clock
 * by hand. That clock is separate from the fake scheduler that times out the waits, so advancing
 * one leaves the other where it is.
 */
import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import {
  type ArrivedCallback,
  createConnectorOAuthPort,
  isConnectorOAuthUrl,
  parseConnectorOAuthUrl,
  waitForConnectorCallback,
} from "./connectorOAuth";

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const long = (length: number) => "x".repeat(length);

// Case counts in the path but not in the scheme, and a provider must match the name pattern, so
// `a%20b` yields no callback at all. Lesser faults keep the callback: a `finish` of 1025
// characters, one over the limit, is left out, and an unusable reason becomes `internal`. A
// missing status turns into `invalid_callback`, whatever reason came with it.
test.each([
  ["app:/oauth/github/callback?status=connected", { provider: "github", status: "connected" }],
  [" APP:///oauth/gmail/callback/?status=connected#x", { provider: "gmail", status: "connected" }],
  ["app:/oauth/GitHub/callback?status=connected", undefined],
  ["application:/oauth/github/callback?status=connected", undefined],
  ["app:/oauth/github/callback/more?status=connected", undefined],
  ["app:/oauth/connector/callback?status=connected", undefined],
  ["app:/oauth/connector/callback?status=connected&connector=a%20b", undefined],
  [
    "app:/oauth/connector/callback?connector=linear&status=pending&finish=abc",
    { provider: "linear", status: "pending", finish: "abc" },
  ],
  [
    `app:/oauth/connector/callback?connector=linear&status=pending&finish=${long(1025)}`,
    { provider: "linear", status: "pending" },
  ],
  [
    "app:/oauth/github/callback?status=error&reason=access_denied",
    { provider: "github", status: "error", reason: "access_denied" },
  ],
  [
    "app:/oauth/github/callback?status=error&reason=no+good",
    { provider: "github", status: "error", reason: "internal" },
  ],
  [
    "app:/oauth/github/callback?reason=denied",
    { provider: "github", status: "error", reason: "invalid_callback" },
  ],
])("%s is read", (url, callback) => {
  expect(parseConnectorOAuthUrl(url, "app")).toEqual(callback);
});

// Wider than the parser: `app:/oauth` holds no callback, yet must not open a screen. `oauths`
// shows that the first segment has to match whole.
test.each([
  ["app:/oauth", true],
  ["app://oauth/anything?x", true],
  ["app:/oauths/github", false],
  ["app:/new", false],
  ["other:/oauth/github/callback", false],
])("%s stays out of navigation: %s", (url, stays) => {
  expect(isConnectorOAuthUrl(url, "app")).toBe(stays);
});

/**
 * Creating the port puts its own handler into `send`, and disposing of it puts the empty one back.
 * Equal providers give equal addresses in `arrive`, and repeats are recognized by address.
 */
function openPort(initial: string | null = null) {
  const clock = { now: 0 };
  let send = (_url: string) => {};
  const links = {
    initial: async () => initial,
    onLink(listener: (url: string) => void) {
      send = listener;
      return () => {
        send = () => {};
      };
    },
  };
  const port = createConnectorOAuthPort({ client: "desktop", links }, "app", () => clock.now);
  const heard: ArrivedCallback[] = [];
  const listen = () => port.onCallback((callback) => heard.push(callback));
  const providers = () => heard.map(({ provider }) => provider);
  const arrive = (provider: string) =>
    send(`app:/oauth/connector/callback?connector=${provider}&status=connected`);
  return { clock, port, heard, listen, providers, arrive };
}

test("a repeat within three seconds is dropped and doesn't renew that time", () => {
  const { clock, listen, providers, arrive } = openPort();
  listen();
  // The repeat at 2 s is dropped and the one at 3 s passes, as 3000 - 0 is no longer below the
  // limit. Had the dropped one renewed the time, only 1000 ms would have gone by and the list
  // would hold one entry.
  for (const now of [0, 2 * SECOND, 3 * SECOND]) {
    clock.now = now;
    arrive("linear");
  }
  expect(providers()).toEqual(["linear", "linear"]);
});

test("the latest callback waits five minutes for somebody who listens, and goes to one alone", () => {
  const { clock, listen, heard, providers, arrive } = openPort();
  arrive("linear");
  arrive("notion");
  clock.now = 4 * MINUTE;
  const stop = listen();
  // `notion` replaced `linear`, since only one callback is kept, and it still carries its arrival
  // time of 0.
  expect(heard).toEqual([{ provider: "notion", status: "connected", arrivedAt: 0 }]);
  listen();
  expect(heard).toHaveLength(1);
  stop();

  const late = openPort();
  late.arrive("linear");
  // Exactly five minutes is already too old.
  late.clock.now = 5 * MINUTE;
  late.listen();
  expect(late.providers()).toEqual([]);
  expect(providers()).toEqual(["notion"]);
});

test("the link that started the app is caught, and nothing after the port has ended", async () => {
  const { port, listen, providers, arrive } = openPort(
    "app:/oauth/github/callback?status=connected",
  );
  // Lets the promise of the first link settle, so the callback is waiting before anybody listens.
  await Promise.resolve();
  listen();
  expect(providers()).toEqual(["github"]);
  port.dispose();
  arrive("linear");
  expect(providers()).toEqual(["github"]);
});

test("a wait ends with the provider's own callback, the time-out or its signal, and listens no longer", async () => {
  const { port, arrive, listen, providers } = openPort();
  const clock = createClock();
  const wait = (options: { signal?: AbortSignal; timeoutMs?: number }) =>
    waitForConnectorCallback(port, "linear", options, clock.scheduler);
  const given = wait({});
  // Another provider's callback leaves the wait open, and isn't kept either, because somebody was
  // listening.
  arrive("notion");
  arrive("linear");
  expect(await given).toMatchObject({ type: "callback", callback: { provider: "linear" } });

  const late = wait({ timeoutMs: 5 * SECOND });
  await clock.advance(5 * SECOND);
  expect(await late).toEqual({ type: "timeout" });

  const leaving = new AbortController();
  const { signal } = leaving;
  const left = wait({ signal });
  leaving.abort();
  expect(await left).toEqual({ type: "cancelled" });
  // A signal that has already aborted ends the wait before a timer is set.
  expect(await wait({ signal })).toEqual({ type: "cancelled" });
  expect(clock.pending()).toBe(0);

  // Nobody listens now, so the next one is kept, and is there at once for whoever waits for it.
  arrive("github");
  expect(await waitForConnectorCallback(port, "github")).toMatchObject({ type: "callback" });
  // Kept only if the wait above has stopped listening; a listener left behind would have swallowed
  // it.
  arrive("gmail");
  listen();
  expect(providers()).toEqual(["gmail"]);
});
