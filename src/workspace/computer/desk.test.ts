import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import { ApiError, NetworkError } from "@/core/api/errors";
import { createDesktopRouteMemory } from "@/core/desktopShell/routeMemory";
import { Desk, judged } from "./desk";
import { DeskGrants } from "./deskMemory";

type Asked = { id: string; params: object; answer(reply: object): void; fail(error: Error): void };

/** A service that answers when the test does. */
function start() {
  const clock = createClock();
  const asked: Asked[] = [];
  const api = {
    call: (id: string, params: object) =>
      new Promise((answer, fail) => asked.push({ id, params, answer, fail })),
  };
  const grants = new DeskGrants();
  const routes = createDesktopRouteMemory({ now: clock.wall });
  const watch = () =>
    new Desk({
      api: api as never,
      scheduler: clock.scheduler,
      grants,
      routes,
      now: clock.wall,
      workspaceId: "ws_1",
      snapshotWidth: 720,
      since: clock.wall(),
    });
  const desk = watch();
  /** The oldest call of this operation that still waits. */
  const next = async (operation: string): Promise<Asked> => {
    await clock.settle();
    const at = asked.findIndex(({ id }) => id === `preview.${operation}`);
    const [found] = at < 0 ? [] : asked.splice(at, 1);
    if (!found) throw new Error(`${operation} wasn't called`);
    return found;
  };
  const waiting = async () => {
    await clock.settle();
    return asked.map(({ id }) => id.replace("preview.", ""));
  };
  const now = async (of = desk) => {
    await clock.settle();
    const env = { environment_id: "env_1", state: "running" };
    return judged(of, { ...of.store.getState(), env }, of.control.getState());
  };
  /** The grant that this device has. */
  const own = () => grants.of("ws_1").getState().own;
  return { clock, own, routes, watch, desk, next, waiting, now };
}

const link = (control_epoch?: number) => ({ url: "http://desktop/", control_epoch });
const heldBy = (control_epoch: number) => ({
  state: "ready",
  controller: { since: "2026-03-02T08:00:00Z" },
  control_epoch,
});

test("taking control survives the answer to a status read from before", async () => {
  const { clock, desk, next, now } = start();
  void desk.readStatus();
  void desk.take();
  const before = await next("GetDesktopStatus");
  (await next("OpenDesktop")).answer(link(7));
  expect(await now()).toMatchObject({ phase: "ok", controlling: true, controlSince: clock.wall() });
  before.answer(heldBy(6));
  expect(await now()).toMatchObject({ phase: "ok", controlling: true });
  (await next("GetDesktopStatus")).answer(heldBy(7));
  expect(await now()).toMatchObject({ phase: "ok", controlling: true });
});

test("a status that names this device's next grant before its reply takes no control away", async () => {
  const { own, watch, desk, next, now } = start();
  const beneath = watch();
  void desk.take();
  (await next("OpenDesktop")).answer(link(7));
  (await next("GetDesktopStatus")).answer(heldBy(7));
  // It reconnects, and the service has told every screen of the change.
  void desk.take();
  const reply = await next("OpenDesktop");
  void beneath.readStatus();
  (await next("GetDesktopStatus")).answer(heldBy(8));
  const stillOurs = desk.checkOwn();
  (await next("GetDesktopStatus")).answer(heldBy(8));
  expect(await now()).toMatchObject({ phase: "ok", controlling: true });
  expect(await now(beneath)).toMatchObject({ phase: "ok" });
  reply.answer(link(8));
  expect(await stillOurs).toBe(true);
  expect(await now()).toMatchObject({ phase: "ok", controlling: true });
  expect(own()).toBe(8);
});

test("an older status doesn't replace a newer one", async () => {
  const { desk, next, now } = start();
  void desk.readStatus();
  void desk.readStatus();
  const older = await next("GetDesktopStatus");
  (await next("GetDesktopStatus")).answer(heldBy(3));
  older.answer({ state: "stopped" });
  expect((await now()).phase).toBe("taken");
});

test("another device takes over: every screen lets go, and leaving releases nothing", async () => {
  const { own, watch, desk, next, now, waiting } = start();
  const leave = desk.stay();
  void desk.take();
  (await next("OpenDesktop")).answer(link(7));
  (await next("GetDesktopStatus")).answer(heldBy(7));
  const beneath = watch();
  void beneath.readStatus();
  void desk.readStatus();
  (await next("GetDesktopStatus")).answer(heldBy(8));
  (await next("GetDesktopStatus")).answer(heldBy(8));
  expect(await now()).toEqual({ phase: "taken", controlling: false, controlSince: undefined });
  expect(await now(beneath)).toMatchObject({ phase: "taken" });
  expect(own()).toBeUndefined();
  leave();
  expect(await waiting()).toEqual([]);
});

test("a screen that has gone keeps no control, not even what it is given afterwards", async () => {
  const { own, desk, watch, next, waiting } = start();
  desk.stay()();
  void desk.take();
  const late = await next("OpenDesktop");
  // The next screen's own request waits until the old one's control has ended.
  const later = watch();
  void later.take();
  late.answer(link(7));
  expect(await waiting()).toEqual(["ReleaseDesktopControl"]);
  (await next("ReleaseDesktopControl")).answer({});
  (await next("OpenDesktop")).answer(link(8));
  await waiting();
  expect(own()).toBe(8);

  later.stay()();
  (await next("ReleaseDesktopControl")).answer({});
  expect(own()).toBeUndefined();
});

test("of two live screens on this device the last to take control has it; the other one watches", async () => {
  const { own, watch, desk, next, now, waiting } = start();
  const leave = desk.stay();
  void desk.take();
  (await next("OpenDesktop")).answer(link(7));
  (await next("GetDesktopStatus")).answer(heldBy(7));

  const above = watch();
  const leaveAbove = above.stay();
  void above.readStatus();
  (await next("GetDesktopStatus")).answer(heldBy(7));
  expect(await now(above)).toMatchObject({ phase: "ok", controlling: false });
  void above.take();
  (await next("OpenDesktop")).answer(link(8));
  (await next("GetDesktopStatus")).answer(heldBy(8));
  void desk.readStatus();
  (await next("GetDesktopStatus")).answer(heldBy(8));
  expect(await now(above)).toMatchObject({ phase: "ok", controlling: true });
  expect(await now()).toMatchObject({ phase: "ok", controlling: false });

  // A screen that reconnects takes control anew if it still has it.
  expect(await desk.checkOwn()).toBe(false);
  leave();
  expect(await waiting()).toEqual([]);
  expect(own()).toBe(8);
  leaveAbove();
  expect(await waiting()).toEqual(["ReleaseDesktopControl"]);
});

test("a release that gets lost is reported and sent again, and this phone doesn't take itself for another device", async () => {
  const { desk, next, now, waiting } = start();
  void desk.take();
  (await next("OpenDesktop")).answer(link(7));
  (await next("GetDesktopStatus")).answer(heldBy(7));
  const released = desk.release();
  expect(await now()).toMatchObject({ phase: "ok", controlling: false });
  (await next("ReleaseDesktopControl")).fail(new NetworkError());
  await expect(released).rejects.toThrow(NetworkError);
  (await next("GetDesktopStatus")).answer(heldBy(7));
  expect((await now()).phase).toBe("ok");
  // The connection is back, and the service hasn't heard of it yet.
  (await next("ReleaseDesktopControl")).answer({});
  void desk.readStatus();
  (await next("GetDesktopStatus")).answer(heldBy(8));
  expect((await now()).phase).toBe("taken");
  expect(await waiting()).toEqual([]);
});

test("control that was left without a connection is ended by the screen beneath", async () => {
  const { desk, watch, next, now, waiting } = start();
  const leave = desk.stay();
  void desk.take();
  (await next("OpenDesktop")).answer(link(7));
  (await next("GetDesktopStatus")).answer(heldBy(7));
  leave();
  (await next("ReleaseDesktopControl")).fail(new NetworkError());
  (await next("GetDesktopStatus")).fail(new NetworkError());

  const beneath = watch();
  void beneath.readStatus();
  void beneath.readStatus();
  (await next("GetDesktopStatus")).answer(heldBy(7));
  (await next("GetDesktopStatus")).answer(heldBy(7));
  expect((await now(beneath)).phase).toBe("ok");
  (await next("ReleaseDesktopControl")).answer({});
  expect(await waiting()).toEqual([]);
});

test("whether control is still there is asked of the service; silence is no loss", async () => {
  const { desk, next } = start();
  expect(await desk.checkOwn()).toBe(false);
  void desk.take();
  (await next("OpenDesktop")).answer(link(7));
  (await next("GetDesktopStatus")).fail(new NetworkError());
  const silent = desk.checkOwn();
  (await next("GetDesktopStatus")).fail(new NetworkError());
  expect(await silent).toBe(true);
  const lost = desk.checkOwn();
  (await next("GetDesktopStatus")).answer({ state: "ready" });
  expect(await lost).toBe(false);
});

test("a request that a dead connection holds back ends after a minute, and the next one goes out", async () => {
  const { clock, desk, next, waiting } = start();
  const taken = desk.take();
  await next("OpenDesktop");
  const released = desk.release().catch(() => "failed");
  expect(await waiting()).toEqual([]);
  await clock.advance(60_000);
  expect(await taken).toBeUndefined();
  await next("ReleaseDesktopControl");
  void desk.take();
  await clock.advance(60_000);
  expect(await released).toBe("failed");
  await next("OpenDesktop");
});

test("a link without a grant gives no control", async () => {
  const { desk, next, now } = start();
  void desk.take();
  (await next("OpenDesktop")).answer(link());
  (await next("GetDesktopStatus")).answer(heldBy(7));
  expect(await now()).toMatchObject({ phase: "taken", controlling: false });
});

test("the last picture stays through failures, which turn into “fail” after 30 seconds", async () => {
  const { clock, desk, next, now, waiting } = start();
  void desk.readSnapshot();
  void desk.readSnapshot();
  (await next("GetDesktopSnapshot")).answer({ content_type: "image/png", image_base64: "AAA=" });
  expect(await waiting()).toEqual([]);
  const fail = async () => {
    void desk.readSnapshot();
    (await next("GetDesktopSnapshot")).fail(new NetworkError());
    return (await now()).phase;
  };
  expect(await fail()).toBe("reconn");
  await clock.advance(30_001);
  expect((await now()).phase).toBe("reconn");
  expect(await fail()).toBe("fail");
  expect(desk.store.getState().frame).toBe("data:image/png;base64,AAA=");

  desk.pauseSnapshots(true);
  void desk.readSnapshot();
  expect(await waiting()).toEqual([]);
});

test("a failed open tells why and sets the phase; the next one may take the direct route", async () => {
  const { desk, routes, next, now } = start();
  const opened = desk.open("view");
  const first = await next("OpenDesktop");
  expect(first.params).toEqual({ workspace_id: "ws_1", mode: "view" });
  first.fail(new ApiError("LIMIT_EXCEEDED", "", 429));
  expect(await opened).toEqual({ error: { code: "LIMIT_EXCEEDED" } });
  expect((await now()).phase).toBe("limited");
  routes.markDirect("ws_1");
  void desk.open("view");
  expect((await next("OpenDesktop")).params).toMatchObject({ route: "direct" });
});
