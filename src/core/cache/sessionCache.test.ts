/*
 * Runs the session cache on an in-memory storage and a clock that the tests move by hand, so that
 * debounce and idle waits need no real time. Events are appended to an events store, `watch`
 * notices and writes them, and `load` or `hydrate` shows what was kept. The first test runs the
 * client core twice on one storage against a local service. The last one covers the wipe of a
 * user's session data, whose steps have to run even when one of them fails.
 */
import { createClock } from "@testing/clock";
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { createMemoryStorage } from "@testing/memoryStorage";
import { createMortalApp } from "@testing/mortalApp";
import { logEvent } from "@testing/scriptedClient";
import { describe, expect, it, vi } from "vitest";
import { createApiClient } from "../api/apiClient";
import { createClientCore } from "../clientCore";
import type { SessionEvent } from "../contract/session";
import { appendEvents, createEventsStore, sortedEvents } from "../stores/eventsStore";
import { clearRevokedSessionData } from "./clearRevokedSessionData";
import { SessionCache } from "./sessionCache";

const upTo = (last: number, sessionId = "s1"): SessionEvent[] =>
  Array.from({ length: last }, (_, index) => logEvent(index + 1, sessionId));

/**
 * The clock drives the timers and also gives the wall time that the index records. `options` is
 * spread last, so a test can replace any of the defaults.
 */
function createCache(options: Partial<ConstructorParameters<typeof SessionCache>[0]> = {}) {
  const clock = createClock();
  const storage = createMemoryStorage();
  const events = createEventsStore();
  const { scheduler } = clock;
  const cache = new SessionCache({ storage, scheduler, now: clock.wall, ...options });
  return { clock, storage, events, cache };
}

it("lets a killed app go on from what it had, and fetch only what came after", async () => {
  const local = startLocalService();
  const storage = createMemoryStorage();
  const session = local.service.sessions.add("usr_mara", { session_id: "s1", state: "idle" });
  const write = (text: string) =>
    local.service.sessions.append(session, "message", { role: "user", text });
  for (const { seq } of upTo(30)) write(`event ${seq}`);

  const run = async () => {
    const app = createMortalApp(local.runtime, storage);
    const api = createApiClient({
      runtime: app.runtime,
      auth: local.auth,
      baseUrl: LOCAL_BASE_URL,
    });
    const call = vi.spyOn(api, "call");
    const { realtime, stores } = createClientCore({
      ...{ runtime: app.runtime, storage: app.storage, auth: local.auth, api },
      ...{ apiBase: LOCAL_BASE_URL, deviceId: "device", clientVersion: "test" },
    });
    const cache = new SessionCache({ storage: app.storage, scheduler: app.runtime.scheduler });
    const from = await cache.hydrate(stores.events, "s1");
    // Comes after `hydrate`, because `watch` takes the log it finds as seen. The other way round,
    // the hydrated events would count as a change and be written straight back.
    cache.watch(stores.events, "s1");
    realtime.subscribeSession("s1", from, {
      onPersistent: (event) => void appendEvents(stores.events, "s1", [event]),
    });
    // Longer than the debounce of 2 s and the idle wait of at most 5 s together, so the log is
    // written although the watcher is never stopped.
    await local.clock.advance(10_000);
    const asked = call.mock.calls
      .filter(([id]) => id === "messaging.FetchMessages")
      .map(([, params]) => (params as { since_seq?: number }).since_seq);
    return { ...app, from, asked, log: sortedEvents(stores.events.getState().bySession.s1) };
  };

  const first = await run();
  first.kill();
  for (const { seq } of upTo(5)) write(`later ${seq}`);
  const second = await run();
  expect([first.from, second.from]).toEqual([0, 30]);
  expect(second.asked).toEqual([30]);
  expect(second.log).toMatchObject(session.log.after(0));
});

describe("what is kept", () => {
  it("is the newest events, written once for a burst of changes, and at the end of the watching", async () => {
    const { clock, storage, events, cache } = createCache({ maxEvents: 3 });
    const set = vi.spyOn(storage, "set");
    const stop = cache.watch(events, "s1");
    for (const event of upTo(5)) {
      appendEvents(events, "s1", [event]);
      // Five changes 300 ms apart take 1.5 s. The debounce counts its 2 s from the first change,
      // and later ones don't start it again.
      await clock.advance(300);
    }
    expect(set).not.toHaveBeenCalled();
    await clock.advance(2000);
    // A write also sets the index under a key of its own, so only the calls for the session are
    // counted.
    expect(set.mock.calls.filter(([, key]) => key === "s1")).toHaveLength(1);
    appendEvents(events, "s1", [logEvent(6)]);
    // Stopping while the change is still due writes without waiting. With `maxEvents` 3, the log
    // of six events keeps 4, 5 and 6.
    stop();
    await clock.settle();
    expect((await cache.load("s1")).map(({ seq }) => seq)).toEqual([4, 5, 6]);
    expect(clock.pending()).toBe(0);
  });

  it("is of the fifty sessions written last, whatever their ids", async () => {
    const { clock, events, cache } = createCache();
    // The index's own key is refused as a session id. Of the other 51 ids `__proto__` is written
    // first, so it is the one that falls out when s50 makes them more than fifty.
    const ids = ["__index", "__proto__", ...upTo(50).map(({ seq }) => `s${seq}`)];
    for (const id of ids) {
      const stop = cache.watch(events, id);
      appendEvents(events, id, [logEvent(1, id)]);
      stop();
      // Gives each session a write time of its own; with equal times the index couldn't tell which
      // is oldest.
      await clock.advance(1);
    }
    const kept = await Promise.all(ids.map(async (id) => (await cache.load(id)).length));
    expect(kept).toEqual([0, 0, ...Array(50).fill(1)]);
    await cache.remove("s50");
    await cache.remove("__index");
    expect(await cache.load("s50")).toEqual([]);
    expect(await cache.load("s49")).toHaveLength(1);
  });

  it("is nothing when a record is foreign or can't be read", async () => {
    const { storage, cache } = createCache();
    await storage.set("sessionCache", "old", { v: 0, events: upTo(1, "old") });
    // The record has the right version, so its events are judged one by one: the number is no
    // record, and the first event belongs to another session.
    await storage.set("sessionCache", "mixed", {
      v: 1,
      events: [1, logEvent(1), logEvent(2, "mixed")],
    });
    expect(await cache.load("old")).toEqual([]);
    expect(await cache.load("mixed")).toEqual([logEvent(2, "mixed")]);
    vi.spyOn(storage, "get").mockRejectedValue(new Error("broken"));
    expect(await cache.load("mixed")).toEqual([]);
  });
});

it("a write that fails is reported, and later ones still happen", async () => {
  const onError = vi.fn();
  const { clock, storage, events, cache } = createCache({ onError });
  const full = new Error("disk full");
  // Fails the write of the log with event 1. The second write carries the whole log again, so both
  // events are kept in the end.
  vi.spyOn(storage, "set").mockRejectedValueOnce(full);
  for (const seq of [1, 2]) {
    const stop = cache.watch(events, "s1");
    appendEvents(events, "s1", [logEvent(seq)]);
    stop();
    await clock.settle();
  }
  expect(onError).toHaveBeenCalledExactlyOnceWith(full);
  expect(await cache.load("s1")).toHaveLength(2);
});

it("clearing voids what is being read and written", async () => {
  const { clock, storage, events, cache } = createCache();
  cache.watch(events, "s1");
  appendEvents(events, "s1", upTo(2));
  await clock.advance(3000);
  const other = createEventsStore();
  const hydrating = cache.hydrate(other, "s1");
  appendEvents(events, "s1", [logEvent(3)]);
  // Raises the generation while `hydrate` is still reading, so the events it read don't reach
  // `other`, and stops the watcher without the write that is due for event 3.
  await cache.clear();
  await clock.advance(10_000);
  expect(await hydrating).toBe(0);
  expect(await storage.keys("sessionCache")).toEqual([]);
});

it("the wipe leaves no event and no unsent message, and fails with the first failure in its order", async () => {
  const storage = createMemoryStorage();
  const fill = async () => {
    await storage.set("outbox", "s1", [{ text: "unsent" }]);
    await storage.set("sessionCache", "s1", { v: 1, events: upTo(1) });
    await storage.set("prefs", "sessionDataOwner", "usr_mara");
  };
  await fill();
  await clearRevokedSessionData(storage);
  const left = async () => [
    await storage.keys("outbox"),
    await storage.keys("sessionCache"),
    await storage.get("prefs", "sessionDataOwner"),
  ];
  expect(await left()).toEqual([[], [], ""]);

  await fill();
  // The session cache fails first in time, but the outbox comes before it in the list of steps, so
  // its later error is the one reported.
  const slow = new Error("slow");
  const quick = new Error("quick");
  // Taken before the spy replaces it, since the mock would otherwise call itself.
  const { keys } = storage;
  vi.spyOn(storage, "keys").mockImplementation(async (namespace) => {
    if (namespace === "sessionCache") throw quick;
    await new Promise((resolve) => setTimeout(resolve, 5));
    if (namespace === "outbox") throw slow;
    return keys(namespace);
  });
  await expect(clearRevokedSessionData(storage)).rejects.toBe(slow);
  expect(await storage.get("prefs", "sessionDataOwner")).toBe("");
  vi.mocked(storage.keys).mockRestore();

  // A key that can't be deleted saves no other.
  await storage.set("outbox", "s2", [{ text: "unsent" }]);
  // Fails only the first deletion, that of s1 in the outbox; s2 and the cached session still have
  // to go.
  vi.spyOn(storage, "delete").mockRejectedValueOnce(slow);
  await expect(clearRevokedSessionData(storage)).rejects.toBe(slow);
  expect(await left()).toEqual([["s1"], [], ""]);
});
