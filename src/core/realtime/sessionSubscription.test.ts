import { createScriptedClient, logEvent, pagesOf } from "@testing/scriptedClient";
import type { ScriptedSocket } from "@testing/scriptedSockets";
import { describe, expect, it } from "vitest";
import type { Session, SessionEvent } from "@/core/contract/session";
import { ApiError, errorText } from "../api/errors";
import type { RealtimeClientOptions } from "./realtimeOptions";

const events = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, at) => logEvent(from + at));

const live = (socket: ScriptedSocket, ...seqs: number[]) => {
  for (const seq of seqs) {
    socket.say({ type: "event", data: { stream: "persistent", ...logEvent(seq) } });
  }
};

/** Follows one session and notes what arrives: a number from the socket, "b" and a number from a backfill. */
function follow(options: Partial<RealtimeClientOptions>) {
  const scripted = createScriptedClient(options);
  const heard: (number | string)[] = [];
  const done: number[] = [];
  const errors: string[] = [];
  const end = scripted.client.subscribeSession("s1", 0, {
    onPersistent: ({ seq }, { backfill }) => heard.push(backfill ? `b${seq}` : seq),
    onBackfillDone: ({ delivered }) => done.push(delivered),
    onError: (error) => errors.push(errorText(error, "en")),
  });
  return { ...scripted, heard, done, errors, end };
}

it("reads the history in pages, then listens from its end", async () => {
  const asked: number[] = [];
  const pages = pagesOf(events(1, 1200));
  const { clock, sockets, heard, done } = follow({
    fetchSince: (id, since) => {
      asked.push(since);
      return pages(id, since);
    },
  });
  await clock.settle();
  const socket = sockets.last();
  socket.accept();
  expect(asked).toEqual([0, 500, 1000]);
  expect(heard).toHaveLength(1200);
  expect(done).toEqual([1200]);
  expect(socket.sent.slice(1)).toEqual([
    {
      type: "subscribe",
      id: "c2",
      data: { subscriptions: [{ session_id: "s1", since_seq: 1200 }] },
    },
    { type: "ack", data: { session_id: "s1", max_seq: 1200 } },
  ]);
});

it.each([null, { seq: null }, { seq: [2] }, { seq: { toString: 1 } }])(
  "goes on behind %j in the history, which has no place in the log",
  async (odd) => {
    const messages = [logEvent(1), odd as unknown as SessionEvent, logEvent(3)];
    const { clock, connect, heard, errors } = follow({ fetchSince: async () => ({ messages }) });
    await connect();
    await clock.advance(20_000);
    expect([heard, errors]).toEqual([["b1", "b3"], ["Couldn’t fetch seq 2–2; skipped"]]);
  },
);

describe("what the socket leaves out", () => {
  it("is fetched, and nothing is handed over twice or out of order", async () => {
    const log = events(1, 4);
    const { clock, connect, heard } = follow({ fetchSince: pagesOf(log) });
    const socket = await connect();
    log.push(...events(5, 7));
    live(socket, 5, 7, 5);
    await clock.settle();
    live(socket, 6, 7, 8);
    expect(heard).toEqual(["b1", "b2", "b3", "b4", 5, "b6", "b7", 8]);
    expect(socket.framesOf("ack").map(({ data }) => data?.max_seq)).toEqual([4, 5, 7, 8]);
    expect(clock.pending()).toBe(2);
  });

  it("is skipped with a notice when the service doesn't have it either", async () => {
    const { clock, connect, heard, errors } = follow({ fetchSince: pagesOf(events(1, 2)) });
    const socket = await connect();
    live(socket, 5);
    await clock.advance(14_999);
    expect(heard).toEqual(["b1", "b2"]);
    await clock.advance(1);
    expect(heard).toEqual(["b1", "b2", "b5"]);
    expect(errors).toEqual(["Couldn’t fetch seq 3–4; skipped"]);
  });

  it("is read to its end past a skipped hole, though nothing waits for it", async () => {
    const pages = pagesOf([...events(1, 2), ...events(4, 9)], 3);
    let asked = 0;
    const { clock, heard } = follow({
      fetchSince: (id, since) => {
        asked += 1;
        return pages(id, since);
      },
    });
    await clock.advance(15_000);
    expect(heard).toEqual(["b1", "b2", "b4", "b5", "b6", "b7", "b8", "b9"]);
    // Two for the beginning, one for each fruitless try, and one for the rest.
    expect(asked).toBe(8);
  });

  it("is fetched when the service says that this client's place in the log is outdated", async () => {
    const log = events(1, 2);
    const { clock, connect, heard } = follow({ fetchSince: pagesOf(log) });
    const socket = await connect();
    log.push(...events(3, 3));
    socket.say({ type: "error", data: { code: "STALE_EPOCH", session_id: "s1" } });
    await clock.settle();
    expect(heard).toEqual(["b1", "b2", "b3"]);
  });
});

describe("a history that can't be read", () => {
  it("is asked for ever more slowly, reported once, and followed live meanwhile", async () => {
    let failures = 0;
    const { clock, connect, heard, errors } = follow({
      fetchSince: async () => {
        failures += 1;
        throw new ApiError("INTERNAL", "down", 500);
      },
    });
    const socket = await connect();
    expect(socket.framesOf("subscribe")).toHaveLength(1);
    live(socket, 1);
    await clock.advance(0);
    expect(heard).toEqual([1]);
    expect(failures).toBe(1);
    live(socket, 3);
    await clock.advance(16_000);
    expect(failures).toBe(5);
    expect(errors).toHaveLength(1);
  });

  it("isn't asked for again when the service refuses it", async () => {
    let asked = 0;
    const { clock, connect, errors } = follow({
      fetchSince: async () => {
        asked += 1;
        throw new ApiError("NOT_FOUND", "gone", 404);
      },
    });
    const socket = await connect();
    await clock.advance(20_000);
    expect(asked).toBe(1);
    expect(errors).toHaveLength(1);
    expect(socket.framesOf("subscribe")).toHaveLength(1);
  });

  it("waits, for every session, as long as a rate limit says", async () => {
    const times: number[] = [];
    const scripted = follow({
      fetchSince: async () => {
        times.push(scripted.clock.scheduler.now());
        const wait = [7, 1][times.length - 1];
        if (wait) throw new ApiError("RATE_LIMITED", "slowly", 429, undefined, wait);
        return { messages: [] };
      },
    });
    scripted.client.subscribeSession("s2", 0, { onPersistent() {} });
    await scripted.clock.settle();
    scripted.client.subscribeSession("s3", 0, { onPersistent() {} });
    await scripted.clock.advance(20_000);
    expect(times).toEqual([0, 0, 7500, 7500, 7500]);
    expect(scripted.errors).toEqual([]);
  });

  it("is left alone while the client is closed, and read when it opens again", async () => {
    const asked: string[] = [];
    const { client, clock, sockets } = follow({
      fetchSince: async (id) => {
        asked.push(id);
        if (asked.length === 1) throw new ApiError("RATE_LIMITED", "slowly", 429);
        return { messages: [] };
      },
    });
    await clock.settle();
    client.subscribeSession("s2", 0, { onPersistent() {} });
    client.close();
    await clock.advance(60_000);
    expect(asked).toEqual(["s1"]);
    client.open();
    await clock.settle();
    expect(asked).toEqual(["s1", "s1", "s2"]);
    sockets.last().accept();
    expect(sockets.last().framesOf("subscribe")).toHaveLength(1);
  });
});

describe("after a while away", () => {
  /** A line that can die: requests on it then hang until they are given up. */
  function leave(log: SessionEvent[]) {
    const line = { dead: false, asked: 0 };
    const pages = pagesOf(log);
    const following = follow({
      checkHost: async () => true,
      fetchSince: (id, since, backfill) => {
        line.asked += 1;
        if (!line.dead) return pages(id, since);
        return new Promise((_, reject) =>
          backfill.addEventListener("abort", () => reject("given up")),
        );
      },
    });
    return { ...following, line };
  }

  it("what was missed comes at once, before the connection is known to be dead", async () => {
    const log = events(1, 3);
    const { client, clock, connect, heard } = leave(log);
    await connect();
    log.push(...events(4, 5));
    client.checkAlive("foreground");
    await clock.settle();
    expect(heard).toHaveLength(3);
    client.checkAlive("foreground-long");
    await clock.settle();
    expect(heard.slice(3)).toEqual(["b4", "b5"]);
  });

  it.each([true, false])(
    "a new connection asks anew if that hangs; history read: %s",
    async (read) => {
      const log = events(1, 3);
      const { client, clock, sockets, connect, heard, errors, line } = leave(log);
      line.dead = !read;
      await connect();
      line.dead = true;
      log.push(...events(4, 5));
      client.checkAlive("foreground-long");
      let synced = false;
      void client.resync("s1").then(() => (synced = true));
      await clock.advance(625);
      expect(synced).toBe(false);
      line.dead = false;
      sockets.last().accept();
      await clock.settle();
      expect([heard, errors, synced]).toEqual([["b1", "b2", "b3", "b4", "b5"], [], true]);
      expect(sockets.last().framesOf("subscribe")).toHaveLength(1);
      // One that is under way at the return is not made twice.
      const asked = read ? 3 : 2;
      expect(line.asked).toBe(asked);
      await clock.advance(20_000);
      expect(line.asked).toBe(asked);
    },
  );

  it("what is missing of it is asked for again if only a part came", async () => {
    const log = events(1, 3);
    let fails = 1;
    const { client, clock, connect, heard } = follow({
      fetchSince: async (id, since) => {
        if (since === 5 && fails-- > 0) throw new Error("The line broke.");
        return pagesOf(log, 2)(id, since);
      },
    });
    await connect();
    log.push(...events(4, 9));
    client.checkAlive("foreground-long");
    await clock.advance(1500);
    expect(heard).toHaveLength(9);
  });

  it("a closed client asks for nothing", async () => {
    const { client, clock, connect, line } = leave([]);
    await connect();
    client.close();
    client.checkAlive("foreground-long");
    await clock.settle();
    expect(line.asked).toBe(1);
  });
});

describe("a new connection", () => {
  it("catches up over HTTP before it subscribes", async () => {
    const log = events(1, 3);
    const { clock, sockets, connect, heard } = follow({ fetchSince: pagesOf(log) });
    (await connect()).drop();
    log.push(...events(4, 6));
    await clock.advance(125);
    sockets.last().accept();
    expect(sockets.last().framesOf("subscribe")).toEqual([]);
    await clock.settle();
    expect(heard.slice(3)).toEqual(["b4", "b5", "b6"]);
    expect(sockets.last().framesOf("subscribe")[0]?.data).toEqual({
      subscriptions: [{ session_id: "s1", since_seq: 6 }],
    });
  });

  it("is told of the projects and of what has arrived, like the one before", async () => {
    const { client, clock, sockets, connect } = follow({ fetchSince: pagesOf(events(1, 3)) });
    client.subscribeProjects(["p1"]);
    (await connect()).drop();
    await clock.advance(125);
    sockets.last().accept();
    await clock.settle();
    for (const socket of sockets.all) {
      const [first] = socket.framesOf("subscribe");
      expect(first?.data).toEqual({ subscriptions: [{ project_id: "p1" }] });
      expect(socket.framesOf("ack").map(({ data }) => data?.max_seq)).toEqual([3]);
    }
  });

  it("subscribes once, however often the connection broke during one backfill", async () => {
    const answers: (() => void)[] = [];
    const { clock, sockets, connect } = follow({
      fetchSince: () => new Promise((resolve) => answers.push(() => resolve({ messages: [] }))),
    });
    await connect();
    answers.shift()?.();
    await clock.settle();
    for (let loss = 0; loss < 2; loss += 1) {
      sockets.last().drop();
      await clock.advance(2000);
      sockets.last().accept();
      await clock.settle();
    }
    for (const answer of answers) answer();
    await clock.settle();
    expect(sockets.last().framesOf("subscribe")).toHaveLength(1);
  });
});

it("says nothing more after its end, even to the handler that ended it", async () => {
  const log: SessionEvent[] = events(1, 3);
  const { client, clock, connect } = createScriptedClient({ fetchSince: pagesOf(log) });
  const heard: number[] = [];
  const end = client.subscribeSession("s1", 0, {
    onPersistent: ({ seq }) => {
      heard.push(seq);
      if (seq === 2) end();
    },
  });
  // Without a socket, what came of a call is fetched as soon as the fetch before it has ended.
  client.changed();
  const socket = await connect();
  await clock.advance(0);
  live(socket, 3, 4);
  expect(heard).toEqual([1, 2]);
});

it("follows a session for the last who asked, whatever becomes of the one before", async () => {
  const { client, connect, heard, end } = follow({ fetchSince: pagesOf(events(1, 2)) });
  const later: number[] = [];
  const endLater = client.subscribeSession("s1", 0, { onPersistent: ({ seq }) => later.push(seq) });
  const socket = await connect();
  end();
  live(socket, 3);
  expect(heard).toEqual([]);
  expect(later).toEqual([1, 2, 3]);
  expect(socket.framesOf("unsubscribe")).toEqual([]);
  endLater();
  expect(socket.framesOf("unsubscribe")).toEqual([
    { type: "unsubscribe", data: { session_ids: ["s1"] } },
  ]);
});

it("subscribes only the projects that are new, and drops only those that left", async () => {
  const { client, connect } = createScriptedClient();
  const socket = await connect();
  client.subscribeProjects(["a", "a", "b"]);
  client.subscribeProjects(["b"]);
  expect(socket.sent.slice(1)).toEqual([
    {
      type: "subscribe",
      id: "c2",
      data: { subscriptions: [{ project_id: "a" }, { project_id: "b" }] },
    },
    { type: "unsubscribe", data: { project_ids: ["a"] } },
  ]);
});

it("reads the end of a long history first where the service can, and the rest on request", async () => {
  const log = events(1, 10);
  const heard: number[] = [];
  const windows: unknown[] = [];
  const { client, clock } = createScriptedClient({
    fetchSince: pagesOf(log),
    fetchWindow: async (_, query) => {
      const before = "tail" in query ? 11 : query.before_seq;
      const from = Math.max(1, before - 4);
      return { messages: events(from, before - 1), has_more_before: from > 1, max_seq: 10 };
    },
  });
  client.subscribeSession(
    "s1",
    0,
    {
      onPersistent: ({ seq }) => heard.push(seq),
      onWindow: (window) => windows.push(window),
      onOlder: (older) => heard.unshift(...older.map(({ seq }) => seq)),
    },
    { tail: true },
  );
  await clock.settle();
  expect(heard).toEqual([7, 8, 9, 10]);
  expect(windows).toEqual([{ minSeq: 7, hasMoreBefore: true, cutMidTurn: false }]);
  expect(await client.loadOlderUntil("s1", 2)).toBe(true);
  expect(heard).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10]);
  expect(await client.loadOlder("s1")).toEqual({ delivered: 0, hasMoreBefore: false });
});

it("tells every listener of a session's new state, and each session of its own errors", async () => {
  const states: string[] = [];
  const { client, connect, errors } = follow({});
  client.onAnySessionState(({ session_id, type }) => states.push(`${session_id} ${type}`));
  const socket = await connect();
  const state = { stream: "session_state", session_id: "s9", type: "idle" };
  socket.say({ type: "event", data: state });
  socket.say({ type: "error", data: { session_id: "s1", code: "FORBIDDEN" } });
  socket.say({ type: "error", data: { session_id: "s9", code: "FORBIDDEN" } });
  expect(states).toEqual(["s9 idle"]);
  expect(errors).toEqual(["You don’t have permission to do this"]);
});

it("drops a record that was asked for without a socket if one has opened since", async () => {
  const states: string[] = [];
  let answer = (_record: Session) => {};
  const { client, clock, sockets } = follow({
    fetchRecord: () => new Promise((resolve) => (answer = resolve)),
  });
  client.onAnySessionState(({ type }) => states.push(type));
  await clock.advance(25_000);
  answer({ session_id: "s1", state: "running" });
  await clock.settle();
  await clock.advance(15_000);
  const socket = sockets.last();
  socket.accept();
  socket.say({ type: "event", data: { stream: "session_state", session_id: "s1", type: "idle" } });
  answer({ session_id: "s1", state: "running" });
  await clock.settle();
  expect(states).toEqual(["running", "idle"]);
});
