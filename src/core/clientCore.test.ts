/*
 * Runs the joined client core with an API whose answers each test writes itself, on sockets that
 * accept at once and a clock moved by hand. Most tests subscribe to a session from 0, let time
 * pass, and check which pages were asked for and which events came out, on slow lines, after
 * failures and after leaving. Some pass the calls on to a local service instead. The last two
 * follow a message through the outbox and check the control epoch it carries, which comes from the
 * session's record in the store.
 */
import { createClock } from "@testing/clock";
import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { createMemoryStorage } from "@testing/memoryStorage";
import { logEvent, pagesOf } from "@testing/scriptedClient";
import { createScriptedSockets } from "@testing/scriptedSockets";
import { expect, it, vi } from "vitest";
import { abortable } from "./api/abortable";
import { type ApiCallOptions, type ApiClient, createApiClient } from "./api/apiClient";
import { createClientCore } from "./clientCore";
import type { CallableId, ParamsOf } from "./contract/calls";

type Params = ParamsOf<"messaging.FetchMessages"> & ParamsOf<"session.SendMessage">;

/**
 * `call` stands in for the whole service: page fetches, record fetches and sent messages all
 * arrive there, told apart by `id`. Connecting by HTTP directly fails, so nothing can get round
 * it.
 */
function setUp(
  call: (params: Params, id: CallableId, options: ApiCallOptions) => Promise<unknown>,
) {
  const clock = createClock();
  const sockets = createScriptedSockets();
  const api: ApiClient = {
    call: async <T>(id: CallableId, params = {}, options: ApiCallOptions = {}) =>
      (await abortable(call(params as Params, id, options), options.signal)) as T,
  };
  const core = createClientCore({
    runtime: {
      http: { send: () => Promise.reject(new Error("Everything goes through the API client.")) },
      socket(...args) {
        // Runs after `socket` has returned, so `last()` is the socket made below and the client
        // has it in hand before it opens.
        queueMicrotask(() => sockets.last().accept());
        return sockets.socket(...args);
      },
      scheduler: clock.scheduler,
      randomId: () => "id",
    },
    api,
    storage: createMemoryStorage(),
    apiBase: "http://service.test",
    deviceId: "device",
    clientVersion: "mobile/1.0.0",
    auth: { getToken: async () => null, onUnauthenticated() {} },
  });
  return { clock, ...core };
}

it("gets through a long log on a network too slow for long pages", async () => {
  const log = Array.from({ length: 600 }, (_, index) => logEvent(index + 1));
  const asked: number[] = [];
  const { clock, realtime } = setUp(async ({ since_seq, limit }) => {
    asked.push(Number(limit));
    const page = await pagesOf(log, Number(limit))("s1", Number(since_seq));
    await new Promise<void>((done) => {
      // At 200 ms an event, a page of 500 takes 100 s. The three shorter pages take 50, 50 and 20
      // s, so all fits into 200 s only if the long page is given up early.
      clock.scheduler.setTimeout(done, (page.messages?.length ?? 0) * 200);
    });
    return page;
  });
  realtime.subscribeSession("s1", 0, { onPersistent() {} });
  await clock.advance(200_000);
  expect(realtime.lastSeq("s1")).toBe(600);
  expect(asked).toEqual([500, 250, 250, 250]);
});

const LONG = Array.from({ length: 2600 }, (_, index) => logEvent(index + 1));
/**
 * `last_seq` in the store tells how long the log is, which lets pages be asked for ahead. The test
 * above has no record, and its pages follow one another.
 */
const record = { session_id: "s1", state: "idle", last_seq: LONG.length };

it("fetches the pages of a long log side by side, and one that failed again in its turn", async () => {
  const asked: number[] = [];
  const { clock, realtime, stores } = setUp(async ({ since_seq = 0 }) => {
    asked.push(since_seq);
    await new Promise<void>((done) => void clock.scheduler.setTimeout(done, 100));
    // Only the first request for the events after 1000 fails; its repeat is answered.
    if (since_seq === 1000 && asked.filter((since) => since === 1000).length === 1)
      throw new Error();
    return pagesOf(LONG)("s1", since_seq);
  });
  stores.sessions.getState().upsertSessions([record]);
  const delivered: number[] = [];
  realtime.subscribeSession("s1", 0, { onPersistent: ({ seq }) => delivered.push(seq) });
  // At 100 ms each, the six pages and the repeat would take 700 ms in turn. The events still have
  // to be delivered in order, with those after 1000 held until the repeat has come.
  await clock.advance(300);
  expect(delivered).toEqual(LONG.map(({ seq }) => seq));
  expect(asked).toEqual([0, 500, 1000, 1500, 2000, 2500, 1000]);
});

it("reads a log that is opened again anew, and drops what was on its way before", async () => {
  const signals: ApiCallOptions["signal"][] = [];
  let text = "before the edit";
  const { clock, realtime, stores } = setUp(async ({ since_seq = 0 }, _id, { signal }) => {
    signals.push(signal);
    const { messages, ...page } = await pagesOf(LONG)("s1", since_seq);
    // `text` is read before the wait, so a reply that was under way during the edit carries the
    // old text even if it arrives later.
    const events = messages?.map((event) => ({ ...event, payload: { text } }));
    await new Promise<void>((done) => void clock.scheduler.setTimeout(done, 100));
    return { ...page, messages: events };
  });
  stores.sessions.getState().upsertSessions([record]);
  const leave = realtime.subscribeSession("s1", 0, { onPersistent() {} });
  await clock.advance(50);
  leave();
  // After 50 ms no reply has come yet. Four requests are under way, and leaving has to abort each
  // of them.
  expect(signals.map((signal) => signal?.aborted)).toEqual([true, true, true, true]);
  text = "after it";
  const texts = new Set<unknown>();
  realtime.subscribeSession("s1", 0, { onPersistent: ({ payload }) => texts.add(payload?.text) });
  await clock.advance(1000);
  expect(realtime.lastSeq("s1")).toBe(LONG.length);
  expect([...texts]).toEqual([text]);
});

it("lets a line that is too slow for several pages at once carry one at a time", async () => {
  /** The requests under way share the line, which carries 50 events a second. */
  const underWay = new Set<{ left: number }>();
  const { clock, realtime, stores } = setUp(async ({ since_seq = 0, limit }, _id, { signal }) => {
    const page = await pagesOf(LONG, limit)("s1", since_seq);
    const request = { left: page.messages?.length ?? 0 };
    underWay.add(request);
    // An aborted request gives its share of the line back at the next tick, which speeds up those
    // that remain.
    while (request.left > 0 && !signal?.aborted) {
      await new Promise<void>((done) => void clock.scheduler.setTimeout(done, 1000));
      // Alone, a page of 500 takes 10 s; with four under way each gets 12.5 events a second and
      // takes 40 s.
      request.left -= 50 / underWay.size;
    }
    underWay.delete(request);
    return page;
  });
  stores.sessions.getState().upsertSessions([record]);
  realtime.subscribeSession("s1", 0, { onPersistent() {} });
  // One after another the pages take 52 s.
  await clock.advance(65_000);
  expect(realtime.lastSeq("s1")).toBe(LONG.length);
});

it("fetches little more than the log from a service that ends its pages early", async () => {
  const { service, runtime, auth, clock } = startLocalService();
  const session = service.sessions.add("usr_mara", { session_id: "s1", state: "idle" });
  for (const { payload } of LONG) service.sessions.append(session, "message", payload);
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  let fetched = 0;
  // The signal isn't handed to the inner call, so that call runs to its end even when the page was
  // given up. The check after the wait keeps such pages out of the count.
  const { realtime, stores } = setUp(async (params, _id, { signal }) => {
    const { messages = [], ...page } = await api.call("messaging.FetchMessages", params);
    // Nothing more comes of a request that was given up.
    await new Promise<void>((done) => void clock.scheduler.setTimeout(done, 100));
    if (!signal?.aborted) fetched += messages.length;
    return { messages, ...page };
  });
  stores.sessions.getState().upsertSessions([record]);
  // Subscribes from 0 each time, so both rounds read the whole log and their counts can be
  // compared.
  const follow = async () => {
    fetched = 0;
    const leave = realtime.subscribeSession("s1", 0, { onPersistent() {} });
    await clock.advance(10_000);
    expect(realtime.lastSeq("s1")).toBe(LONG.length);
    leave();
    return fetched;
  };
  expect(await follow()).toBe(LONG.length);
  // Pages asked for ahead on the assumption of full ones no longer join up. Fetching the gaps may
  // bring the count to less than 3380 for a log of 2600.
  service.sessions.longestPage = 180;
  expect(await follow()).toBeLessThan(LONG.length * 1.3);
});

it("takes a page without a list for an empty log, and doesn't ask again", async () => {
  const fetchPage = vi.fn(async () => ({}));
  const { clock, realtime } = setUp(fetchPage);
  const onBackfillDone = vi.fn();
  realtime.subscribeSession("s1", 0, { onPersistent() {}, onBackfillDone });
  // Leaves plenty of time for a repeated request to show up, if there were one.
  await clock.advance(40_000);
  expect(fetchPage).toHaveBeenCalledOnce();
  expect(onBackfillDone).toHaveBeenCalledExactlyOnceWith({ delivered: 0 });
});

it("reads a log with an edit in it whole, without waiting for the socket to fill the hole", async () => {
  const { service, runtime, auth, clock } = startLocalService();
  const session = service.sessions.add("usr_mara", { session_id: "s1", state: "idle" });
  for (const text of ["First try", "An answer", "Second try"]) {
    service.sessions.append(session, "message", { text });
  }
  // Event 4 says that event 3 replaces the two events from 1 on. All four numbers must still be
  // delivered, the replaced ones included.
  const superseded = { from_seq: 1, new_seq: 3, count: 2 };
  service.sessions.append(session, "status", { status: "messages_superseded", superseded });

  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const { realtime } = setUp((params) => api.call("messaging.FetchMessages", params));
  const delivered: number[] = [];
  realtime.subscribeSession("s1", 0, { onPersistent: ({ seq }) => delivered.push(seq) });
  await clock.settle();
  expect(delivered).toEqual([1, 2, 3, 4]);
});

it("sends a refused message again with the epoch that the session has got elsewhere", async () => {
  const { service, runtime, auth } = startLocalService();
  const fields = { session_id: "s1", state: "idle", harness: "claude_code", control_epoch: 1 };
  const session = service.sessions.add("usr_mara", fields);
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const { outbox, stores } = setUp((params, id) => api.call(id, params as never));
  stores.sessions.getState().upsertSessions([session.record]);
  // Comes after the store got the record, so the first send carries the old epoch and is refused.
  // The retry works because the outbox can fetch the record anew through the same API.
  service.sessions.switch(session, { model: "another" });
  expect(await outbox.send("s1", "a", "Hello")).toMatchObject({ error: { code: "STALE_EPOCH" } });
  expect(await outbox.retry("s1", "a")).toMatchObject({ ok: true });
});

it("sends a message with the epoch of its session's record, if there is one", async () => {
  const sent: unknown[] = [];
  const { outbox, stores } = setUp(async (message) => {
    sent.push(message.control_epoch);
    return {};
  });
  stores.sessions
    .getState()
    .upsertSessions([{ session_id: "s1", state: "idle", control_epoch: 7 }]);
  await outbox.send("s1", "a", "known");
  // No record of s2 is in the store. The message goes out all the same, without an epoch.
  await outbox.send("s2", "b", "unknown");
  expect(sent).toEqual([7, undefined]);
});
