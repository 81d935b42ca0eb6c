import { createScriptedClient } from "@testing/scriptedClient";
import { createDevice, startApp } from "@testing/testApp";
import { describe, expect, it, test } from "vitest";
import type { RealtimeFrame, ToolOutputChunk } from "../contract/frames";
import { utf8Bytes } from "../utf8Bytes";

test("a text’s length in UTF-8", () => {
  const lengths = ["abc", "é", "€", "🪑", "\ud83e", "a🪑\udc00é"].map(utf8Bytes);
  expect(lengths).toEqual([3, 2, 3, 4, 3, 10]);
});

const ref = { session_id: "s1", tool_call_id: "t1" };

async function watching() {
  const scripted = createScriptedClient();
  const socket = await scripted.connect();
  const seen: string[] = [];
  const refusals: string[] = [];
  const watcher = {
    onChunk: ({ data }: ToolOutputChunk) => void seen.push(data),
    onUnsupported: (reason: string) => void refusals.push(reason),
  };
  const watch = () => scripted.client.watchToolOutput(ref, watcher);
  const leave = watch();
  const write = (offset: number, data: string, more: Partial<ToolOutputChunk> = {}) => {
    const payload = { tool_call_id: "t1", offset, data, ...more };
    const event = { stream: "tool_output", session_id: "s1", type: "tool_output", payload };
    socket.say({ type: "event", data: event });
  };
  const frames = (type: string): RealtimeFrame[] =>
    socket.sent.filter((frame) => frame.type === type);
  return { ...scripted, socket, seen, refusals, watch, leave, write, frames };
}

describe("pieces", () => {
  it("come in order and once, beginning at the start or with a snapshot", async () => {
    const { seen, write } = await watching();
    write(10, "too early");
    write(0, "hello");
    write(0, "hello");
    write(5, " world");
    write(3, "late");
    write(0, "all of it", { snapshot: true });
    write(5, "within the snapshot");
    write(9, "!");
    expect(seen).toEqual(["hello", " world", "all of it", "!"]);
  });

  it("are acknowledged after a second, or at once when there are many bytes or it has ended", async () => {
    const { clock, write, frames } = await watching();
    const acks = () => frames("tool_output_ack").map(({ data }) => data?.offset);
    write(0, "€");
    write(3, "€");
    expect(acks()).toEqual([]);
    await clock.advance(1000);
    expect(acks()).toEqual([6]);
    write(6, "x".repeat(32_768));
    expect(acks()).toEqual([6, 32_774]);
    write(32_774, "end", { ended: true });
    expect(acks()).toEqual([6, 32_774, 32_777]);
    expect(clock.pending()).toBe(2); // The heartbeat and the wait for a stable connection.
  });
});

describe("a subscription", () => {
  it("is renewed while somebody watches, and ended when the last one leaves", async () => {
    const { clock, socket, watch, leave, frames } = await watching();
    const leaveSecond = watch();
    await clock.advance(29_999);
    socket.say({ type: "pong", data: {} });
    expect(frames("tool_output_subscribe")).toHaveLength(1);
    await clock.advance(1);
    expect(frames("tool_output_subscribe")).toHaveLength(2);
    leave();
    leave();
    expect(frames("tool_output_unsubscribe")).toHaveLength(0);
    leaveSecond();
    expect(frames("tool_output_unsubscribe")).toHaveLength(1);
  });

  it("that the service refuses is told to all watchers, also later ones, and to nobody else", async () => {
    const sessionErrors: unknown[] = [];
    const { client, clock, socket, refusals, watch, frames } = await watching();
    client.subscribeSession("s1", 0, {
      onPersistent() {},
      onError: (error) => void sessionErrors.push(error),
    });
    const refuse = (id: string | undefined, code: string) =>
      socket.say({ type: "error", id, data: { code, session_id: "s1" } });
    const first = frames("tool_output_subscribe")[0]?.id;
    await clock.advance(30_000);
    refuse(first, "NOT_IMPLEMENTED");
    expect(refusals).toEqual([]);
    refuse(frames("tool_output_subscribe")[1]?.id, "INVALID_ARGUMENT");
    watch();
    expect(refusals).toEqual(["INVALID_ARGUMENT", "INVALID_ARGUMENT"]);
    expect(sessionErrors).toEqual([]);
  });
});

test("two watchers of one command, one of them late, each get its output whole, also across a cut", async () => {
  const device = createDevice({ pace: 1 });
  const { services, service, clock, network, signIn } = await startApp(device);
  await signIn("usr_mara");
  const session = service.sessions.add("usr_mara", { session_id: "s1", state: "idle" });
  service.agent.send(session, { text: "check the links" });
  const call = () => session.log.after(0).find(({ type }) => type === "tool")?.payload;
  while (!call()) await clock.advance(50);
  const toolCall = { session_id: "s1", tool_call_id: String(call()?.tool_call_id) };

  const collect = () => {
    const taken = { bytes: Buffer.alloc(0), ended: false };
    services.realtime.watchToolOutput(toolCall, {
      onChunk({ offset, data, ended }) {
        taken.bytes = Buffer.concat([taken.bytes.subarray(0, offset), Buffer.from(data)]);
        if (ended) taken.ended = true;
      },
    });
    return taken;
  };
  const early = collect();
  await clock.advance(1500);
  expect(early.bytes.length).toBeGreaterThan(0);
  const late = collect();
  service.toolOutputs.trouble("repeat");
  await clock.advance(1000);
  network.online = false;
  await clock.advance(500);
  network.online = true;
  await clock.advance(20_000);

  const whole = early.bytes.toString();
  expect(whole).toMatch(/长椅-0\/.*🪑 840 pages, no dead links\n$/s);
  expect(early.bytes.length).toBeGreaterThan(32_768);
  expect(late.bytes.equals(early.bytes)).toBe(true);
  expect([early.ended, late.ended]).toEqual([true, true]);
  expect([...service.toolOutputs.acks.values()]).toEqual([early.bytes.length]);
});
