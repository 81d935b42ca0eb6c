import { LOCAL_BASE_URL, LOCAL_SOCKET_URL, startLocalService } from "@testing/localService";
import { describe, expect, test } from "vitest";
import type { RealtimeEvent, RealtimeFrame } from "@/core/contract/frames";
import type { SessionEvent } from "@/core/contract/session";

async function connect(token?: string) {
  const local = startLocalService({ pace: 0.01 });
  const { clock, service, runtime, auth } = local;
  const session = service.sessions.add("usr_mara", { session_id: "s1", state: "idle" });
  const frames: RealtimeFrame[] = [];
  const closes: number[] = [];
  const socket = runtime.socket(LOCAL_SOCKET_URL, {
    onOpen: () => {},
    onMessage: (text) => frames.push(JSON.parse(text)),
    onClose: ({ code }) => closes.push(code),
  });
  await clock.settle();
  const say = async (type: string, data: object) => {
    socket.send(JSON.stringify({ type, id: "c1", data }));
    await clock.settle();
  };
  const held = (await auth.getToken())?.access_token;
  await say("connect", { token: token ?? held, device_id: "d", client_version: "test" });
  const events = (stream: string) =>
    frames
      .filter(({ type, data }) => type === "event" && data?.stream === stream)
      .map(({ data }) => data as unknown as RealtimeEvent);
  const seqs = () => events("persistent").map(({ seq }) => seq);
  const follow = (since_seq: number) =>
    say("subscribe", { subscriptions: [{ session_id: "s1", since_seq }] });
  return { ...local, session, frames, closes, say, follow, events, seqs, token: held };
}

const upTo = (last: number, first = 1) =>
  Array.from({ length: last - first + 1 }, (_, index) => first + index);

describe("following a session", () => {
  test("replays what is missing and goes on live without a gap, in the middle of a turn too", async () => {
    const { clock, service, session, follow, events, seqs } = await connect();
    service.agent.send(session, { text: "write a letter" });
    let whole = "";
    while (!whole.includes("neighbours")) {
      await clock.advance(2);
      whole = String([...session.partials.values()][0]?.payload.text ?? "");
    }
    await follow(1);
    expect(events("ephemeral")[0]?.payload).toMatchObject({ text: whole });
    expect(events("ephemeral")[0]?.payload).not.toHaveProperty("delta");

    await clock.advance(10_000);
    expect(seqs()).toEqual(upTo(session.log.lastSeq, 2));
    const pieces = events("ephemeral").map(({ payload }) => (payload as { text: string }).text);
    expect(pieces.join("")).toBe(
      session.log.after(0).findLast((e) => e.type === "message")?.payload.text,
    );
  });

  test("a socket may leave out, repeat and delay events; none is lost to the log", async () => {
    const { service, session, clock, follow, seqs } = await connect();
    await follow(0);
    service.trouble.event({ action: "omit", seq: 2 });
    service.trouble.event({ action: "repeat", seq: 3 });
    service.trouble.event({ action: "late", seq: 4 });
    for (const _ of upTo(5)) service.sessions.append(session, "thinking", { text: "…" });
    await clock.settle();
    expect(seqs()).toEqual([1, 3, 3, 5, 4]);
    expect(session.log.after(0).map(({ seq }) => seq)).toEqual(upTo(5));
  });

  test("is refused without a good token", async () => {
    const { frames, closes } = await connect("made up");
    expect(frames).toEqual([{ type: "error", id: "c1", data: { code: "UNAUTHENTICATED" } }]);
    expect(closes).toEqual([1008]);
  });
});

test("replaced events are left out of the history unless asked for", async () => {
  const { clock, service, session, runtime, token } = await connect();
  const { agent } = service;
  agent.send(session, { text: "write a letter" });
  await clock.advance(10_000);
  const replaced = session.log.lastSeq;
  agent.edit(session, 1, { text: "write a poem" });
  await clock.advance(10_000);

  const fetchAll = async (query: string) => {
    const seen: SessionEvent[] = [];
    for (let more = true; more; ) {
      const since = seen.at(-1)?.seq ?? 0;
      const reply = await runtime.http.send({
        method: "GET",
        url: `${LOCAL_BASE_URL}/v1/sessions/s1/messages?since_seq=${since}&limit=2${query}`,
        headers: { Authorization: `Bearer ${token}` },
      });
      const page = JSON.parse(await reply.text());
      seen.push(...page.messages);
      more = page.has_more;
    }
    return seen;
  };
  const everything = await fetchAll("&include_superseded=true");
  expect(everything.map(({ seq }) => seq)).toEqual(upTo(session.log.lastSeq));
  expect(everything[0]?.superseded_by_seq).toBe(replaced + 2);
  expect(everything[replaced + 1]?.edited_from_seq).toBe(1);
  expect((await fetchAll("")).map(({ seq }) => seq)).toEqual(
    upTo(session.log.lastSeq, replaced + 1),
  );
});

test("a client that doesn’t answer the service’s pings is let go, a silent socket is not", async () => {
  const deaf = await connect();
  await deaf.clock.advance(100_000);
  expect(deaf.closes).toEqual([1011]);
  const silenced = await connect();
  silenced.service.hub.silence();
  await silenced.clock.advance(100_000);
  expect(silenced.closes).toEqual([]);
});
