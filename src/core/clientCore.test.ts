import { createClock } from "@testing/clock";
import { createMemoryStorage } from "@testing/memoryStorage";
import { logEvent, pagesOf } from "@testing/scriptedClient";
import { createScriptedSockets } from "@testing/scriptedSockets";
import { expect, it } from "vitest";
import { abortable } from "./api/abortable";
import type { ApiCallOptions, ApiClient } from "./api/apiClient";
import { createClientCore } from "./clientCore";

function setUp(call: (params: Record<string, unknown>) => Promise<unknown>) {
  const clock = createClock();
  const api: ApiClient = {
    call: async <T>(_id: string, params = {}, options: ApiCallOptions = {}) =>
      (await abortable(call(params), options.signal)) as T,
  };
  const core = createClientCore({
    runtime: {
      http: { send: () => Promise.reject(new Error("Everything goes through the API client.")) },
      socket: createScriptedSockets().socket,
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
      clock.scheduler.setTimeout(done, page.messages.length * 200);
    });
    return page;
  });
  realtime.subscribeSession("s1", 0, { onPersistent() {} });
  await clock.advance(200_000);
  expect(realtime.lastSeq("s1")).toBe(600);
  expect(asked).toEqual([500, 250, 250, 250]);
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
  await outbox.send("s2", "b", "unknown");
  expect(sent).toEqual([7, undefined]);
});
