import { createClock } from "@testing/clock";
import { expect, test, vi } from "vitest";
import type { AuthPort, HttpRequest, HttpResponse, Runtime } from "../ports";
import { type ApiClientOptions, createApiClient } from "./apiClient";
import { errorText, HttpAbortError, NetworkError } from "./errors";

const REJECTED = { code: "UNAUTHENTICATED", details: { reason: "expired" } };

type Exchange = HttpRequest & {
  reply(status: number, body?: unknown, headers?: Record<string, string>): void;
  fail(cause: unknown): void;
};

/** A client whose requests wait in `sent` until the test answers them. */
function setUp(options: Partial<ApiClientOptions> = {}) {
  const clock = createClock();
  const sent: Exchange[] = [];
  let ids = 0;
  const runtime: ApiClientOptions["runtime"] = {
    http: {
      send: (request) =>
        new Promise<HttpResponse>((resolve, reject) => {
          sent.push({
            ...request,
            reply: (status, body, headers = {}) => {
              const text = typeof body === "string" ? body : (JSON.stringify(body) ?? "");
              resolve({ status, headers, text: async () => text });
            },
            fail: reject,
          });
        }),
    } satisfies Runtime["http"],
    scheduler: clock.scheduler,
    randomId: () => `id${++ids}`,
  };
  let token = "t1";
  let user = "ann";
  let changed = (_signedIn: boolean) => {};
  const auth = {
    mode: "token",
    getToken: vi.fn(async () => ({ access_token: token, expires_at: 0, user_id: user })),
    refresh: vi.fn<AuthPort["refresh"]>(async () => {
      token = "t2";
      return true;
    }),
    onUnauthenticated: vi.fn(),
    onChange: (listener) => {
      changed = listener;
      return () => {};
    },
  } satisfies AuthPort;
  const changeUser = () => {
    [user, token] = ["bob", "b1"];
    changed(true);
  };
  const own = { runtime, auth, baseUrl: "https://api.test/", now: clock.wall };
  const api = createApiClient({ ...own, ...options });

  const next = async () => {
    await clock.settle();
    const exchange = sent.at(-1);
    if (!exchange) throw new Error("Nothing was sent.");
    return exchange;
  };
  const changeToken = () => {
    token = "t3";
  };
  const signOut = () => changed(false);
  return { api, auth, clock, sent, next, changeToken, changeUser, signOut };
}

const outcome = (call: Promise<unknown>) => call.catch((error: unknown) => error);

test("a request carries the token and the host's headers, but no foreign authorization", async () => {
  const { api, next } = setUp({
    headers: () => ({
      "X-Client-Version": "mobile/1",
      authorization: "Basic x",
      "IDEMPOTENCY-KEY": "x",
    }),
  });
  const call = api.call("session.SendMessage", { session_id: "s1", clientMsgId: "m1", text: "hi" });
  const exchange = await next();
  expect(exchange).toMatchObject({
    method: "POST",
    url: "https://api.test/v1/sessions/s1/messages",
  });
  expect(exchange.headers).toEqual({
    Accept: "application/json",
    "Content-Type": "application/json",
    "X-Client-Version": "mobile/1",
    Authorization: "Bearer t1",
    "Idempotency-Key": "id1",
  });
  exchange.reply(204);
  expect(await call).toEqual({});
});

test.each(["<html>", "[]", "7", '"text"'])(
  "the reply %s is no record, which is a failure also under a good status",
  async (body) => {
    const onError = vi.fn();
    const { api, next, sent } = setUp({ onError });
    const call = outcome(api.call("project.ListProjects"));
    (await next()).reply(200, body);
    const error = await call;
    expect(error).toMatchObject({ code: "INTERNAL", status: 200 });
    expect(errorText(error, "en")).toMatch(/couldn’t read/);
    expect(onError).toHaveBeenCalledExactlyOnceWith("project.ListProjects", error);
    expect(sent).toHaveLength(1);
  },
);

test("a reply’s date is told, whatever the case of its header", async () => {
  const onReply = vi.fn();
  const { api, next } = setUp({ onReply, now: () => 7 });
  const call = api.call("project.ListProjects");
  const date = "Mon, 02 Mar 2026 09:00:00 GMT";
  (await next()).reply(200, {}, { Date: date });
  await call;
  expect(onReply).toHaveBeenCalledExactlyOnceWith(date, 7);
});

test("a reply of null tells nothing, which is enough where nothing is needed", async () => {
  const { api, next } = setUp();
  const stop = api.call("session.StopTurn", { session_id: "s1" });
  (await next()).reply(200, "null");
  expect(await stop).toEqual({});
});

test.each(["", "null", "{}", '{"session_id":null}', '{"session_id":""}'])(
  "the reply '%s' is no session",
  async (body) => {
    const { api, next } = setUp();
    const call = outcome(api.call("session.CreateSession"));
    (await next()).reply(200, body);
    expect(errorText(await call, "en")).toMatch(/couldn’t read/);
  },
);

test("nulls are left out of a reply at any depth, except in the payload of an event", async () => {
  const { api, next } = setUp();
  const choices = api.call("catalog.ListModelChoices", { harness: "pi" });
  const group = { source: "user_api_key", label: "", degraded: false };
  (await next()).reply(200, { groups: [null, { ...group, models: null }], default_choice: null });
  expect(await choices).toStrictEqual({ groups: [group] });

  const page = api.call("messaging.FetchMessages", { session_id: "s1" });
  const event = { seq: 1, payload: { input: { path: null, rows: [null] } } };
  (await next()).reply(200, { messages: [{ ...event, run_id: null }] });
  expect(await page).toStrictEqual({ messages: [event] });
});

test("overlapping equal reads share one request and no data", async () => {
  const { api, next, sent } = setUp();
  const first = api.call("project.ListProjects").then((reply) => {
    for (const project of reply.projects ?? []) project.name = "changed";
    return reply;
  });
  const second = api.call("project.ListProjects");
  (await next()).reply(200, { projects: [{ name: "seeds", dir: null }] });
  expect(await first).toEqual({ projects: [{ name: "changed" }] });
  expect(await second).toEqual({ projects: [{ name: "seeds" }] });
  expect(sent).toHaveLength(1);

  // Nothing is kept once the read has ended.
  const third = api.call("project.ListProjects");
  (await next()).reply(200, { projects: [] });
  expect(await third).toEqual({ projects: [] });
});

test("a read never joins one from before a write or news, of another user or with a signal", async () => {
  let news = 0;
  const { api, clock, sent, next, changeUser } = setUp({ news: () => news });
  const read = () => void outcome(api.call("project.ListProjects"));
  const reads = async () => {
    await clock.settle();
    return sent.filter(({ method }) => method === "GET").length;
  };
  read();
  expect(await reads()).toBe(1);
  const write = api.call("session.SendMessage", { session_id: "s1", clientMsgId: "m1" });
  const post = await next();
  read();
  expect(await reads()).toBe(2);
  post.reply(200, {});
  await write;
  read();
  expect(await reads()).toBe(3);
  changeUser();
  read();
  read();
  expect(await reads()).toBe(4);
  void outcome(api.call("project.ListProjects", {}, { signal: new AbortController().signal }));
  expect(await reads()).toBe(5);
  news += 1;
  read();
  expect(await reads()).toBe(6);
});

test("a write is tried again only if it may be, after growing waits and under the same key", async () => {
  const { api, clock, sent, next } = setUp();
  const once = outcome(api.call("session.SendMessage", { session_id: "s1", clientMsgId: "m1" }));
  (await next()).reply(503);
  expect(await once).toMatchObject({ code: "UPSTREAM_UNAVAILABLE" });

  const thrice = api.call("schedule.ConfirmDraft", { task_id: "t1" });
  (await next()).reply(503);
  await clock.advance(499);
  expect(sent).toHaveLength(2);
  await clock.advance(1);
  (await next()).fail(new TypeError("offline"));
  await clock.advance(999);
  expect(sent).toHaveLength(3);
  await clock.advance(1);
  (await next()).reply(204);
  expect(await thrice).toEqual({});
  expect(sent.map(({ headers }) => headers["Idempotency-Key"])).toEqual([
    "id1",
    "id2",
    "id2",
    "id2",
  ]);
});

const EDIT = { session_id: "s1", seq: 3, clientMsgId: "m1", text: "Shorter" };
const FILES = { project_id: "p1", dest_dir: "seeds", archive_bytes: 1, chunk_count: 1 };
const HOURS = 8 * 3_600_000;

test("a write whose line broke while the phone slept goes no second time, but an upload does", async () => {
  const { api, clock, sent, next } = setUp();
  const edit = outcome(api.call("session.EditMessage", EDIT));
  await next();
  await clock.sleep(HOURS);
  (await next()).fail(new TypeError("cut"));
  await clock.advance(60_000);
  expect([await edit, sent.length]).toEqual([expect.any(NetworkError), 1]);

  // The phone falls asleep between two tries.
  const another = outcome(api.call("session.EditMessage", EDIT));
  (await next()).reply(503);
  await clock.sleep(HOURS);
  expect([await another, sent.length]).toEqual([expect.any(NetworkError), 2]);

  const upload = api.call("upload.Begin", FILES);
  await next();
  await clock.sleep(HOURS);
  (await next()).fail(new TypeError("cut"));
  await clock.advance(500);
  (await next()).reply(200, { upload_id: "u1" });
  expect(await upload).toEqual({ upload_id: "u1" });
});

test("a write that waited long for its token, or for what had to come first, isn’t sent at all", async () => {
  const { api, auth, clock, sent } = setUp();
  const askedAt = clock.wall();
  const token = await auth.getToken();
  auth.getToken.mockImplementationOnce(async () => {
    await clock.sleep(HOURS);
    return token;
  });
  expect(await outcome(api.call("session.StopTurn", { session_id: "s1" }))).toBeInstanceOf(
    NetworkError,
  );
  expect(await outcome(api.call("session.EditMessage", EDIT, { askedAt }))).toBeInstanceOf(
    NetworkError,
  );
  expect(sent).toEqual([]);
});

test("a call whose token can’t be had for want of a network fails at once", async () => {
  const { api, auth, sent } = setUp();
  const lost = new NetworkError();
  auth.getToken.mockRejectedValueOnce(lost);
  expect(await outcome(api.call("project.ListProjects"))).toBe(lost);
  expect(sent).toEqual([]);
});

test("a write has the time for a new token and for two waits that the service asks for", async () => {
  const { api, clock, sent, next } = setUp();
  const edit = api.call("session.EditMessage", EDIT);
  (await next()).reply(401, REJECTED);
  for (const _ of [1, 2]) {
    (await next()).reply(429, "", { "Retry-After": "10" });
    await clock.advance(10_000);
  }
  (await next()).reply(204);
  expect(await edit).toEqual({});
  expect(sent).toHaveLength(4);
});

test("who asks again for what got no answer gets it once, unless it has come to mean another", async () => {
  let now = 0;
  const { api, next, changeToken, changeUser } = setUp({ retry: { attempts: 1 }, now: () => now });
  /** The key under which a call goes out. */
  const send = async (call: Promise<unknown>, answer?: "answered") => {
    const ended = outcome(call);
    const exchange = await next();
    if (answer) exchange.reply(200, { project_id: "p1", session_id: "s1", share_id: "h1" });
    else exchange.fail(new Error("cut"));
    await ended;
    return exchange.headers["Idempotency-Key"];
  };
  const create = (answer?: "answered") =>
    send(api.call("project.CreateProject", { workspace_id: "w1", name: "Seeds" }), answer);

  const first = await create();
  await send(api.call("session.Pin", { session_id: "s1" }), "answered");
  changeToken();
  now += 299_999;
  expect(await create()).toBe(first);
  now += 300_000;
  const second = await create();
  expect(second).not.toBe(first);
  await send(api.call("project.DeleteProject", { project_id: "p2" }), "answered");
  const third = await create();
  expect(third).not.toBe(second);
  changeUser();
  expect(await create("answered")).not.toBe(third);

  const port = { project_id: "p1", port: 3000 };
  const share = { ...port, kind: "site", scope: "public", expires_in_days: 7 } as const;
  const shared = await send(api.call("preview.CreateShare", share));
  await send(api.call("preview.OpenSite", port));
  expect(await send(api.call("preview.CreateShare", share))).toBe(shared);
  await send(api.call("preview.RevokeShare", { share_id: "h1" }), "answered");
  expect(await send(api.call("preview.CreateShare", share))).not.toBe(shared);
  const desktop = { workspace_id: "w1", mode: "control" } as const;
  const open = () => send(api.call("preview.OpenDesktop", desktop, { retry: true }));
  expect(await open()).not.toBe(await open());

  const fork = () => send(api.call("session.Fork", { session_id: "s1", up_to_seq: 3 }));
  const message = { session_id: "s2", clientMsgId: "m1" };
  const forked = await fork();
  expect(await fork()).toBe(forked);
  await send(api.call("session.SendMessage", message, { idempotencyKey: "m1" }), "answered");
  expect(await fork()).not.toBe(forked);
});

test("a write that another one overtook leaves no key to take up", async () => {
  const { api, sent, next } = setUp({ retry: { attempts: 1 } });
  const pin = () => outcome(api.call("session.Pin", { session_id: "s1" }));
  const overtaken = pin();
  const first = await next();
  const unpin = outcome(api.call("session.Unpin", { session_id: "s1" }));
  (await next()).reply(204);
  await unpin;
  first.fail(new Error("cut"));
  await overtaken;
  void pin();
  await next();
  expect(sent.at(-1)?.headers["Idempotency-Key"]).not.toBe(first.headers["Idempotency-Key"]);
});

test("a read gives up after the last try with the failure's cause", async () => {
  const { api, clock, sent, next } = setUp();
  const call = outcome(api.call("project.ListProjects"));
  const cause = new TypeError("offline");
  for (const wait of [500, 1000, 0]) {
    (await next()).fail(cause);
    await clock.advance(wait);
  }
  const error = await call;
  expect(error).toBeInstanceOf(NetworkError);
  expect(error).toMatchObject({ cause });
  expect(sent).toHaveLength(3);
});

test.each([
  ["5", 5000],
  [" 10 ", 10_000],
  ["0", 500],
  ["Wed, 21 Oct 2026 07:28:00 GMT", 500],
  ["11", undefined],
])("Retry-After %j means a wait of %s ms", async (header, wait) => {
  const { api, clock, sent, next } = setUp();
  const call = outcome(api.call("project.ListProjects"));
  (await next()).reply(429, "", { "Retry-After": header });
  await clock.settle();
  if (wait === undefined) {
    expect(await call).toMatchObject({ code: "RATE_LIMITED", retryAfter: 11 });
    return;
  }
  await clock.advance(wait - 1);
  expect(sent).toHaveLength(1);
  await clock.advance(1);
  expect(sent).toHaveLength(2);
});

test("calls whose token is rejected together renew it once and are sent again", async () => {
  const { api, auth, clock, sent, next } = setUp();
  const calls = ["s1", "s2", "s3"].map((id) =>
    api.call("session.SendMessage", { session_id: id, clientMsgId: id }),
  );
  await next();
  for (const exchange of sent.slice(0, 2)) exchange.reply(401, REJECTED);
  await clock.settle();
  // Rejected only after the others renewed the token.
  sent[2]?.reply(401, REJECTED);
  await clock.settle();
  expect(auth.refresh).toHaveBeenCalledOnce();
  expect(auth.refresh).toHaveBeenCalledWith(expect.objectContaining({ access_token: "t1" }), {
    reason: "expired",
  });
  expect(sent.map(({ headers }) => headers.Authorization).slice(3)).toEqual(
    Array(3).fill("Bearer t2"),
  );
  expect(sent[3]?.headers["Idempotency-Key"]).toBe(sent[0]?.headers["Idempotency-Key"]);
  for (const exchange of sent.slice(3)) exchange.reply(200, {});
  await Promise.all(calls);
  expect(auth.onUnauthenticated).not.toHaveBeenCalled();
});

test("a lasting rejection fails every call and is reported once, until a call succeeds", async () => {
  const { api, auth, clock, sent, next } = setUp();
  auth.refresh.mockResolvedValue(false);
  const calls = ["s1", "s2", "s3"].map((id) =>
    outcome(api.call("session.GetSession", { session_id: id })),
  );
  await next();
  for (const exchange of sent.slice(0, 2)) exchange.reply(401, REJECTED);
  await clock.settle();
  sent[2]?.reply(401, REJECTED);
  for (const call of calls) expect(await call).toMatchObject({ code: "UNAUTHENTICATED" });
  expect(auth.refresh).toHaveBeenCalledOnce();
  expect(auth.onUnauthenticated).toHaveBeenCalledOnce();

  const good = api.call("project.ListProjects");
  (await next()).reply(200, {});
  await good;
  const bad = outcome(api.call("project.ListProjects"));
  (await next()).reply(401, REJECTED);
  await bad;
  expect(auth.onUnauthenticated).toHaveBeenCalledTimes(2);
});

test("while nobody can be asked for a new token, calls fail for that, and the next one asks again", async () => {
  const { api, auth, next } = setUp();
  const down = new Error("gateway down");
  auth.refresh.mockRejectedValueOnce(down);
  const call = outcome(api.call("project.ListProjects"));
  (await next()).reply(401, REJECTED);
  expect(await call).toBe(down);
  const good = api.call("project.ListProjects");
  (await next()).reply(401, REJECTED);
  (await next()).reply(200, {});
  await good;
  expect(auth.onUnauthenticated).not.toHaveBeenCalled();
});

test("a call rejected again after renewing ends there; a bare 401 renews nothing", async () => {
  const { api, auth, sent, next } = setUp();
  const call = outcome(api.call("project.ListProjects"));
  (await next()).reply(401, REJECTED);
  (await next()).reply(401, { ...REJECTED, message: "again" });
  expect(await call).toMatchObject({ message: "again" });
  expect(sent).toHaveLength(2);
  expect(auth.refresh).toHaveBeenCalledOnce();

  const bare = outcome(api.call("project.ListProjects"));
  (await next()).reply(401, "");
  expect(await bare).toMatchObject({ code: "UNAUTHENTICATED", body: undefined });
  expect(auth.refresh).toHaveBeenCalledOnce();
});

test("an abort ends a call at once, wherever it waits", async () => {
  const { api, auth, clock, sent, next } = setUp();
  const waits = {
    "between tries": async () => (await next()).reply(503),
    "for a token": async () => (await next()).reply(401, REJECTED),
  };
  auth.refresh.mockReturnValue(new Promise(() => {}));
  for (const wait of Object.values(waits)) {
    const controller = new AbortController();
    const options = { signal: controller.signal };
    const call = outcome(api.call("project.ListProjects", {}, options));
    await wait();
    await clock.settle();
    controller.abort();
    expect(await call).toBeInstanceOf(HttpAbortError);
  }
  expect(clock.pending()).toBe(0);
  expect(sent).toHaveLength(2);

  const gone = api.call("project.ListProjects", {}, { signal: AbortSignal.abort() });
  expect(await outcome(gone)).toBeInstanceOf(HttpAbortError);
  expect(sent).toHaveLength(2);
});

test("what one user asked for is not sent again as another", async () => {
  const { api, sent, next, changeUser } = setUp();
  const call = outcome(api.call("project.CreateProject", { workspace_id: "w1", name: "Ann’s" }));
  const exchange = await next();
  changeUser();
  exchange.reply(401, REJECTED);
  expect(await call).toBeInstanceOf(HttpAbortError);
  expect(sent).toHaveLength(1);
});

test("what was asked before a sign-out is not sent again, also when the same user returns", async () => {
  const { api, clock, sent, next, signOut } = setUp();
  const call = outcome(api.call("project.CreateProject", { workspace_id: "w1", name: "Ann’s" }));
  (await next()).reply(503);
  signOut();
  await clock.advance(500);
  expect(await call).toBeInstanceOf(HttpAbortError);
  expect(sent).toHaveLength(1);
});

test("the observer hears of a shared failure once, and its own fault changes nothing", async () => {
  const onError = vi.fn(() => {
    throw new Error("observer");
  });
  const { api, next } = setUp({ onError });
  const calls = [1, 2].map(() => outcome(api.call("project.ListProjects")));
  (await next()).reply(404, { code: "NOT_FOUND" });
  for (const call of calls) expect(await call).toMatchObject({ code: "NOT_FOUND" });
  expect(onError).toHaveBeenCalledOnce();
});
