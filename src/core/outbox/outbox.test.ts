import { createClock } from "@testing/clock";
import { createMemoryStorage } from "@testing/memoryStorage";
import { expect, test } from "vitest";
import { NetworkError as NoToken } from "@/services/signin/gatewayErrors";
import { abortable } from "../api/abortable";
import type { ApiCallOptions, ApiClient } from "../api/apiClient";
import { ApiError, NetworkError } from "../api/errors";
import type { SendReply, SessionEvent } from "../contract/session";
import type { AbortSignalLike, KvStorage } from "../ports";
import { Outbox, type OutboxOptions } from "./outbox";
import type { OutboxEntry } from "./outboxEntry";

type Sent = {
  request: Readonly<Record<string, unknown>>;
  options: ApiCallOptions;
  accept(reply?: SendReply): void;
  refuse(error: unknown): void;
};

/** An outbox whose requests wait in `sent` until the test answers them. */
function setUp(options: Partial<OutboxOptions> = {}) {
  const clock = createClock();
  const sent: Sent[] = [];
  const api: Pick<ApiClient, "call"> = {
    call: <T>(_id: unknown, request = {}, callOptions: ApiCallOptions = {}) =>
      new Promise<T>((resolve, reject) => {
        const accept = (reply: SendReply = {}) => resolve(reply as T);
        sent.push({ request, options: callOptions, accept, refuse: reject });
      }),
  };
  const outbox = new Outbox({ api, scheduler: clock.scheduler, now: clock.wall, ...options });
  const at = (index: number) => {
    const found = sent.at(index);
    if (!found) throw new Error("Nothing was sent.");
    return found;
  };
  return { outbox, clock, sent, at, texts: () => sent.map(({ request }) => request.text) };
}

const echo = (clientMsgId: string, seq = 1): SessionEvent => ({
  session_id: "s",
  seq,
  type: "message",
  payload: { role: "user", clientMsgId },
  created_at: "",
});

const refused = (status: number, code = "UPSTREAM_UNAVAILABLE") =>
  new ApiError(code, "not now", status);

test("a session's messages go out one after another, those of two sessions side by side", async () => {
  const { outbox, clock, at, texts } = setUp();
  outbox.send("s", "a", "first");
  outbox.send("s", "b", "second");
  outbox.send("t", "c", "elsewhere");
  expect(texts()).toEqual(["first", "elsewhere"]);

  at(0).refuse(refused(503));
  await clock.advance(2499);
  expect(texts()).toEqual(["first", "elsewhere"]);
  await clock.advance(1);
  expect(texts()).toEqual(["first", "elsewhere", "first"]);
  at(2).refuse(refused(400, "INVALID_ARGUMENT"));
  await clock.settle();
  expect(texts()).toEqual(["first", "elsewhere", "first", "second"]);
});

test.each<[string, (setting: ReturnType<typeof setUp>) => unknown, string[]]>([
  ["the session’s record never comes", ({ clock }) => clock.advance(30_000), ["failed"]],
  ["the user signs out", ({ outbox }) => outbox.clear(), []],
])("a message with an outdated epoch stops waiting when %s", async (_, happen, left) => {
  const renewEpoch = (_sessionId: string, signal: AbortSignalLike) =>
    abortable(new Promise<void>(() => {}), signal);
  const setting = setUp({ renewEpoch });
  const { outbox, clock, at } = setting;
  const sending = outbox.send("s", "a", "late");
  at(0).refuse(refused(409, "STALE_EPOCH"));
  await clock.settle();
  await happen(setting);
  expect(await sending).toMatchObject({ ok: false, error: { code: "STALE_EPOCH" } });
  expect(outbox.list("s").map(({ status }) => status)).toEqual(left);
});

test("a repeated send or retry joins the one on its way", async () => {
  const { outbox, sent, at } = setUp();
  const first = outbox.send("s", "a", "once");
  expect(outbox.send("s", "a", "twice")).toBe(first);
  expect(outbox.retry("s", "a")).toBe(first);
  at(0).accept({ delivery: "queue" });
  expect(await first).toMatchObject({ ok: true, queued: false, delivery: "queue" });
  expect(sent).toHaveLength(1);
});

test("a message counts as sending until its echo, and is gone at once when the service queues it", async () => {
  const { outbox, clock, at } = setUp();
  outbox.send("s", "a", "shown by its echo");
  at(0).accept();
  outbox.send("s", "b", "queued");
  await clock.settle();
  at(1).accept({ queued: true });
  await clock.settle();
  expect(outbox.list("s")).toMatchObject([{ clientMsgId: "a", status: "sending" }]);

  outbox.confirmEcho("s", [
    { ...echo("x"), clientMsgId: "a" },
    { ...echo("a"), payload: { role: "assistant", clientMsgId: "a" } },
  ]);
  expect(outbox.list("s")).toHaveLength(1);
  outbox.confirmEcho("s", [{ ...echo(""), payload: { role: "user" }, clientMsgId: "a" }]);
  expect(outbox.store.getState().bySession).toEqual({});
});

test.each([
  {
    error: new NetworkError(),
    tries: 2,
    code: "NETWORK",
    en: "Couldn’t send: you’re offline. Try again",
  },
  { error: new NoToken(), tries: 2, code: "NETWORK" },
  { error: refused(502), tries: 2, code: "UPSTREAM_UNAVAILABLE" },
  { error: refused(504), tries: 1, code: "UPSTREAM_UNAVAILABLE" },
  {
    error: new ApiError("INVALID_ARGUMENT", "坏", 400, {
      code: "INVALID_ARGUMENT",
      details: { reason: "too_many_attachments" },
    }),
    tries: 1,
    code: "INVALID_ARGUMENT",
    en: "Couldn’t send: Up to 10 attachments per message",
  },
  { error: new Error("odd"), tries: 1, code: undefined, en: "Couldn’t send: odd" },
])("$error.name $error.status fails after $tries attempts and says why", async (row) => {
  const { outbox, clock, sent, at } = setUp();
  const result = outbox.send("s", "a", "hello");
  for (let attempt = 1; attempt <= row.tries; attempt += 1) {
    at(-1).refuse(row.error);
    await clock.advance(2500);
  }
  expect(await result).toEqual({ ok: false, clientMsgId: "a", queued: false, error: row.error });
  expect(sent.map(({ options }) => options.idempotencyKey)).toEqual(Array(row.tries).fill("a"));
  const [entry] = outbox.list("s");
  expect(entry).toMatchObject({ status: "failed", errorText: entry?.errorMsg?.zh });
  expect(entry?.errorCode).toBe(row.code);
  if (row.en) expect(entry?.errorMsg?.en).toBe(row.en);
  expect(clock.pending()).toBe(0);
});

test("an attempt without an answer is cancelled after 30 s and made once more", async () => {
  const { outbox, clock, sent } = setUp();
  outbox.send("s", "a", "hello");
  await clock.advance(62_499);
  expect(outbox.list("s")).toMatchObject([{ status: "sending" }]);
  await clock.advance(1);
  expect(outbox.list("s")).toMatchObject([{ status: "failed", errorCode: "TIMEOUT" }]);
  expect(sent.map(({ options }) => options.signal?.aborted)).toEqual([true, true]);
});

test("a message that woke with the phone goes out for five minutes after its last press, then it has failed", async () => {
  const { outbox, clock, sent, at } = setUp();
  const cutAfter = async (ms: number) => {
    await clock.sleep(ms);
    at(-1).refuse(new NetworkError());
    await clock.advance(2500);
    return [sent.length, outbox.list("s").map(({ status }) => status)];
  };
  outbox.send("s", "a", "before the tunnel");
  expect(await cutAfter(4 * 60_000)).toEqual([2, ["sending"]]);
  at(1).refuse(new NetworkError());
  await clock.advance(3_600_000);

  outbox.retry("s", "a");
  outbox.send("s", "b", "behind it");
  expect(await cutAfter(4 * 60_000)).toEqual([4, ["sending", "sending"]]);
  at(3).refuse(new NetworkError());
  await clock.settle();
  // The phone sleeps until morning, with the second message on its way.
  expect(await cutAfter(8 * 3_600_000)).toEqual([5, ["failed", "failed"]]);
  outbox.retry("s", "b");
  expect(sent).toHaveLength(6);
});

test("a message that waited too long for those before it has failed unsent", async () => {
  const { outbox, clock, texts } = setUp();
  for (const id of "abcdef") outbox.send("s", id, id);
  await clock.advance(6 * 62_500);
  expect(texts()).toEqual([..."aabbccddee"]);
  expect(outbox.list("s").at(-1)).toMatchObject({ status: "failed", errorCode: "TIMEOUT" });
});

test("the request carries the session's epoch of that moment and lets options win", async () => {
  let epoch: number | undefined = 3;
  const { outbox, clock, at } = setUp({ controlEpoch: () => epoch, deferOnPlanRequired: true });
  outbox.send("s", "a", "", {
    attachments: [{ kind: "image", ref: "f", previewUrl: "blob:1" }],
    delivery: "steer",
    opts: { text: "m", delivery: "queue" },
  });
  expect(at(0).request).toEqual({
    session_id: "s",
    clientMsgId: "a",
    attachments: [{ kind: "image", ref: "f" }],
    control_epoch: 3,
    delivery: "queue",
    defer_on_plan_required: true,
    text: "m",
  });

  at(0).refuse(refused(409, "STALE_EPOCH"));
  await clock.settle();
  epoch = undefined;
  await clock.advance(1000);
  outbox.retry("s", "a", null);
  expect(at(1).request).not.toHaveProperty("control_epoch");
  expect(at(1).request).not.toHaveProperty("text");
  expect(at(1).request.delivery).toBe("steer");
  const [entry] = outbox.list("s");
  expect(entry).toMatchObject({ status: "sending", createdAt: clock.wall() - 1000 });
  expect(entry).not.toHaveProperty("errorText");
});

test("a message deleted before its turn is never sent", async () => {
  const { outbox, clock, sent, at } = setUp();
  outbox.send("s", "a", "first");
  const second = outbox.send("s", "b", "second");
  outbox.remove("s", "b");
  at(0).accept();
  expect(await second).toMatchObject({ ok: false, error: { msg: { en: "Message withdrawn" } } });
  await clock.settle();
  expect(sent).toHaveLength(1);
  expect(await outbox.retry("s", "b")).toMatchObject({ ok: false });
});

test("signing out ends what waits and leaves nothing, also in storage", async () => {
  const storage = createMemoryStorage();
  const { outbox, clock, sent, at } = setUp({ storage });
  const waiting = outbox.send("s", "a", "waits for its retry");
  const behind = outbox.send("s", "b", "waits for its turn");
  const running = outbox.send("t", "c", "on its way");
  at(0).refuse(new NetworkError());
  await clock.settle();

  const cleared = outbox.clear();
  const next = outbox.send("s", "d", "from the next user");
  await cleared;
  at(1).refuse(refused(400));
  for (const result of [waiting, behind]) {
    expect(await result).toMatchObject({
      ok: false,
      error: { msg: { zh: "已退出登录，消息不再发送" } },
    });
  }
  expect(await running).toMatchObject({ ok: false });
  await clock.advance(5000);
  expect(sent).toHaveLength(3);
  expect(await storage.keys("outbox")).toEqual(["s"]);
  expect(await storage.get("outbox", "s")).toMatchObject([{ clientMsgId: "d" }]);

  at(2).accept();
  await next;
  expect(clock.pending()).toBe(0);
});

const left = (clientMsgId: string, more: Partial<OutboxEntry> = {}) => ({
  clientMsgId,
  sessionId: "s",
  text: clientMsgId,
  status: "sending",
  createdAt: 1,
  ...more,
});

test("a restart brings unconfirmed messages back as failed and sends none by itself", async () => {
  const storage = createMemoryStorage();
  const before = setUp({ storage });
  before.outbox.send("s", "a", "interrupted");
  before.outbox.send("t", "b", "refused");
  before.at(1).refuse(refused(400, "INVALID_ARGUMENT"));
  await before.clock.settle();
  await storage.set("outbox", "odd", "not a list");
  await storage.set("outbox", "bad", [{ text: "without an id" }]);

  const { outbox, clock, sent } = setUp({ storage });
  await outbox.restore();
  expect(outbox.list("s")).toMatchObject([
    {
      text: "interrupted",
      status: "failed",
      errorMsg: { en: "Last send wasn’t confirmed. Try again" },
    },
  ]);
  expect(outbox.list("t")).toMatchObject([{ status: "failed", errorCode: "INVALID_ARGUMENT" }]);
  expect(sent).toEqual([]);
  await clock.settle();
  expect(await storage.get("outbox", "bad")).toBeUndefined();
});

async function storedIds(storage: KvStorage) {
  const entries = (await storage.get<OutboxEntry[]>("outbox", "s")) ?? [];
  return entries.map(({ clientMsgId }) => clientMsgId);
}

/** Storage whose reads wait until the test lets them go. */
function slowStorage() {
  const storage = createMemoryStorage();
  const held: (() => void)[] = [];
  const slow: KvStorage = {
    ...storage,
    get: async <T>(namespace: string, key: string) => {
      const value = await storage.get<T>(namespace, key);
      await new Promise<void>((resolve) => held.push(resolve));
      return value;
    },
  };
  const release = () => {
    for (const resolve of held.splice(0)) resolve();
  };
  return { storage, slow, release };
}

test("what happens before the stored list is read neither loses messages nor revives them", async () => {
  const { storage, slow, release } = slowStorage();
  await storage.set("outbox", "s", [left("old"), left("echoed"), left("again")]);
  await storage.set("outbox", "t", [left("echoed elsewhere")]);
  const { outbox, clock, at } = setUp({ storage: slow });

  outbox.send("s", "new", "sent before restore");
  outbox.send("s", "again", "sent anew");
  const restored = outbox.restore();
  await clock.settle();
  outbox.confirmEcho("s", [echo("echoed")]);
  outbox.confirmEcho("t", [echo("echoed elsewhere")]);

  for (let list = 0; list < 2; list += 1) {
    release();
    await clock.settle();
  }
  await restored;
  expect(outbox.list("t")).toEqual([]);
  expect(outbox.list("s").map((entry) => entry.clientMsgId)).toEqual(["new", "again", "old"]);
  expect(await storedIds(storage)).toEqual(["old", "again", "new"]);
  expect(await storage.keys("outbox")).toEqual(["s"]);
  at(0).accept();
});

test("two windows of a browser leave each other's messages alone", async () => {
  const storage = createMemoryStorage();
  const first = setUp({ storage });
  first.outbox.send("s", "a", "refused");
  first.outbox.send("s", "b", "confirmed");
  first.at(0).refuse(refused(400));
  await first.clock.settle();
  const second = setUp({ storage });
  await second.outbox.restore();

  first.outbox.confirmEcho("s", [echo("b")]);
  second.outbox.send("s", "c", "from the second window");
  await second.clock.settle();
  expect(await storedIds(storage)).toEqual(["a", "c"]);
  second.at(0).accept({ queued: true });
  await second.clock.settle();
  expect(await storedIds(storage)).toEqual(["a"]);
});

test("a sign-out while stored lists are being read keeps them away from the next user", async () => {
  const { storage, slow, release } = slowStorage();
  await storage.set("outbox", "s", [left("old")]);
  const { outbox, clock } = setUp({ storage: slow });
  const restored = outbox.restore();
  await clock.settle();
  const cleared = outbox.clear();
  release();
  await Promise.all([restored, cleared]);
  expect(outbox.list("s")).toEqual([]);
  expect(await storage.keys("outbox")).toEqual([]);
});

test("messages go out when storage fails, and a list that can't be read isn't overwritten", async () => {
  const storage = createMemoryStorage();
  await storage.set("outbox", "s", [left("old")]);
  let broken = true;
  const unlocked = async () => {
    if (broken) throw new Error("The database is locked.");
    return storage;
  };
  const { outbox, clock, at } = setUp({
    storage: {
      ...storage,
      get: async <T>(namespace: string, key: string) => (await unlocked()).get<T>(namespace, key),
      update: async (...change) => (await unlocked()).update(...change),
    },
  });
  await expect(outbox.restore()).rejects.toThrow("locked");
  const result = outbox.send("s", "a", "hello");
  await clock.settle();
  expect(await storedIds(storage)).toEqual(["old"]);
  broken = false;
  at(0).refuse(refused(400));
  expect(await result).toMatchObject({ ok: false });
  await clock.settle();
  expect(await storedIds(storage)).toEqual(["old", "a"]);
});
