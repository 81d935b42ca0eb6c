/*
 * Checks what passes from one signed-in user to the next and what ends with them: stores, unsent
 * messages, drafts, calls still out and the socket. Each test starts an app on a test device; apps
 * started on the same device share its storage, and so stand for two windows or for a later start.
 * A test typically hinders the network or the service, acts, and lets the test clock carry the
 * work on before it looks. Without that wait, a check could pass merely because the late step had
 * not run yet.
 */
import { fillStores } from "@testing/filledStores";
import { createDevice, startApp as startTestApp } from "@testing/testApp";
import { expect, test } from "vitest";
import { errorText } from "@/core/api/errors";
import { isRecord } from "@/core/contract/outsideData";
import { appendEvents } from "@/core/stores/eventsStore";
import { accountDeletion } from "@/settings/pages/account/accountDeletion";
import { openSessionSync } from "@/timeline/sync/openSessionSync";
import { drafts } from "./remembered/drafts";
import type { Stores } from "./services";

/**
 * Spreads the services over the test app's own fields, so a service wins where both have a name.
 * The default device is made anew for each call; pass the same one twice to get a second window.
 */
async function startApp(device = createDevice()) {
  const app = await startTestApp(device);
  return { ...app, ...app.services, auth: app.services.platform.auth, storage: device.storage };
}

/**
 * Appended twice below: while its user is signed in, and once more after they have gone, when it
 * must leave no trace for the next user.
 */
const lateEvent = {
  session_id: "s1",
  seq: 1,
  type: "message",
  payload: { text: "private" },
  created_at: "2026-03-02T09:00:00.000Z",
};

test("who signs out takes everything along, also what is written late", async () => {
  const app = await startApp();
  const { auth, stores, outbox, storage, newSessionDraft, network, clock } = app;
  await app.signIn("usr_mara");
  const me = await app.api.call("account.GetMe");
  expect(me).toMatchObject({ display_name: "Mara Lindqvist" });

  newSessionDraft.update({ model: "m1" });
  appendEvents(stores.events, "s1", [lateEvent]);
  network.online = false;
  // With no network the message stays in the outbox. The catch keeps a rejection of this unawaited
  // promise from failing the run.
  outbox.send("s1", "m1", "unsent").catch(() => {});
  await clock.settle();
  // Without this check, the empty outbox after the sign-out would prove nothing.
  expect(await storage.keys("outbox")).not.toEqual([]);

  await auth.signOut();
  await clock.settle();
  expect(stores.events.getState().bySession).toEqual({});
  expect([outbox.store.getState().bySession, await storage.keys("outbox")]).toEqual([{}, []]);
  // The model is out of sight, not lost: it comes back at the end, when the same user signs in
  // again.
  expect(newSessionDraft.get()).toEqual({ harness: "claude_code" });

  appendEvents(stores.events, "s1", [lateEvent]);
  network.online = true;
  await app.signIn("usr_jonas");
  expect(stores.events.getState().bySession).toEqual({});
  await auth.signOut();
  await app.signIn("usr_mara");
  expect(newSessionDraft.get()).toEqual({ harness: "claude_code", model: "m1" });
});

test.each<[string, (app: Awaited<ReturnType<typeof startApp>>) => void]>([
  ["an event", ({ service }) => service.hub.tellUser("usr_mara", "sync.conflict", {})],
  ["the app's return", ({ realtime }) => realtime.setActivity({ visible: true, focused: true })],
])("what is read because of %s doesn't get an answer from before it", async (_, happen) => {
  const app = await startApp();
  const { api, realtime, service, signIn, clock } = app;
  await signIn("usr_mara");
  realtime.open();
  // Begins hidden, so that the app's return in the second row is a real change of activity.
  realtime.setActivity({ visible: false, focused: false });
  await clock.settle();
  // The first read is held and stays without an answer. Were the later read to share that pending
  // call, it would hang too, and `answered` would remain false.
  service.trouble.call({ operation: "sync.ListConflicts", hold: true });
  void api.call("sync.ListConflicts").catch(() => {});
  await clock.settle();

  let answered = false;
  const readAgain = async () => {
    await api.call("sync.ListConflicts");
    answered = true;
  };
  // Both listeners are set for both rows, so that one test body serves whichever of the two
  // `happen` sets off.
  realtime.onUserEvent(readAgain);
  realtime.onActivityChange(readAgain);
  happen(app);
  await clock.settle();
  expect(answered).toBe(true);
});

test.each(["usr_jonas", "usr_mara"])(
  "what was begun before a sign-out goes no further when %s signs in",
  async (next) => {
    const { scope, platform, service, clock, signIn, calls } = await startApp();
    await signIn("usr_mara");
    const { api, waitingLoads } = scope.services();
    // Twice, once for each of the two loads begun before the sign-out.
    const lost = { hold: true, cut: true, times: 2 };
    service.trouble.call({ operation: "machine.ListMachines", ...lost });
    const told: unknown[] = [];
    // A load followed by a step that depends on it. If the load settles after its user has gone,
    // it shows either way: a failure lands in `told`, a success goes on to create a session.
    const start = async (load: typeof waitingLoads.reach) => {
      try {
        await load(() => api.call("machine.ListMachines", {}));
        await api.call("session.CreateSession", {});
      } catch (error) {
        told.push(error);
      }
    };
    void start((ask) => ask());
    void start((ask) => waitingLoads.reach(ask));
    await clock.settle();

    await platform.auth.signOut();
    // The sign-out alone doesn't replace the client; the next sign-in does, even when the same
    // user returns.
    expect(scope.services().api).toBe(api);
    await signIn(next);
    expect(scope.services().api).not.toBe(api);
    service.trouble.release();
    service.trouble.clear();
    // Also a call begun now, through the client of the user who has gone, must neither settle nor
    // go on.
    void start((ask) => ask());
    await clock.advance(60_000);
    expect([told, calls().filter((id) => id.startsWith("session."))]).toEqual([[], []]);
    expect(await scope.services().api.call("account.GetMe")).toMatchObject({ user_id: next });
  },
);

test("a window that slept through a sign-out and the next sign-in takes over what is there", async () => {
  const device = createDevice();
  const awake = await startApp(device);
  await awake.signIn("usr_mara");
  const asleep = await startApp(device);
  asleep.scope.get(drafts).set("s1", "Mara’s");
  await asleep.clock.settle();

  await awake.auth.signOut();
  await awake.signIn("usr_jonas");
  awake.scope.get(drafts).set("s1", "Jonas’");
  // The refused message stays in the outbox as failed, which gives the sleeping window something
  // of the new user's to find.
  awake.service.trouble.call({ operation: "session.SendMessage", status: 400 });
  await awake.outbox.send("s1", "m1", "refused");

  device.secure.look();
  await asleep.clock.settle();
  // The user changes first and the stored draft follows later. In between the draft must be empty,
  // not still that of the user before.
  expect([asleep.auth.userId(), asleep.scope.get(drafts).get("s1")]).toEqual(["usr_jonas", ""]);
  await asleep.clock.settle();
  expect(asleep.scope.get(drafts).get("s1")).toBe("Jonas’");
  expect(asleep.outbox.list("s1")).toMatchObject([{ text: "refused", status: "failed" }]);
  expect(await asleep.api.call("account.GetMe")).toMatchObject({ user_id: "usr_jonas" });
  expect(await awake.api.call("account.GetMe")).toMatchObject({ user_id: "usr_jonas" });

  await awake.auth.signOut();
  device.secure.look();
  await asleep.clock.settle();
  expect([asleep.auth.signedIn(), await device.storage.keys("drafts")]).toEqual([false, []]);
});

test("a load that waits for the connection doesn’t outlast its user", async () => {
  const { scope, platform, network, clock, signIn } = await startApp();
  await signIn("usr_mara");
  const { api, waitingLoads } = scope.services();
  let asked = 0;
  network.online = false;
  void waitingLoads.reach(() => {
    asked += 1;
    return api.call("account.GetMe");
  });
  await clock.advance(2000);
  await platform.auth.signOut();
  // Attempts made while offline are allowed, however many. What counts is that none is added once
  // the network is back and another user is there.
  const before = asked;
  network.online = true;
  await signIn("usr_jonas");
  await clock.advance(60_000);
  expect(asked).toBe(before);
});

/** What each store holds, without its actions and the account's revision, which only ever rises. */
const contentsOf = (stores: Stores) =>
  JSON.stringify(
    Object.entries(stores).map(([name, store]) => [name, store.getState()]),
    (field, value) => (field === "revision" ? undefined : value),
    2,
  );

test("after a sign-out every store is empty", async () => {
  const { auth, stores, signIn, clock } = await startApp();
  // Taken from the app itself rather than written out, so a store added later is compared without
  // a change here.
  const empty = contentsOf(stores);
  await signIn("usr_mara");
  fillStores(stores, "s1");
  await auth.signOut();
  await clock.settle();
  expect(contentsOf(stores)).toBe(empty);
});

// Names that plain objects inherit: a lookup of "constructor" in an empty `{}` finds a function,
// and assigning to "__proto__" changes the prototype instead of adding an entry.
test.each(["constructor", "__proto__", "toString"])(
  "every store takes the id %s like any other",
  async (id) => {
    const [odd, plain] = [await startApp(), await startApp()];
    for (const { stores } of [odd, plain]) fillStores(stores, "s1");
    // Wherever something is kept under "s1", a plain lookup of the id must find nothing.
    const records = recordsWith(
      "s1",
      Object.values(odd.stores).map((store) => store.getState()),
    );
    // Makes sure that enough records were found, as the next check would also pass on an empty
    // list.
    expect(records.length).toBeGreaterThanOrEqual(Object.keys(odd.stores).length);
    expect(records.filter((record) => record[id] !== undefined)).toEqual([]);

    fillStores(odd.stores, id);
    fillStores(plain.stores, "nope");
    // Both apps were filled alike but for the second id. With "nope" replaced by the odd id, the
    // texts must match; an entry lost or misplaced in one of them would make them differ.
    expect(contentsOf(odd.stores)).toBe(contentsOf(plain.stores).replaceAll("nope", id));
  },
);

/** The records, at any depth, that hold something under the key. */
function recordsWith(key: string, value: unknown): Record<string, unknown>[] {
  // Ends the descent at plain values and at functions, such as a store's actions. The data must
  // hold no cycles, or the descent would not end.
  if (typeof value !== "object" || value === null) return [];
  const inner = Object.values(value).flatMap((field) => recordsWith(key, field));
  // The outer record comes before those inside it: for the key "s1", `{ s1: { a: { s1: 1 } } }`
  // gives the whole object and then `{ s1: 1 }`.
  return isRecord(value) && key in value ? [value, ...inner] : inner;
}

test.each([
  ["usr_mara", ["unsent"]],
  ["usr_jonas", []],
])("after a sign-in got lost, %s finds the unsent messages %j", async (userId, texts) => {
  const device = createDevice();
  const { signIn, outbox, network, clock } = await startApp(device);
  await signIn("usr_mara");
  network.online = false;
  outbox.send("s1", "m1", "unsent").catch(() => {});
  await clock.settle();
  network.online = true;
  // Takes away the stored sign-in but not the outbox, so the next start has messages and no user.
  device.secure.entries.delete("wb.auth.gateway-refresh.test");

  const next = await startApp(device);
  expect(next.auth.signedIn()).toBe(false);
  await next.signIn(userId);
  expect(next.outbox.list("s1").map(({ text }) => text)).toEqual(texts);
});

type Started = Awaited<ReturnType<typeof startApp>>;
type End = (app: Started, device: ReturnType<typeof createDevice>) => unknown;

/**
 * The rejection alone tells the app nothing; the refresh makes it ask the gateway and learn of it.
 */
const refuse: End = async ({ auth, service }) => {
  service.gateway.rejectAll();
  await auth.refresh(null);
};
/**
 * `satisfies` checks each entry yet keeps the exact keys, so a misspelt name in the table below
 * doesn't compile.
 */
const ends = {
  "the gateway refuses the user": refuse,
  "the gateway refuses them in two windows": async (app, device) => {
    await refuse(await startApp(device), device);
    await refuse(app, device);
  },
  "they sign out": ({ auth }) => auth.signOut(),
  "they sign out in another window": async (app, device) => {
    await (await startApp(device)).auth.signOut();
    await refuse(app, device);
  },
  "they are refused while they sign out": async (app, device) => {
    // Runs the refusal in the midst of the sign-out, before that has finished.
    app.auth.onBeforeSignOut(() => refuse(app, device));
    await app.auth.signOut();
  },
  "they are refused while their account is deleted": async (app, device) => {
    // Held, so that the refusal arrives while the deletion is still waiting for its answer.
    app.service.trouble.call({ operation: "account.DeleteAccount", hold: true });
    void app.scope.get(accountDeletion).run({ withApple: false });
    await app.clock.settle();
    await refuse(app, device);
  },
} satisfies Record<string, End>;

// A refusal keeps the words for the same user alone. A sign-out or a deletion drops them, also
// when a refusal comes on top.
test.each<[keyof typeof ends, string, "there" | "gone"]>([
  ["the gateway refuses the user", "usr_mara", "there"],
  ["the gateway refuses the user", "usr_jonas", "gone"],
  ["the gateway refuses them in two windows", "usr_mara", "there"],
  ["they sign out", "usr_mara", "gone"],
  ["they sign out in another window", "usr_mara", "gone"],
  ["they are refused while they sign out", "usr_mara", "gone"],
  ["they are refused while their account is deleted", "usr_mara", "gone"],
])("when %s and %s signs in, unsent words are %s", async (end, next, words) => {
  const device = createDevice();
  const app = await startApp(device);
  const { auth, scope, outbox, service, storage, clock } = app;
  await app.signIn("usr_mara");
  service.trouble.call({ operation: "session.SendMessage", hold: true, times: 2 });
  outbox.send("s1", "m1", "first").catch(() => {});
  scope.get(drafts).set("s1", "half");
  await clock.settle();
  // The last words have yet to be stored when the end comes.
  const stop = auth.onSignOut(() => {
    // Unsubscribes first, so that the last words are written once even if a sign-out is announced
    // again.
    stop();
    outbox.send("s1", "m2", "second").catch(() => {});
    scope.get(drafts).set("s1", "half a thought");
  });
  await ends[end](app, device);
  // Whatever the end, nothing may be left in memory, even where the words are kept on the device.
  expect(outbox.store.getState().bySession).toEqual({});
  await clock.settle();

  await app.signIn(next);
  const draft = scope.get(drafts);
  await clock.settle();
  const messages = outbox.list("s1").map(({ text, status }) => `${text} ${status}`);
  const stored = [...(await storage.keys("outbox")), ...(await storage.keys("drafts"))];
  // The stored keys differ in kind: "s1" is the session in the outbox, "usr_mara" the user in the
  // drafts.
  expect([messages, draft.get("s1"), stored]).toEqual(
    words === "there"
      ? [["first failed", "second failed"], "half a thought", ["s1", "usr_mara"]]
      : [[], "", []],
  );
});

test("what a sign-out that was cut short left on the device doesn’t pass to the next user", async () => {
  const device = createDevice();
  // Put straight into storage before the app starts, as words that no signed-in user of this app
  // has written.
  await device.storage.set("outbox", "s1", [{ clientMsgId: "m1", text: "private" }]);
  const { signIn, outbox, storage } = await startApp(device);
  await signIn("usr_jonas");
  expect([outbox.list("s1"), await storage.keys("outbox")]).toEqual([[], []]);
});

test("who can’t get a token for want of a network is told so in either language", async () => {
  const device = createDevice();
  await (await startApp(device)).signIn("usr_mara");
  const { api, network } = await startApp(device);
  network.online = false;
  // Turns the rejection into a value. The same error is then worded in both languages, so the
  // language is chosen when it is shown.
  const error = await api.call("account.GetMe").catch((thrown: unknown) => thrown);
  expect(errorText(error, "en")).toBe("No network connection. Try again later");
  expect(errorText(error, "zh")).toBe("网络不通，请稍后重试");
});

test("the socket opens for a screen that follows something, and closes with the user", async () => {
  const { signIn, realtime, auth, clock, service } = await startApp();
  await signIn("usr_mara");
  // Signing in opens no socket by itself; `open()` does.
  expect(service.hub.size).toBe(0);
  realtime.open();
  await clock.settle();
  expect(realtime.connectionStatus).toBe("open");
  await signIn("usr_jonas");
  expect(realtime.connectionStatus).toBe("open");
  await auth.signOut();
  await clock.settle();
  expect(service.hub.size).toBe(0);
});

test("without a socket it shows at once what comes of an answer, of Stop and of an edit", async () => {
  const app = await startApp(createDevice({ scenario: "busy", pace: 1 }));
  const { api, realtime, service, stores, runtime, clock } = app;
  await app.signIn("usr_mara");
  const session = service.sessions.get("usr_mara", "ses_newsletter");
  const session_id = session.id;
  const log = session.log.after(0);
  const approval_id = String(log.findLast(({ type }) => type === "approval")?.payload.approval_id);
  // The last question in the log is the message to be edited.
  const seq = log.findLast((event) => session.log.isQuestion(event.seq))?.seq ?? 0;
  const { scheduler } = runtime;
  const close = openSessionSync({ client: realtime, scheduler, stores }, session_id, 0);
  await clock.settle();
  // Blocked before the sockets are closed; the other way round, the client might connect again in
  // between.
  service.hub.blocked = true;
  service.hub.closeAll(1011);

  const edit = { session_id, seq, clientMsgId: "m1", text: "Wait for Jonas" };
  for (const press of [
    () => api.call("session.AnswerApproval", { approval_id, decision: "allow" }),
    () => api.call("session.StopTurn", { session_id }),
    () => api.call("session.EditMessage", edit),
  ]) {
    const before = session.log.after(0).length;
    await press();
    // Read before the clock moves on, so it counts what the press itself brought about.
    const after = session.log.after(0).length;
    await clock.advance(20);
    expect(after).toBeGreaterThan(before);
    // Compares a count with a sequence number, which relies on numbering from 1 without gaps:
    // after 12 events, the store must have reached 12.
    expect(stores.events.getState().bySession[session_id]?.maxSeq).toBeGreaterThanOrEqual(after);
    expect(stores.sessions.getState().byId[session_id]?.state).toBe(session.state);
  }
  close();
});
