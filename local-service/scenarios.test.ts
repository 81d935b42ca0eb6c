/*
 * Plays whole conversations against the local service and reads the outcome from a session's
 * state, queue and log. Some tests take a seeded session of a scenario, others add a bare one.
 * Messages go in through `service.agent`, and nothing that waits for a timer happens until the
 * test advances the clock. With `pace: 1` turns last seconds or minutes, which lets a test step in
 * halfway; without a pace 100 ms are enough for them to end.
 */
import { createClock } from "@testing/clock";
import { startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { forkSession } from "./sessions/forkSession";
import type { ServiceSession } from "./sessions/serviceSession";

/**
 * Gives the ids in log order, answered requests included, since the log keeps a request after its
 * answer.
 */
const approvalIds = ({ log }: ServiceSession) =>
  log
    .after(0)
    .flatMap(({ type, payload }) => (type === "approval" ? [`${payload.approval_id}`] : []));

test.each(["busy", "long"] as const)("the past of “%s” is in order and over", (scenario) => {
  const { service, clock } = startLocalService({ scenario });
  for (const session of service.sessions.ownedBy("usr_mara")) {
    const times = session.log.after(0).map(({ created_at }) => Date.parse(created_at));
    // `toSorted` leaves `times` alone, so this compares the log's order with the sorted one;
    // entries of the same moment pass.
    expect(times).toEqual(times.toSorted((a, b) => a - b));
    // No entry may lie in the future. A session with an empty log fails here as well, because
    // `undefined` is no number.
    expect(times.at(-1)).toBeLessThanOrEqual(clock.wall());
  }
});

test("the long task shows every kind of event that a log can hold", () => {
  const { service } = startLocalService({ scenario: "busy" });
  const log = service.sessions.get("usr_mara", "ses_seeds").log.after(0);
  // Entries with a status are known by it, such as "turn_started", and the others by their type,
  // such as "message".
  const kinds = new Set(log.map(({ type, payload }) => String(payload.status ?? type)));
  const wanted =
    "message thinking tool plan approval error turn_started turn_completed turn_stopped " +
    "run_interrupted run_failed subagents_settled approval_resolved messages_superseded " +
    "model_switched plan_gate session_regrouped timer_event schedule_draft schedule_updated " +
    "schedule_deleted egress_guard environment_waiting desktop_control_ended";
  // What remains are the missing kinds, so a failure names them.
  expect(wanted.split(" ").filter((kind) => !kinds.has(kind))).toEqual([]);
  // Steps are looked up by type, since one that carries a status would stand in the set under that
  // status.
  expect(log.some(({ type }) => type === "step")).toBe(true);
});

test("a session that waits goes on with the user’s answer, once", async () => {
  const clock = createClock();
  const { service } = startLocalService({ scenario: "busy", clock });
  const session = service.sessions.get("usr_mara", "ses_newsletter");
  const [id = ""] = approvalIds(session);
  service.agent.answer("usr_mara", id, { decision: "deny" });
  await clock.advance(100);
  expect(session.record).toMatchObject({ state: "idle", last_turn_outcome: "completed" });
  // The reply that reflects the denial is looked for one entry before the end of the log.
  expect(session.log.after(0).at(-2)?.payload.text).toContain("stays a draft");
  expect(() => service.agent.answer("usr_mara", id, { decision: "allow" })).toThrow();
});

test("of several requests each is answered once, in any order, and the last lets the turn go on", async () => {
  const { service, clock } = startLocalService({ scenario: "busy" });
  const session = service.sessions.get("usr_mara", "ses_fair");
  const answer = (id: string, userId = "usr_mara") =>
    service.agent.answer(userId, id, { decision: "allow", scope: "session" });
  // The newest request is answered first. The state is checked before each answer, so every answer
  // but the last has to leave the turn waiting.
  for (const id of approvalIds(session).toReversed()) {
    await clock.advance(100);
    expect(session.state).toBe("waiting");
    // Another user gets NOT_FOUND while the request is still open, and the attempt doesn't use it
    // up: the owner's answer on the next line goes through.
    expect(() => answer(id, "usr_jonas")).toThrow(expect.objectContaining({ code: "NOT_FOUND" }));
    answer(id);
    expect(() => answer(id)).toThrow(expect.objectContaining({ code: "CONFLICT" }));
  }
  await clock.advance(100);
  expect(session.state).toBe("idle");

  // Commands are allowed for the session now; an email is still the user's to send.
  service.agent.send(session, { text: "publish it" });
  service.agent.send(session, { text: "email the printer" });
  await clock.advance(100);
  expect(session.state).toBe("waiting");
  // The log ends with the request for the email, so "publish it" went by without stopping for one
  // of its own.
  expect(session.log.after(0).at(-1)?.payload.action).toMatchObject({ kind: "gmail_send" });
});

// The last column is the state in which the turn comes to rest. Under "full" printing no longer
// asks, but publishing, sending an email and a question to the user still do.
test.each([
  ["auto", "print the posters", "waiting"],
  ["full", "print the posters", "idle"],
  ["full", "publish it", "waiting"],
  ["full", "email the printer", "waiting"],
  ["full", "ask me something", "waiting"],
])("under “%s”, “%s” leaves the agent %s", async (permission_mode, text, state) => {
  const { service, clock } = startLocalService();
  const session = service.sessions.add("usr_mara", {
    session_id: "s1",
    state: "idle",
    permission_mode,
  });
  service.agent.send(session, { text });
  await clock.advance(100);
  expect(session.state).toBe(state);
  // Waiting has to come from exactly one request, and a turn that ran through must have made none.
  expect(approvalIds(session)).toHaveLength(state === "waiting" ? 1 : 0);
});

test("a paused queue keeps its messages until it goes on", async () => {
  const { service, clock } = startLocalService({ scenario: "busy" });
  const session = service.sessions.get("usr_mara", "ses_tides");
  // "hello" starts a turn at once, so "again" is the one that lands in the queue.
  for (const text of ["hello", "again"]) service.agent.send(session, { text });
  service.agent.pauseQueue(session, true);
  await clock.advance(100);
  // The pause doesn't stop the turn under way: it ends as usual, and only the next message is held
  // back.
  expect([session.state, session.queue.length]).toEqual(["idle", 1]);
  service.agent.pauseQueue(session, false);
  // The clock hasn't moved since the queue was released, so the waiting message must start within
  // the call itself.
  expect([session.state, session.queue.length]).toEqual(["running", 0]);
});

test("messages wait while the agent works, or steer it", async () => {
  const clock = createClock();
  const { service } = startLocalService({ clock, pace: 1 });
  const session = service.sessions.add("usr_mara", { session_id: "s1", state: "idle" });
  const { agent } = service;
  agent.send(session, { text: "fix the tests" });
  // Three seconds in, the first turn is still at work, which is what makes "queue" and "steer"
  // differ.
  await clock.advance(3000);
  expect(agent.send(session, { text: "write a letter" }, "queue").queued).toBe(true);
  expect(agent.send(session, { text: "publish it" }, "steer").queued).toBe(false);
  agent.stop(session);
  await clock.advance(120_000);
  const story = session.log.after(0).flatMap(({ type, payload }) => {
    if (type === "message" && payload.role === "user") return [payload.text];
    // A status with a reason is shown by the reason, so stopped turns read as "steered" or
    // "user_stopped".
    return type === "status" ? [payload.reason ?? payload.status] : [];
  });
  // "publish it" cuts off the first turn and starts the second, which `stop` ends. "write a
  // letter" was sent earlier but appears after that, because a queued message enters the log when
  // its turn comes.
  expect(story).toEqual([
    "fix the tests",
    "turn_started",
    "publish it",
    "steered",
    "turn_started",
    "user_stopped",
    "write a letter",
    "turn_started",
    "turn_completed",
  ]);
  // The turns that were cut off must not leave timers behind that could still write to the log.
  expect(clock.pending()).toBe(0);
});

test("an answer that a message cuts off stands before that message", async () => {
  const clock = createClock();
  const { service } = startLocalService({ clock, pace: 1 });
  const session = service.sessions.add("usr_mara", { session_id: "s1", state: "idle" });
  service.agent.send(session, { text: "hello" });
  // After six seconds the answer is partly written, so the steering message has a text to cut off.
  await clock.advance(6000);
  service.agent.send(session, { text: "publish it" }, "steer");
  const messages = session.log.after(0).filter(({ type }) => type === "message");
  // The unfinished answer has to be logged before the new message; otherwise the two user messages
  // would stand side by side.
  expect(messages.map(({ payload }) => payload.role)).toEqual(["user", "assistant", "user"]);
  service.agent.stop(session);
});

test("what waits in the queue outlives an edit that stops the turn, and goes on after it", async () => {
  const clock = createClock();
  const { service } = startLocalService({ clock, pace: 1 });
  const session = service.sessions.add("usr_mara", { session_id: "s1", state: "idle" });
  const { agent } = service;
  const attachments = [{ kind: "image", ref: "f1" }];
  agent.send(session, { text: "fix the tests", attachments });
  agent.send(session, { text: "write a letter" });
  agent.stop(session);
  await clock.advance(500);
  // The edit names the first message by its seq, 1, and gives no attachments; the expectation
  // below shows that the old ones are kept.
  agent.edit(session, 1, { text: "fix them all" });
  await clock.advance(240_000);
  const standing = session.log.page(0, 500, false).messages ?? [];
  const said = standing.filter(({ payload }) => payload.role === "user");
  // The replaced "fix the tests" is no longer among the standing messages, and the queued letter
  // follows the edited one exactly once.
  expect(said.map(({ payload }) => [payload.text, payload.attachments])).toEqual([
    ["fix them all", attachments],
    ["write a letter", undefined],
  ]);
});

test("a queued message can be sent at once or taken back, as long as the agent hasn’t it", async () => {
  const clock = createClock();
  const { service } = startLocalService({ clock, pace: 1 });
  const session = service.sessions.add("usr_mara", { session_id: "s1", state: "idle" });
  const { agent } = service;
  agent.send(session, { text: "look at the checkout" });
  // The first message keeps the agent busy, so both wait here, and their client ids are how they
  // are found again.
  for (const clientMsgId of ["a", "b"]) agent.send(session, { clientMsgId, text: "hello" });
  agent.withdraw(session, "a");
  agent.steerQueued(session, "b");
  expect(session.queue).toEqual([]);
  // The opening message has seq 1, so a later question proves that "b" reached the log and wasn't
  // merely dropped from the queue.
  expect(session.log.lastQuestion).toBeGreaterThan(1);
  // Once sent, a message can't be taken back.
  expect(() => agent.withdraw(session, "b")).toThrow();
});

test("a turn waits for its answer however long it takes; a fork keeps what came before it", async () => {
  const clock = createClock();
  const { service } = startLocalService({ clock, pace: 1 });
  const session = service.sessions.add("usr_mara", { session_id: "s1", state: "idle" });
  service.agent.send(session, { text: "look at the checkout" });
  // A whole hour passes without an answer, and the request must neither lapse nor settle itself.
  await clock.advance(3_600_000);
  expect(session.state).toBe("waiting");
  service.agent.answer("usr_mara", approvalIds(session)[0] ?? "", { decision: "allow" });
  await clock.advance(90_000);
  expect(session.record.last_turn_outcome).toBe("completed");
  const log = session.log.after(0);

  const [mara] = service.accounts.all;
  if (!mara) throw new Error("Nobody is there");
  const answer = log.findLast(({ type }) => type === "message")?.seq ?? 0;
  // This moves the original session on after `log` was read, so the fork must leave it out.
  service.agent.send(session, { text: "thanks" });
  const fork = forkSession(service, mara, session, answer);
  // The fork is asked for at the last message but reaches to the end of `log`, so the entries that
  // close that turn come along. The length can stand for a seq because entries are numbered from 1
  // without gaps.
  expect(fork.record).toMatchObject({ fork_last_seq: log.length, last_seq: log.length });
});
