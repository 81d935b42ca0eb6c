import { createScriptedClient } from "@testing/scriptedClient";
import { describe, expect, it } from "vitest";

describe("handshake", () => {
  it("introduces itself in the first frame, and leaves the token out when there is none", async () => {
    const { sockets, connect } = createScriptedClient();
    await connect();
    expect(sockets.last().sent[0]).toEqual({
      type: "connect",
      id: "c1",
      data: { token: "token", device_id: "device", client_version: "mobile/1.0.0" },
    });
    const signedOut = createScriptedClient({ token: async () => undefined });
    await signedOut.connect();
    expect(signedOut.sockets.last().sent[0]?.data).not.toHaveProperty("token");
  });

  it("gives up on a service that accepts the socket and says nothing", async () => {
    const { client, clock, sockets } = createScriptedClient();
    client.open();
    await clock.settle();
    sockets.last().open();
    await clock.advance(10_000);
    expect(sockets.last().closedWith).toEqual({ code: 4001, reason: "handshake timeout" });
    expect(client.connectionInfo).toMatchObject({ status: "reconnecting", lastDrop: "handshake" });
    await clock.advance(1000);
    expect(sockets.all).toHaveLength(2);
  });

  it("tries again when no token comes, without a socket", async () => {
    const { client, clock, sockets } = createScriptedClient({ token: () => new Promise(() => {}) });
    client.open();
    await clock.advance(10_000);
    expect(client.connectionInfo).toMatchObject({ attempt: 1, lastDrop: "token" });
    expect(sockets.all).toHaveLength(0);
  });
});

describe("change of user", () => {
  it("never connects with a token that was asked for before the change", async () => {
    const answers: ((token: string) => void)[] = [];
    const { client, clock, sockets } = createScriptedClient({
      token: () => new Promise((resolve) => answers.push(resolve)),
    });
    client.open();
    client.close();
    client.open();
    answers[0]?.("old user");
    await clock.settle();
    expect(sockets.all).toHaveLength(0);
    answers[1]?.("new user");
    await clock.settle();
    sockets.last().open();
    expect(sockets.all).toHaveLength(1);
    expect(sockets.last().sent[0]?.data?.token).toBe("new user");
  });

  it("leaves nothing behind when closed", async () => {
    const { client, clock, connect } = createScriptedClient();
    const socket = await connect();
    client.subscribeSession("s1", 0, { onPersistent() {} });
    client.checkAlive("foreground");
    client.close();
    await clock.settle();
    expect(socket.closedWith).toEqual({ code: 1000, reason: "client closed" });
    expect(client.connectionStatus).toBe("closed");
    expect(clock.pending()).toBe(0);
    // What the old socket still has to say changes nothing.
    socket.drop();
    client.checkAlive("retry");
    client.setNetwork("offline");
    await clock.advance(60_000);
    expect(client.connectionStatus).toBe("closed");
  });
});

describe("how long events were missed", () => {
  it.each([
    ["a restart of the service", 0],
    ["a night’s sleep, after which older frames still arrive", 28_800_000],
  ])("%s", async (_, slept) => {
    let wall = 0;
    const { client, clock, sockets, connect } = createScriptedClient({ wallNow: () => wall });
    const silences: number[] = [];
    client.onSilence((silentMs) => silences.push(silentMs));
    const socket = await connect();
    wall += 20_000 + slept;
    if (slept > 0) socket.say({ type: "ping" });
    socket.drop();
    wall += 1000;
    await clock.advance(1000);
    sockets.last().open();
    sockets.last().say({ type: "connected" });
    expect(silences).toEqual([Number.POSITIVE_INFINITY, slept + 21_000]);
  });
});

describe("heartbeat", () => {
  it("drops a connection that stays silent for a whole interval after a ping", async () => {
    const { clock, connect } = createScriptedClient();
    const socket = await connect({ heartbeat_interval_ms: 10_000 });
    await clock.advance(10_000);
    expect(socket.framesOf("ping")).toHaveLength(1);
    // Anything counts as a sign of life, even a text that is no frame.
    socket.sayText("{");
    await clock.advance(10_000);
    expect(socket.closedWith).toBeUndefined();
    await clock.advance(10_000);
    expect(socket.closedWith).toEqual({ code: 4000, reason: "heartbeat timeout" });
  });

  it("answers the service's ping with its id", async () => {
    const { connect } = createScriptedClient();
    const socket = await connect();
    socket.say({ type: "ping", id: "p7" });
    socket.say({ type: "ping" });
    expect(socket.framesOf("pong")).toEqual([
      { type: "pong", id: "p7", data: { t: 0 } },
      { type: "pong", data: { t: 0 } },
    ]);
  });
});

describe("return", () => {
  it("comes back at once after losing a live connection, then ever more slowly", async () => {
    const { client, clock, sockets, connect } = createScriptedClient();
    const socket = await connect();
    await clock.advance(60_000);
    // Nothing has answered the pings, so the heartbeat has ended this connection.
    expect(socket.closedWith?.reason).toBe("heartbeat timeout");
    const waits: number[] = [];
    for (let attempt = 0; attempt < 5; attempt += 1) {
      await clock.settle();
      sockets.last().drop();
      waits.push((client.connectionInfo.retryAt ?? 0) - clock.wall());
      await clock.advance(waits.at(-1) ?? 0);
    }
    expect(waits).toEqual([2000, 5000, 10_000, 30_000, 30_000]);
  });

  it("forgives earlier failures once a connection has lasted", async () => {
    const { client, clock, sockets, connect } = createScriptedClient();
    (await connect()).drop();
    await clock.advance(125);
    sockets.last().accept({ heartbeat_interval_ms: 40_000 });
    await clock.advance(39_999);
    expect(client.connectionInfo.attempt).toBe(1);
    await clock.advance(1);
    expect(client.connectionInfo.attempt).toBe(0);
  });

  it("gives a restarting service the time it asks for, then knocks often but not for ever", async () => {
    const { client, clock, sockets, connect } = createScriptedClient();
    const restart = [1012, '{"retry_after_ms":4000}'] as const;
    const wait = () => (client.connectionInfo.retryAt ?? 0) - clock.wall();
    (await connect()).drop(...restart);
    client.open();
    await clock.advance(3999);
    expect(sockets.all).toHaveLength(1);
    await clock.advance(1);
    expect(client.connectionStatus).toBe("reconnecting");
    sockets.last().drop();
    expect([wait(), client.connectionInfo.attempt]).toEqual([2500, 0]);
    await clock.advance(2500);
    sockets.last().accept();
    sockets.last().drop(...restart);
    expect([wait(), client.connectionInfo.attempt]).toEqual([1000, 1]);
  });

  it("doubts its connection when the network goes, and puts off a planned return", async () => {
    const { client, clock, sockets, connect } = createScriptedClient();
    const socket = await connect();
    client.setNetwork("offline");
    await clock.advance(3000);
    expect(socket.closedWith?.reason).toBe("probe timeout");

    client.setNetwork("online");
    client.setNetwork("offline");
    await clock.advance(44_999);
    expect(sockets.all).toHaveLength(1);
    await clock.advance(1);
    expect(sockets.all).toHaveLength(2);
  });

  it("slows down while offline, and doesn't hold that against the service", async () => {
    const { client, clock, sockets, connect } = createScriptedClient();
    const socket = await connect();
    client.setNetwork("offline");
    socket.drop();
    expect(client.connectionInfo).toMatchObject({ paused: true, attempt: 1 });
    client.checkAlive("foreground");
    await clock.advance(44_999);
    expect(sockets.all).toHaveLength(1);
    client.setNetwork("online");
    expect(client.connectionInfo).toMatchObject({ paused: false, attempt: 0 });
    await clock.advance(750);
    expect(sockets.all).toHaveLength(2);
  });

  it("closes itself after five refused connections in a row, and opens on request", async () => {
    const { client, clock, sockets } = createScriptedClient();
    client.open();
    for (let refusal = 0; refusal < 5; refusal += 1) {
      expect(client.connectionStatus).not.toBe("closed");
      await clock.advance(30_000);
      sockets.last().accept();
      sockets.last().say({ type: "error", data: { code: "STALE_EPOCH" } });
    }
    expect(client.connectionStatus).toBe("closed");
    expect(sockets.last().closedWith?.code).toBe(1000);
    const before = sockets.all.length;
    await clock.advance(600_000);
    expect(sockets.all).toHaveLength(before);
    client.retryNow();
    await clock.settle();
    expect(sockets.all).toHaveLength(before + 1);
  });

  it("stays open through refusals with stable connections between them", async () => {
    const { client, clock, sockets, connect } = createScriptedClient();
    await connect();
    for (let refusal = 0; refusal < 6; refusal += 1) {
      await clock.advance(30_000);
      sockets.last().say({ type: "error", data: { code: "STALE_EPOCH", session_id: null } });
      await clock.advance(250);
      sockets.last().accept();
    }
    expect(client.connectionStatus).toBe("open");
    expect(sockets.all).toHaveLength(7);
  });

  it("stays closed when whoever hears of a refusal closes it", async () => {
    const scripted = createScriptedClient({ onConnectionError: () => scripted.client.close() });
    const socket = await scripted.connect();
    socket.say({ type: "error", data: { code: "STALE_EPOCH" } });
    await scripted.clock.advance(60_000);
    expect(scripted.client.connectionStatus).toBe("closed");
    expect(scripted.sockets.all).toHaveLength(1);
  });
});

describe("wake-up", () => {
  it.each([
    // A short look away: two long chances.
    ["foreground", true, 30_000, "probe timeout"],
    // A long one: as soon as the service answers over HTTP.
    ["foreground-long", true, 500, "silent socket"],
    ["foreground-long", false, 2000, "probe timeout"],
    ["network-changed", true, 2500, "silent socket"],
    ["network-changed", false, 3000, "probe timeout"],
    [undefined, true, 5000, "heartbeat timeout"],
  ] as const)("%s, service reachable: %s", async (reason, reachable, ms, closeReason) => {
    const { client, clock, connect } = createScriptedClient({ checkHost: async () => reachable });
    const socket = await connect({ heartbeat_interval_ms: 20_000 });
    client.checkAlive(reason);
    await clock.advance(ms - 1);
    expect(socket.closedWith).toBeUndefined();
    await clock.advance(1);
    expect(socket.closedWith).toEqual({ code: 4000, reason: closeReason });
  });

  it("keeps a connection that answers, but not for what was already on its way", async () => {
    const { client, clock, connect } = createScriptedClient({ checkHost: async () => true });
    const silent = await connect();
    client.checkAlive("foreground-long");
    await clock.advance(200);
    silent.say({ type: "pong" });
    await clock.advance(300);
    expect(silent.closedWith?.reason).toBe("silent socket");

    const answering = createScriptedClient({ checkHost: async () => true });
    const socket = await answering.connect();
    answering.client.checkAlive("foreground-long");
    await answering.clock.advance(400);
    socket.say({ type: "pong" });
    await answering.clock.advance(10_000);
    expect(socket.closedWith).toBeUndefined();
  });

  it("blames the socket as soon as the service answers again, and is back at once", async () => {
    let reachable = false;
    const { client, clock, sockets, connect } = createScriptedClient({
      checkHost: async () => reachable,
    });
    (await connect()).drop();
    await clock.advance(125);
    sockets.last().accept();
    client.checkAlive("foreground");
    client.checkAlive("foreground-long");
    await clock.advance(1000);
    reachable = true;
    await clock.advance(500);
    expect(sockets.last().closedWith?.reason).toBe("silent socket");
    await clock.advance(125);
    expect(sockets.all).toHaveLength(3);
  });

  it("is back at once when the phone tells only then that it has cut the connection, each time", async () => {
    const { client, clock, sockets, connect } = createScriptedClient();
    await connect();
    for (const connections of [2, 3]) {
      client.checkAlive("foreground-long");
      sockets.last().drop();
      await clock.advance(125);
      expect(sockets.all).toHaveLength(connections);
      sockets.last().accept();
    }
  });

  it("takes the stricter rule when a second reason comes", async () => {
    const { client, clock, connect } = createScriptedClient();
    const socket = await connect();
    client.checkAlive("foreground");
    await clock.advance(5000);
    client.checkAlive("network-changed");
    await clock.advance(2999);
    expect(socket.closedWith).toBeUndefined();
    await clock.advance(1);
    expect(socket.closedWith?.reason).toBe("probe timeout");
  });

  it("gives up a handshake that hangs, but not a young one", async () => {
    const { client, clock, sockets } = createScriptedClient();
    client.open();
    await clock.advance(1999);
    client.checkAlive("network-changed");
    expect(sockets.last().closedWith).toBeUndefined();
    await clock.advance(1);
    client.checkAlive("network-changed");
    await clock.settle();
    expect(sockets.all[0]?.closedWith).toEqual({ code: 4003, reason: "wake network-changed" });
    expect(sockets.all).toHaveLength(2);
  });

  it("counts the time that the phone slept through a handshake", async () => {
    let wall = 0;
    const { client, clock, sockets } = createScriptedClient({ wallNow: () => wall });
    client.open();
    await clock.settle();
    wall = 2000;
    client.checkAlive("foreground-long");
    expect(sockets.last().closedWith?.reason).toBe("wake foreground-long");
  });
});

it("keeps working when a listener throws", async () => {
  const heard: unknown[] = [];
  const reported = new Promise((resolve) => process.once("unhandledRejection", resolve));
  const { client, connect } = createScriptedClient();
  client.onStatusChange((status) => {
    if (status === "connecting") throw new Error("a screen's fault");
  });
  client.onStatusChange((status) => heard.push(status));
  await connect();
  expect(heard).toEqual(["connecting", "open"]);
  expect(await reported).toMatchObject({ message: "a screen's fault" });
});
