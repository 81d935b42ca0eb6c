/*
 * Checks the runner presence tracker inside a running test app: what it fetches, what events tell
 * it, and which of the two wins. `track` creates the tracker before it signs in and opens the
 * socket, so the tracker sees the connection open and asks by itself. The cases then turn the
 * runner, or hold or fail the call, and look at the value and at how many calls were made.
 */
import { createDevice, startApp } from "@testing/testApp";
import { expect, it } from "vitest";
import { createRunnerPresence, resetRunnerPresenceFor, runnerPresenceFor } from "./presenceTracker";

async function track(before?: (app: Awaited<ReturnType<typeof startApp>>) => void) {
  const app = await startApp(createDevice());
  // Trouble that is set up here meets the very first fetch, which starts as soon as the socket
  // opens.
  before?.(app);
  const { api, realtime } = app.services;
  const tracker = createRunnerPresence(api, realtime);
  const seen: unknown[] = [];
  tracker.subscribe(() => seen.push(tracker.get()));
  await app.signIn("usr_mara");
  realtime.open();
  await app.clock.settle();
  const asked = () => app.calls().filter((id) => id === "messaging.GetRunnerPresence").length;
  const turn = async (state: string) => {
    const runner = app.service.runners.of("usr_mara");
    runner.turn(state, app.clock.wall());
    const payload = { state, started_at: runner.presence.unresponsive_since };
    app.service.hub.tellUser("usr_mara", "environment.runner_presence_changed", payload);
    await app.clock.settle();
  };
  return { ...app, tracker, seen, asked, turn };
}

it("follows the runner from online to unresponsive and back, and asks again after a cut", async () => {
  const { tracker, seen, asked, turn, network, clock } = await track();
  const since = new Date(clock.wall()).toISOString();
  await turn("unresponsive");
  await turn("online");
  expect(seen).toEqual([
    { supported: true, state: "online" },
    { supported: true, state: "unresponsive", since },
    { supported: true, state: "online" },
  ]);
  // Both turns came as events, which set the value without a call; the one call is from the first
  // connection.
  expect(asked()).toBe(1);

  network.online = false;
  await clock.advance(100);
  network.online = true;
  await clock.advance(10_000);
  expect(asked()).toBe(2);
  expect(tracker.get()).toEqual({ supported: true, state: "online", viaReconnect: true });
});

it("believes an event rather than an answer that was asked for before it", async () => {
  const { service, tracker, turn } = await track(({ service }) =>
    service.trouble.call({ operation: "messaging.GetRunnerPresence", hold: true }),
  );
  // Joins the fetch held since the connection opened, which was asked for at `news` 0. The event
  // raises that to 1, so the late answer is dropped and the promise gives the event's state.
  const refreshed = tracker.refresh();
  await turn("offline");
  // The held answer says otherwise.
  service.runners.of("usr_mara").turn("online", 0);
  service.trouble.release();
  expect(await refreshed).toEqual({ supported: true, state: "offline" });
});

it("stops asking a service that can't tell; other failures change nothing", async () => {
  const { service, tracker, asked } = await track(({ service }) =>
    service.trouble.call({ operation: "messaging.GetRunnerPresence", code: "FORBIDDEN" }),
  );
  expect(tracker.get()).toEqual({ supported: true });
  service.trouble.call({ operation: "messaging.GetRunnerPresence", code: "NOT_FOUND" });
  expect(await tracker.refresh()).toEqual({ supported: false });
  await tracker.refresh();
  // One call on connecting and one that met NOT_FOUND; the last refresh returns the unsupported
  // value without asking.
  expect(asked()).toBe(2);
});

it("drops what was asked for before a reset", async () => {
  const { services, service, clock } = await track();
  const { api, realtime } = services;
  service.trouble.call({ operation: "messaging.GetRunnerPresence", hold: true });
  const tracker = runnerPresenceFor(api, realtime);
  expect(runnerPresenceFor(api, realtime)).toBe(tracker);
  await clock.settle();
  resetRunnerPresenceFor(realtime);
  expect(tracker.get()).toEqual({ supported: true });
  const runner = service.runners.of("usr_mara");
  runner.turn("offline", 0);
  // The reset has let go of the held fetch, so this starts a call of its own instead of joining
  // that one.
  void tracker.refresh();
  await clock.settle();
  runner.turn("online", 0);
  service.trouble.release();
  await clock.settle();
  expect(tracker.get()).toEqual({ supported: true, state: "offline" });
});
