import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import type { DesktopLink } from "@/core/contract/preview";
import { LiveConnection, type LiveDesk, type LiveWish } from "./liveConnection";
import type { LiveEvent } from "./liveProtocol";

type Opened = Awaited<ReturnType<LiveWish["desk"]["open"]>>;
type Mode = LiveWish["mode"];

const OK: LiveEvent = { kind: "msg", data: { wb: "live", state: "frame" } };
const BROKEN: LiveEvent = { kind: "neterror" };
const RUNNING = { environment_id: "env", state: "running" };
const ENDED: LiveEvent = { kind: "http", status: 403 };

function start({ route = "relay" } = {}) {
  const clock = createClock();
  const opens: { at: number; mode: Mode }[] = [];
  const marked: string[] = [];
  const service = {
    holdsControl: true,
    /** In place of a link. */
    error: undefined as Opened["error"],
    /** While there is one, opening takes until it is called. */
    held: undefined as (() => void)[] | undefined,
  };
  const linkTo = (mode: Mode): DesktopLink => ({ url: `http://desk/${opens.length}`, route, mode });
  const desk: LiveWish["desk"] = {
    workspaceId: "wsp",
    env: RUNNING,
    status: undefined,
    phase: "ok",
    async open(mode) {
      opens.push({ at: clock.scheduler.now(), mode });
      const link = linkTo(mode);
      const { error, held } = service;
      if (held) await new Promise<void>((resolve) => held.push(resolve));
      return error ? { error } : { link };
    },
    checkOwn: async () => service.holdsControl,
    retry() {},
  };
  const live = new LiveConnection({
    scheduler: clock.scheduler,
    now: clock.wall,
    markDirect: (workspaceId) => marked.push(workspaceId),
  });
  let wish: LiveWish = { desk, mode: "view", active: true };
  const follow = async ({
    mode = wish.mode,
    active = wish.active,
    ...facts
  }: Partial<Omit<LiveWish, "desk"> & LiveDesk> = {}) => {
    wish = { mode, active, desk: { ...wish.desk, ...facts } };
    live.follow(wish);
    await clock.settle();
  };
  const signal = async (event: LiveEvent, nonce = live.store.getState().nonce) => {
    live.signal(nonce, event);
    await clock.settle();
  };
  const conn = () => live.store.getState().conn;
  const times = () => opens.map(({ at }) => at);
  return { clock, live, service, opens, marked, follow, signal, conn, times, linkTo };
}

test("a link is there once it draws, and a break leads to a new one", async () => {
  const { clock, live, follow, signal, conn, times } = start();
  await follow();
  await signal({ kind: "loaded" });
  expect(conn()).toBe("connecting");
  await signal(OK);
  expect(conn()).toBe("ok");
  await clock.advance(60_000);
  await signal({ kind: "msg", data: { action: "connection_state", value: "disconnected" } });
  expect(conn()).toBe("reconn");
  await signal(OK);
  expect(conn()).toBe("reconn");
  await clock.advance(1000);
  await signal(OK, 1);
  expect([conn(), live.store.getState().nonce]).toEqual(["reconn", 2]);
  await signal(OK);
  expect([conn(), times()]).toEqual(["ok", [0, 61_000]]);
  live.stop();
  expect(clock.pending()).toBe(0);
});

test("a lasting failure is tried ever more slowly, and given up after half a minute", async () => {
  const { clock, live, service, follow, conn, times } = start();
  service.error = { code: "NETWORK" };
  await follow();
  expect(conn()).toBe("connecting");
  await clock.advance(1000);
  expect(conn()).toBe("reconn");
  await clock.advance(60_000);
  expect(conn()).toBe("fail");
  expect(times()).toEqual([0, 1000, 3000, 7000, 12_000, 17_000, 22_000, 27_000, 32_000]);
  live.reconnected();
  await clock.settle();
  expect([conn(), times().length]).toEqual(["reconn", 10]);
  service.error = undefined;
  live.retry();
  expect(conn()).toBe("connecting");
  await clock.settle();
  expect(live.store.getState().link).toBeDefined();
});

test("a page that never draws runs out of time, and the relay gets the blame", async () => {
  const relay = start();
  await relay.follow();
  await relay.clock.advance(14_999);
  expect([relay.marked, relay.times()]).toEqual([[], [0]]);
  await relay.clock.advance(1001);
  expect([relay.marked, relay.times()]).toEqual([["wsp"], [0, 16_000]]);

  const direct = start({ route: "direct" });
  await direct.follow();
  await direct.clock.advance(21_000);
  expect([direct.marked, direct.times()]).toEqual([[], [0, 21_000]]);
});

test("a link whose time is over is replaced at once, but only the first in a row", async () => {
  const { clock, follow, signal, times } = start();
  await follow();
  await signal(ENDED);
  await clock.advance(0);
  await signal(ENDED);
  await clock.advance(1999);
  expect(times()).toEqual([0, 0]);
  await clock.advance(1);
  expect(times()).toEqual([0, 0, 2000]);
});

test.each([
  [{ code: "LIMIT_EXCEEDED" }, "limited", 1],
  [{ code: "ENV_NOT_READY", reason: "desktop_failed" }, "fail", 1],
  [{ code: "ENV_NOT_READY" }, "reconn", 3],
])("an open that ends with %j leaves it “%s”", async (error, state, count) => {
  const { clock, live, service, follow, conn, times } = start();
  service.error = error;
  await follow();
  await clock.advance(8000);
  live.reconnected();
  await clock.settle();
  expect([conn(), times().length]).toEqual([state, count]);
  live.returned();
  await clock.settle();
  expect(times()).toHaveLength(state === "limited" ? 1 : count + 1);
});

test.each([
  ["computer", { env: { ...RUNNING, state: "provisioning" } }, { env: RUNNING }],
  ["desktop", { status: { state: "starting" } }, { status: { state: "ready" } }],
])("a %s that takes long to start is waited for, and shows itself then", async (_, slow, done) => {
  const { clock, live, service, follow, conn, times } = start();
  service.error = { code: "NOT_FOUND" };
  // Whether it runs isn't known yet.
  await follow({ env: undefined });
  await follow({ env: RUNNING, ...slow });
  await clock.advance(45_000);
  live.retry();
  expect(times()).toEqual([0]);
  service.error = undefined;
  await follow(done);
  expect([conn(), times()]).toEqual(["connecting", [0, 45_000]]);
});

test("a desktop that the service didn’t find for a while is opened anew once it is back", async () => {
  const { service, follow, conn, times } = start();
  service.error = { code: "NOT_FOUND" };
  await follow();
  await follow({ phase: "off" });
  expect(conn()).toBe("idle");
  service.error = undefined;
  await follow({ phase: "ok" });
  expect([conn(), times().length]).toEqual(["connecting", 2]);
});

test("a desktop that isn’t ready, though it is said to be, is asked for until it is", async () => {
  const { clock, live, service, follow, signal, conn, times } = start();
  service.error = { code: "ENV_NOT_READY", reason: "desktop_not_ready" };
  await follow();
  await clock.advance(45_000);
  service.error = undefined;
  await clock.advance(4000);
  await signal(OK);
  expect([conn(), times().length]).toEqual(["ok", 13]);
  live.stop();
});

test("a link that the screen brings along is neither opened again nor dropped", async () => {
  const { clock, live, opens, follow, signal, conn, linkTo } = start();
  // The screen takes control first, and lets the live view run only then.
  await follow({ mode: "control", active: false });
  const link = linkTo("control");
  live.adopt(link);
  await follow();
  expect(live.store.getState().link).toBe(link);
  await follow({ active: true });
  await signal(OK);
  expect([conn(), live.store.getState().link, opens]).toEqual(["ok", link, []]);
  live.stop();
  expect(clock.pending()).toBe(0);
});

test("what was taken over by another device isn’t taken back by reconnecting", async () => {
  const { clock, live, service, opens, follow, signal, linkTo } = start();
  await follow({ mode: "control", active: false });
  live.adopt(linkTo("control"));
  await follow({ active: true });
  await signal(BROKEN);
  await clock.advance(1000);
  service.holdsControl = false;
  await signal(BROKEN);
  await clock.advance(2000);
  // Nor after the desktop was gone in between, and its link with it.
  await follow({ status: { state: "stopped" } });
  expect(live.store.getState()).toMatchObject({ link: undefined, conn: "idle" });
  await follow({ status: { state: "ready" } });
  expect(opens.map(({ mode }) => mode)).toEqual(["control", "view", "view"]);
});

test("an answer that comes too late changes nothing", async () => {
  const { clock, live, service, follow, linkTo } = start();
  const held: (() => void)[] = [];
  service.held = held;
  await follow();
  const own = linkTo("control");
  live.adopt(own);
  for (const go of held) go();
  await clock.settle();
  expect(live.store.getState()).toMatchObject({ link: own, nonce: 1 });

  await follow({ mode: "control" });
  live.retry();
  await clock.settle();
  live.stop();
  for (const go of held) go();
  await clock.settle();
  expect(live.store.getState()).toMatchObject({ link: undefined, conn: "idle" });
});
