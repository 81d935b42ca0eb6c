import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { createMemoryStorage } from "@testing/memoryStorage";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { createClientCore } from "@/core/clientCore";
import { WaitingLoads } from "@/services/waitingLoads";
import { createFeed } from "./shellFeed";

async function startFeed(scenario: "busy" | "empty" = "busy") {
  const local = startLocalService({ scenario, pace: 1 });
  const { runtime, auth, clock, service, network } = local;
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const calls: string[] = [];
  const countingApi: typeof api = {
    call: (id, ...rest) => {
      calls.push(id);
      return api.call(id, ...rest);
    },
  };
  const { realtime, stores } = createClientCore({
    runtime,
    api,
    auth,
    storage: createMemoryStorage(),
    apiBase: LOCAL_BASE_URL,
    deviceId: "phone",
    clientVersion: "mobile/1.0.0",
  });
  const feed = createFeed({
    api: countingApi,
    realtime,
    stores,
    waitingLoads: new WaitingLoads({ realtime, scheduler: clock.scheduler }),
  });
  const items = () => feed.sessionItems(stores.sessions.getState().byId);
  const stateOf = (id: string) => items().find(({ session }) => session.session_id === id)?.state;
  return { feed, calls, realtime, stores, clock, service, network, stateOf, items };
}

test("one load asks once for each thing, then the lists follow the agents by themselves", async () => {
  const { feed, calls, clock, service, stateOf, items } = await startFeed();
  const load = feed.refresh();
  expect(feed.refresh()).toBe(load);
  await load;
  expect(calls.toSorted()).toEqual([
    "account.GetMe",
    "billing.GetSubscription",
    "notify.ListNotifications",
    "project.ListProjects",
    "schedule.ListSchedules",
    "session.ListRecentSessions",
  ]);
  await clock.settle();
  const { me, projects, ...rest } = feed.store.getState();
  expect([me?.display_name, projects?.length]).toEqual(["Mara Lindqvist", 15]);
  expect(rest).toMatchObject({ loading: false, loaded: true, schedulesOn: 9, plus: "active" });
  const unread = rest.unreadNotes ?? 0;
  expect(unread).toBeGreaterThan(0);

  const before = items();
  const session = service.sessions.get("usr_mara", "ses_choir");
  expect(stateOf("ses_choir")).toBeUndefined();
  service.sessions.change(session, { state: "waiting" });
  await clock.settle();
  expect(stateOf("ses_choir")).toBe("needs");
  expect(feed.store.getState().unreadNotes).toBe(unread + 1);
  expect(items().filter((item) => !before.includes(item))).toHaveLength(1);
  service.sessions.change(session, { state: "idle" });
  await clock.settle();
  expect(feed.store.getState().unreadNotes).toBe(unread);
});

test("a failed load keeps what was there, and the counters go their own way", async () => {
  const { feed, clock, service } = await startFeed();
  await feed.refresh();
  await clock.settle();
  const { projects } = feed.store.getState();
  service.trouble.call({ operation: "project.ListProjects", code: "FORBIDDEN" });
  service.trouble.call({ operation: "schedule.ListSchedules", code: "FORBIDDEN" });
  await feed.refresh();
  await clock.settle();
  expect(feed.store.getState()).toMatchObject({
    projects,
    error: { code: "FORBIDDEN" },
    loaded: true,
    schedulesOn: undefined,
    plus: "active",
  });
  await feed.refresh();
  expect(feed.store.getState().error).toBeUndefined();
});

test("a pushed unread count beats an answer that is still on its way", async () => {
  const { feed, clock, service } = await startFeed();
  await feed.refresh();
  await clock.settle();
  service.trouble.call({ operation: "notify.ListNotifications", hold: true });
  void feed.refreshUnread();
  await clock.settle();
  service.hub.tellUser("usr_mara", "notify.read", { unread_count: 0 });
  await clock.settle();
  service.trouble.release();
  await clock.settle();
  expect(feed.store.getState().unreadNotes).toBe(0);
});

test("what changed before the first connection, or while it was away, shows once it is there", async () => {
  const { feed, calls, clock, service, stateOf, items } = await startFeed();
  const session = (id: string) => service.sessions.get("usr_mara", id);
  await feed.refresh();
  // The lists have come, but the socket is only opening.
  session("ses_choir").change({ state: "waiting" });
  await clock.settle();
  expect(stateOf("ses_choir")).toBe("needs");

  calls.length = 0;
  service.hub.closeAll(1011);
  service.sessions.change(session("ses_choir"), { state: "idle" });
  service.sessions.change(session("ses_tides"), { state: "archived" });
  service.sessions.change(session("ses_fair"), { state: "deleted" });
  await clock.advance(60_000);
  const ids = items().map((item) => item.session.session_id);
  expect(ids).toContain("ses_choir");
  expect(ids).not.toContain("ses_tides");
  expect(ids).not.toContain("ses_fair");
  expect(stateOf("ses_choir")).toBeUndefined();
  // No more than the deleted one is asked after.
  expect(calls.toSorted()).toEqual([
    "notify.ListNotifications",
    "session.GetSession",
    "session.ListRecentSessions",
  ]);
});

test("a first load without a connection is tried again until it succeeds", async () => {
  const { feed, clock, network } = await startFeed();
  // The device holds a token.
  await feed.refreshUnread();
  network.online = false;
  void feed.refresh();
  await clock.advance(120_000);
  expect(feed.store.getState()).toMatchObject({ loading: false, loaded: true });
  expect(feed.store.getState().error).toBeDefined();
  network.online = true;
  await clock.advance(30_000);
  const { error, projects } = feed.store.getState();
  expect([error, projects?.length]).toEqual([undefined, 15]);
});

test("nothing of a disposed feed comes back", async () => {
  const { feed, clock, service, stores } = await startFeed();
  service.trouble.call({ operation: "session.ListRecentSessions", hold: true });
  void feed.refresh();
  await clock.settle();
  feed.dispose();
  service.trouble.release();
  await clock.settle();
  feed.put({ session_id: "s1", state: "idle" });
  expect(stores.sessions.getState().ids).toEqual([]);
  stores.sessions.getState().upsertSessions([{ session_id: "s2", state: "idle" }]);
  expect(stores.sessions.getState().ids).toEqual(["s2"]);
});

test("an account without projects is live too", async () => {
  const { feed, clock, service, stateOf } = await startFeed("empty");
  await feed.refresh();
  await clock.settle();
  const session = service.sessions.add("usr_mara", { session_id: "s1", state: "idle" });
  service.sessions.change(session, { state: "waiting" });
  await clock.settle();
  expect(stateOf("s1")).toBe("needs");
});
