import { expect, test, vi } from "vitest";
import type { Session } from "@/core/contract/session";
import { createSessionsStore } from "@/core/stores/sessionsStore";
import { archiveSession, renameSession, togglePin } from "./sessionChanges";
import { ShellFeed } from "./shellFeed";

/** A feed whose service answers when the test says so. */
function startFeed(session: Session) {
  const sessions = createSessionsStore();
  sessions.getState().upsertSessions([session]);
  const answers: ((reply: Error | object) => void)[] = [];
  const call = vi.fn(
    () =>
      new Promise<never>((resolve, reject) => {
        answers.push((reply) => (reply instanceof Error ? reject(reply) : resolve(reply as never)));
      }),
  );
  const realtime = {
    onAnySessionState: () => () => {},
    onUserEvent: () => () => {},
    onStatusChange: () => () => {},
    subscribeProjects: () => {},
  };
  const feed = new ShellFeed({ api: { call }, stores: { sessions }, realtime } as never);
  const held = () => sessions.getState().byId.s1;
  return { feed, call, answers, held, put: sessions.getState().upsertSessions };
}

const session = { session_id: "s1", state: "idle", revision: 3, pinned: false, title: "Old" };
const refused = new Error("refused");

test("a refused change takes back only itself", async () => {
  const { feed, answers, held, put } = startFeed(session);
  const change = togglePin(feed, session);
  expect(held()?.pinned).toBe(true);
  put([{ ...session, pinned: true, title: "New" }]);
  answers[0]?.(refused);
  await expect(change).rejects.toBe(refused);
  expect(held()).toEqual({ ...session, title: "New" });
});

test("what the service told meanwhile outweighs the refusal", async () => {
  const { feed, answers, held, put } = startFeed(session);
  const change = archiveSession(feed, session);
  const newer = { ...session, state: "running", revision: 4 };
  put([newer]);
  answers[0]?.(refused);
  await expect(change).rejects.toBe(refused);
  expect(held()).toEqual(newer);
});

test("a title is sent trimmed, and only when it is another one", async () => {
  const { feed, call, answers, held } = startFeed(session);
  await renameSession(feed, session, " Old ");
  await renameSession(feed, session, "  ");
  expect(call).not.toHaveBeenCalled();
  const renamed = renameSession(feed, session, " New ");
  expect(call).toHaveBeenCalledWith("session.Rename", { session_id: "s1", title: "New" });
  answers[0]?.({ ...session, title: "New", revision: 4 });
  await renamed;
  expect(held()?.title).toBe("New");
});
