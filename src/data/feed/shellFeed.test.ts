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
  /** How many sessions of each project the lists were to hold. */
  const limits: unknown[] = [];
  const countingApi: typeof api = {
    call: (id, ...rest) => {
      calls.push(id);
      const [params = {}] = rest;
      if ("per_project_limit" in params) limits.push(params.per_project_limit);
      return api.call(id, ...rest);
    },
  };
  let slept = 0;
  const wallNow = () => clock.wall() + slept;
  const { realtime, stores } = createClientCore({
    runtime,
    api,
    auth,
    storage: createMemoryStorage(),
    apiBase: LOCAL_BASE_URL,
    deviceId: "phone",
    clientVersion: "mobile/1.0.0",
    wallNow,
  });
  const ports = {
    api: countingApi,
    realtime,
    runtime,
    stores,
    waitingLoads: new WaitingLoads({ realtime, scheduler: clock.scheduler }),
  };
  const feed = createFeed(ports, undefined, wallNow);
  /** A phone's timers and its monotonic clock stand still meanwhile. */
  const sleep = (ms: number) => {
    slept += ms;
  };
  const items = () => feed.sessionItems(stores.sessions.getState().byId);
  const stateOf = (id: string) => items().find(({ session }) => session.session_id === id)?.state;
  return { feed, sleep, calls, limits, realtime, stores, clock, service, network, stateOf, items };
}

test("one load asks once for each thing, then the lists follow the agents by themselves", async () => {
  const { feed, calls, clock, service, stateOf, items } = await startFeed();
  const load = feed.refresh();
  expect(feed.refresh()).toBe(load);
  await load;
  expect(calls.toSorted()).toEqual([
    "account.GetMe",
    "billing.GetSubscription",
    "project.ListProjects",
    "schedule.ListSchedules",
    "session.ListRecentSessions",
  ]);
  await clock.settle();
  const { me, projects, ...rest } = feed.store.getState();
  expect([me?.display_name, projects?.length]).toEqual(["Mara Lindqvist", 15]);
  const subscription = { plus: { state: "active" } };
  expect(rest).toMatchObject({ loading: false, loaded: true, schedulesOn: 9, subscription });

  const before = items();
  const session = service.sessions.get("usr_mara", "ses_choir");
  expect(stateOf("ses_choir")).toBeUndefined();
  service.sessions.change(session, { state: "waiting" });
  await clock.settle();
  expect(stateOf("ses_choir")).toBe("needs");
  expect(items().filter((item) => !before.includes(item))).toHaveLength(1);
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
    schedulesOn: 9,
    subscription: { plus: { state: "active" } },
  });
  await feed.refresh();
  expect(feed.store.getState().error).toBeUndefined();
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
  // No list shows it, but the row of the session that started it says that it waits.
  expect(stateOf("ses_reading_room")).toBe("needs");
  service.sessions.change(session("ses_colours"), { state: "deleted" });
  await clock.advance(60_000);
  const ids = items().map((item) => item.session.session_id);
  expect(ids).toContain("ses_choir");
  expect(ids).not.toContain("ses_tides");
  expect(ids).not.toContain("ses_fair");
  expect(stateOf("ses_choir")).toBeUndefined();
  expect(stateOf("ses_reading_room")).toBeUndefined();
  // No more than the deleted ones are asked after.
  expect([...new Set(calls)].toSorted()).toEqual([
    "billing.GetSubscription",
    "project.ListProjects",
    "schedule.ListSchedules",
    "session.GetSession",
    "session.ListRecentSessions",
  ]);
  expect(calls.filter((id) => id === "session.GetSession")).toHaveLength(2);
});

test("a connection that was away for a moment asks only for what is newest, unless more has changed; one after a sleep for all", async () => {
  const { feed, sleep, calls, limits, clock, service, stateOf } = await startFeed();
  for (let at = 0; at < 5; at++) {
    const created_at = new Date(clock.wall() - at * 1000).toISOString();
    const fields = { session_id: `ses_${at}`, project_id: "prj_choir", state: "idle", created_at };
    service.sessions.add("usr_mara", fields);
  }
  await feed.refresh();
  await clock.settle();
  expect([limits, calls.includes("session.GetSession")]).toEqual([[20, 3], false]);
  const loseConnection = async (meanwhile = () => {}) => {
    limits.length = 0;
    service.hub.closeAll(1011);
    meanwhile();
    await clock.advance(20_000);
    return limits;
  };
  const run = (count: number) => () => {
    for (let at = 0; at < count; at++) {
      service.sessions.change(service.sessions.get("usr_mara", `ses_${at}`), { state: "running" });
    }
  };
  expect(await loseConnection(run(2))).toEqual([3]);
  expect(stateOf("ses_1")).toBe("running");
  expect(await loseConnection(run(5))).toEqual([3, 20]);
  expect(stateOf("ses_4")).toBe("running");
  sleep(3_600_000);
  expect(await loseConnection()).toEqual([20]);
});

type Feed = Awaited<ReturnType<typeof startFeed>>;
const comeBack = async ({ realtime }: Feed) => {
  realtime.setActivity({ visible: false, focused: false });
  realtime.setActivity({ visible: true, focused: true });
};

test("after a sleep the lists are right before the connection is back, which then asks for little", async () => {
  const started = await startFeed();
  const { feed, sleep, calls, limits, clock, realtime, service, stateOf } = started;
  await feed.refresh();
  await clock.settle();
  service.hub.silence();
  service.sessions.change(service.sessions.get("usr_mara", "ses_choir"), { state: "waiting" });
  sleep(120_000);
  calls.length = 0;
  await comeBack(started);
  realtime.checkAlive("foreground-long");
  await clock.settle();
  expect(stateOf("ses_choir")).toBe("needs");
  expect(calls.toSorted()).toEqual([
    "billing.GetSubscription",
    "project.ListProjects",
    "schedule.ListSchedules",
    "session.ListRecentSessions",
  ]);

  calls.length = 0;
  service.hub.closeAll(1011);
  await clock.advance(20_000);
  expect([calls, limits.at(-1)]).toEqual([["session.ListRecentSessions"], 3]);
});

test("an open session learns what another device has switched, however often that does", async () => {
  const { feed, calls, clock, realtime, service, stores } = await startFeed();
  await feed.refresh();
  realtime.subscribeSession("ses_tides", 0, { onPersistent() {} });
  await clock.settle();
  calls.length = 0;
  const model = () => stores.sessions.getState().byId.ses_tides?.model;
  const switchTo = async (...models: string[]) => {
    for (const model of models) {
      for (const id of ["ses_tides", "ses_fair"]) {
        service.sessions.switch(service.sessions.get("usr_mara", id), { model });
      }
    }
    await clock.settle();
  };
  await switchTo("haiku-5");
  expect(model()).toBe("haiku-5");
  await switchTo("opus-5", "haiku-5", "sonnet-5");
  await clock.advance(60_000);
  expect([model(), calls]).toEqual(["sonnet-5", ["session.GetSession", "session.GetSession"]]);
});

test.each<[string, (feed: Feed) => unknown]>([
  ["after a short gap", ({ service }) => service.hub.closeAll(1011)],
  ["when the user returns", comeBack],
  [
    "when the user returns, and then the connection does",
    async (feed) => {
      const { service, clock } = feed;
      service.trouble.call({ operation: "session.ListRecentSessions", hold: true });
      service.hub.closeAll(1011);
      await comeBack(feed);
      await clock.advance(5000);
      service.trouble.release();
    },
  ],
])(
  "%s an old list shows what was tidied up elsewhere, a young one isn't fetched anew",
  async (_, happen) => {
    const started = await startFeed();
    const { feed, service, clock, limits, stores } = started;
    for (let at = 0; at < 6; at++) {
      const created_at = new Date(clock.wall() - at * 1000).toISOString();
      const fields = {
        session_id: `ses_${at}`,
        project_id: "prj_choir",
        state: "idle",
        created_at,
      };
      service.sessions.add("usr_mara", fields);
    }
    await feed.refresh();
    await clock.settle();
    const wholeLists = async () => {
      limits.length = 0;
      await happen(started);
      await clock.advance(20_000);
      return limits.filter((limit) => limit === 20).length;
    };
    // Nobody was told.
    service.sessions.get("usr_mara", "ses_5").change({ title: "Renamed" });
    expect(await wholeLists()).toBe(0);
    await clock.advance(11 * 60_000);
    expect(await wholeLists()).toBe(1);
    expect(stores.sessions.getState().byId.ses_5?.title).toBe("Renamed");
  },
);

test.each<[string, (feed: Feed) => unknown]>([
  ["the connection was away", ({ service }) => service.hub.closeAll(1011)],
  ["the app comes to the front", comeBack],
  ["somebody returns to a screen after a while", ({ feed }) => feed.refreshProjects(30_000)],
  [
    "somebody does so after the phone's clock was set back",
    ({ feed, sleep }) => {
      sleep(-3_600_000);
      return feed.refreshProjects(30_000);
    },
  ],
  ["a notice tells of its session", () => {}],
])("a project of another device is listed, live and gone again, when %s", async (_, happen) => {
  const started = await startFeed();
  const { feed, service, clock, stateOf } = started;
  await feed.refresh();
  await clock.settle();
  const names = () => feed.store.getState().projects?.map(({ name, state }) => `${name} ${state}`);
  const project = { project_id: "prj_new", name: "New", state: "published" };
  const made = service.projects.add("usr_mara", project);
  const fields = { session_id: "ses_new", project_id: "prj_new", state: "running" };
  const session = service.sessions.add("usr_mara", fields);
  service.sessions.change(session, { state: "waiting" });
  await clock.advance(31_000);
  await happen(started);
  await clock.advance(60_000);
  expect([names(), stateOf("ses_new")]).toEqual([
    expect.arrayContaining(["New published"]),
    "needs",
  ]);
  service.sessions.change(session, { state: "idle" });
  await clock.settle();
  expect(stateOf("ses_new")).toBeUndefined();

  made.change({ state: "deleted" });
  await comeBack(started);
  await clock.settle();
  expect(names()).toContain("New deleted");
});

test("a session was deleted if the service itself says so, and not some proxy", async () => {
  const { feed, service, stores } = await startFeed();
  await feed.refresh();
  const fetched = async () => {
    await feed.fetchSession("ses_tides").catch(() => {});
    return stores.sessions.getState().byId.ses_tides?.state;
  };
  service.trouble.call({ operation: "session.GetSession", status: 404, page: true });
  expect(await fetched()).toBe("idle");
  service.sessions.get("usr_mara", "ses_tides").change({ state: "deleted" });
  expect(await fetched()).toBe("deleted");
});

test("a plan that was bought and schedules that were paused while the app lay aside show at a return", async () => {
  const started = await startFeed();
  const { feed, clock, service, network } = started;
  await feed.refresh();
  await clock.settle();
  const figures = () => {
    const { subscription, schedulesOn } = feed.store.getState();
    return [subscription?.plus?.state, schedulesOn];
  };
  service.plan.of("usr_mara").state = "expired";
  const schedules = service.schedules.of("usr_mara");
  for (const task of schedules.all.filter(({ enabled }) => enabled).slice(0, 2)) {
    schedules.put({ ...task, enabled: false });
  }
  // Its only time has passed, but its switch is on.
  schedules.put({ ...schedules.get("sch_once"), run_once_at: "2020-03-05T09:00:00Z" });
  network.online = false;
  await comeBack(started);
  await clock.advance(5000);
  expect(figures()).toEqual(["active", 9]);
  network.online = true;
  await comeBack(started);
  await clock.advance(5000);
  expect(figures()).toEqual(["expired", 7]);
});

test("lists that can’t be fetched although the connection is back come as soon as they can", async () => {
  const { feed, clock, service, stateOf } = await startFeed();
  await feed.refresh();
  await clock.settle();
  service.trouble.call({ operation: "*", status: 503, times: 999 });
  service.hub.closeAll(1011);
  service.sessions.change(service.sessions.get("usr_mara", "ses_choir"), { state: "waiting" });
  const project = { project_id: "prj_new", name: "New", state: "published" };
  service.projects.add("usr_mara", project);
  await clock.advance(20_000);
  expect(stateOf("ses_choir")).toBeUndefined();
  service.trouble.clear();
  await clock.advance(30_000);
  expect(stateOf("ses_choir")).toBe("needs");
  expect(feed.store.getState().projects).toContainEqual(expect.objectContaining(project));
});

test("the list of projects is fetched no more often than it must be, and loses nothing", async () => {
  const started = await startFeed();
  const { feed, calls, service, clock } = started;
  await feed.refresh();
  await clock.settle();
  const { projects } = feed.store.getState();
  calls.length = 0;
  const fetches = () => calls.filter((id) => id === "project.ListProjects").length;
  await feed.refreshProjects(30_000);
  expect(fetches()).toBe(0);

  service.trouble.call({ operation: "project.ListProjects", hold: true, times: 2 });
  for (const _ of [1, 2, 3]) await comeBack(started);
  feed.putProject({ project_id: "prj_new", name: "New" });
  await clock.settle();
  expect([fetches(), feed.store.getState().loading]).toEqual([1, false]);
  service.trouble.release();
  await clock.settle();
  // The first reply was older than the new project; the second one knows better.
  const [first] = feed.store.getState().projects ?? [];
  expect([fetches(), first?.name]).toEqual([2, "New"]);
  service.trouble.release();
  await clock.settle();

  const notice = { ref: "session:ses_elsewhere" };
  for (const _ of [1, 2]) {
    service.hub.tellUser("usr_mara", "notify.created", notice);
    await clock.settle();
  }
  expect(fetches()).toBe(3);
  expect(feed.store.getState().projects).toEqual(projects);
});

test.each<[string, (feed: Feed, on: boolean) => void]>([
  [
    "without a connection",
    ({ network }, on) => {
      network.online = !on;
    },
  ],
  [
    "that a network’s login page answers",
    ({ service: { trouble } }, on) => {
      if (on) trouble.call({ operation: "*", status: 200, page: true, times: 999 });
      else trouble.clear();
    },
  ],
])("a first load %s is tried again until it succeeds", async (_, cutOff) => {
  const started = await startFeed();
  const { feed, clock } = started;
  // The device holds a token.
  await feed.refreshSchedules();
  cutOff(started, true);
  void feed.refresh();
  await clock.advance(120_000);
  expect(feed.store.getState()).toMatchObject({ loading: false, loaded: true });
  expect(feed.store.getState().error).toBeDefined();
  cutOff(started, false);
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
