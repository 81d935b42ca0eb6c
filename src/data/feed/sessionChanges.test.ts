import { startApp } from "@testing/testApp";
import { expect, test } from "vitest";
import type { Session } from "@/core/contract/session";
import { archiveSession, deleteSession, renameSession, togglePin } from "./sessionChanges";
import { type ShellFeed, shellFeed } from "./shellFeed";

const session = { session_id: "s1", state: "idle", revision: 1, pinned: false, title: "Old" };
const refused = { code: "FORBIDDEN" };

/** A feed without a socket, so that only the change itself writes into the store. */
async function startFeed() {
  const { services, service, clock, signIn, calls } = await startApp();
  await signIn("usr_mara");
  service.sessions.add("usr_mara", session);
  const { sessions } = services.stores;
  const put = sessions.getState().upsertSessions;
  put([session]);
  return {
    feed: services.scope.get(shellFeed),
    api: services.api,
    service,
    clock,
    calls,
    put,
    held: () => sessions.getState().byId.s1,
    /** The next call's answer waits for `answer`. */
    hold: (failure?: typeof refused) =>
      service.trouble.call({ operation: "*", hold: true, ...failure }),
    async answer(change: Promise<unknown>) {
      await clock.settle();
      service.trouble.release();
      return change;
    },
  };
}

test("a refused change takes back only itself", async () => {
  const { feed, hold, answer, held, put } = await startFeed();
  hold(refused);
  const change = togglePin(feed, session);
  expect(held()?.pinned).toBe(true);
  put([{ ...session, pinned: true, title: "New" }]);
  await expect(answer(change)).rejects.toMatchObject(refused);
  expect(held()).toEqual({ ...session, title: "New" });
});

test.each([
  ["pinned", "refused", (feed: ShellFeed) => togglePin(feed, session)],
  ["renamed", "refused", (feed: ShellFeed) => renameSession(feed, session, "New")],
  ["deleted", "done", (feed: ShellFeed) => deleteSession(feed, session)],
])(
  "a session deleted elsewhere, unheard here, is gone once it is to be %s, which is %s",
  async (_, end, change) => {
    const { feed, service, held } = await startFeed();
    service.sessions.get("usr_mara", "s1").change({ state: "deleted" });
    const outcome = change(feed).then(
      () => "done",
      () => "refused",
    );
    expect([await outcome, held()?.state]).toEqual([end, "deleted"]);
  },
);

test("what the service told meanwhile outweighs the refusal", async () => {
  const { feed, hold, answer, held, put } = await startFeed();
  hold(refused);
  const change = archiveSession(feed, session);
  const newer = { ...session, state: "running", revision: 2 };
  put([newer]);
  await expect(answer(change)).rejects.toMatchObject(refused);
  expect(held()).toEqual(newer);
});

test.each<[Partial<Session>, (feed: ShellFeed) => Promise<unknown>]>([
  [{ pinned: true }, (feed) => togglePin(feed, session, "confirmed")],
  [{ state: "archived" }, (feed) => archiveSession(feed, session, "confirmed")],
  [{ state: "deleted" }, (feed) => deleteSession(feed, session)],
])("a change to %j that is to be confirmed shows only then", async (changed, change) => {
  const { feed, hold, answer, held } = await startFeed();
  hold(refused);
  await expect(answer(change(feed))).rejects.toMatchObject(refused);
  hold();
  const underWay = change(feed);
  expect(held()).toEqual(session);
  await answer(underWay);
  expect(held()).toEqual({ ...session, ...changed });
});

test("a session is deleted although the reply was lost", async () => {
  const { feed, service, clock, held } = await startFeed();
  service.trouble.call({ operation: "session.Delete", cut: true, afterEffect: true });
  const deletion = deleteSession(feed, session);
  await clock.advance(1000);
  await deletion;
  expect(held()?.state).toBe("deleted");
});

test("a title is sent trimmed, and only when it is another one", async () => {
  const { feed, api, held, calls } = await startFeed();
  await renameSession(feed, session, " Old ");
  await renameSession(feed, session, "  ");
  expect(calls()).toEqual([]);
  await renameSession(feed, session, " New ");
  expect(api.call).toHaveBeenCalledWith("session.Rename", {
    session_id: "s1",
    title: "New",
  });
  expect(held()?.title).toBe("New");
});
