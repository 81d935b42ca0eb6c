/*
 * Runs the side chat store in a whole test app, with a simulated service and a clock that the
 * tests advance. The tests open the side chat of one session, and most then ask something and
 * disturb what follows: lost events, held or cut replies, failures and expired chats. The results
 * are read from the store, with no view mounted. A trouble has to be set before the call or answer
 * it should hit, and the clock must move for an answer to grow.
 */
import { createDevice, startApp } from "@testing/testApp";
import { expect, test } from "vitest";
import { sideChats } from "./sideChatStore";

const LONG = 60_000;

/** A side chat of a session in "busy", in an app that nobody looks at. */
async function openSideChat() {
  const app = await startApp(createDevice({ scenario: "busy", pace: 1 }));
  await app.signIn("usr_mara");
  // The store hears events over this connection, so it is opened, and given time, before any
  // question is asked.
  app.services.realtime.open();
  await app.clock.advance(100);
  const chats = app.services.scope.get(sideChats);
  await chats.open("ses_tides");
  const turn = (at = -1) => chats.get("ses_tides")?.turns.at(at);
  return { ...app, chats, turn };
}

test("an answer grows to its end, and the session's log stays as it was", async () => {
  const { chats, turn, clock, service } = await openSideChat();
  const { log } = service.sessions.get("usr_mara", "ses_tides");
  const before = log.lastSeq;
  expect(await chats.ask("ses_tides", "What is left?")).toBe(true);
  await clock.advance(1600);
  const begun = turn()?.output ?? "";
  expect(begun).toMatch(/^This is beside/);
  // One after another.
  expect(await chats.ask("ses_tides", "And then?")).toBe(false);
  await clock.advance(LONG);
  expect(turn()).toMatchObject({ state: "completed", tool_steps: ["Read the conversation"] });
  expect(turn()?.output?.startsWith(begun)).toBe(true);
  expect(turn()?.output).toMatch(/beforehand\.$/);
  expect(log.lastSeq).toBe(before);
});

test.each(["tool", "delta", "completed"] as const)(
  "without one “%s” event the answer is still whole",
  async (omit) => {
    const { chats, turn, clock, network, service } = await openSideChat();
    // Without a "tool" or "delta" event the next one skips a number, which makes the store fetch
    // the chat. Without "completed" nothing follows, so only the check on reconnecting recovers
    // the end.
    service.sideChats.trouble = { omit };
    await chats.ask("ses_tides", "What is left?");
    await clock.advance(LONG);
    // Nothing shows that the last event is missing, until the connection has been away.
    network.online = false;
    await clock.advance(100);
    network.online = true;
    await clock.advance(LONG);
    expect(turn()).toMatchObject({ state: "completed", tool_steps: ["Read the conversation"] });
    expect(turn()?.output).toMatch(/beforehand\.$/);
  },
);

test("what is missing from an answer comes at its end, if the reply about it was too old by then", async () => {
  const { chats, turn, clock, service } = await openSideChat();
  service.sideChats.trouble = { omit: "tool" };
  // Replies to GetSideChat are held back, so the gap found in mid-answer isn't filled then.
  // `hasGap` stays set and makes the store ask once more when the end event arrives.
  service.trouble.call({
    operation: "session.GetSideChat",
    hold: true,
    code: "INTERNAL",
    times: 4,
  });
  await chats.ask("ses_tides", "What is left?");
  await clock.advance(1600);
  service.trouble.clear();
  await clock.advance(LONG);
  expect(turn()).toMatchObject({ state: "completed", tool_steps: ["Read the conversation"] });
});

test("an answer that was over before the service’s reply to the question is whole", async () => {
  const { chats, turn, clock, service } = await openSideChat();
  const operation = "session.SendSideChatMessage";
  // The service takes the question, but its reply is held. The events come before there is a
  // cursor, so they are dropped and only noted as `heardEarly`; the check after the reply then
  // fetches the finished turn.
  service.trouble.call({ operation, hold: true, afterEffect: true });
  const asked = chats.ask("ses_tides", "What is left?");
  await clock.advance(5000);
  service.trouble.release();
  await asked;
  await clock.settle();
  expect(turn()?.state).toBe("completed");
});

test("what has failed is asked again as the same message, with another attempt", async () => {
  const { chats, turn, clock, service } = await openSideChat();
  service.sideChats.trouble = { fail: "rate_limited" };
  await chats.ask("ses_tides", "What is left?");
  await clock.advance(LONG);
  const failed = turn();
  expect(failed).toMatchObject({ state: "failed", error_code: "rate_limited", attempt: 1 });
  // The retry keeps client_msg_id, so the turn is replaced in its place and the list still holds
  // one; the old error_code is removed on the way.
  if (failed) await chats.retry("ses_tides", failed);
  await clock.advance(LONG);
  expect(chats.get("ses_tides")?.turns).toEqual([
    expect.objectContaining({
      client_msg_id: failed?.client_msg_id,
      state: "completed",
      attempt: 2,
    }),
  ]);
  expect(turn()?.error_code).toBeUndefined();
});

test("when only the reply to a question was lost, asking again brings the answer that it has", async () => {
  const { chats, turn, clock, service } = await openSideChat();
  const operation = "session.SendSideChatMessage";
  service.trouble.call({ operation, cut: true, afterEffect: true });
  expect(await chats.ask("ses_tides", "What is left?")).toBe(false);
  const unsent = turn();
  await clock.advance(1600);
  // The turn still has its "local:" id, so `retry` isn't sent and the service returns the answer
  // it already has: the attempt stays 1.
  if (unsent) expect(await chats.retry("ses_tides", unsent)).toBe(true);
  await clock.advance(LONG);
  expect(chats.get("ses_tides")?.turns).toMatchObject([{ state: "completed", attempt: 1 }]);
  expect(turn()?.output).toMatch(/^This is beside.*beforehand\.$/s);
});

test("a question that the service doesn’t take stays, and stopping waits until it has one", async () => {
  const { chats, turn, clock, service } = await openSideChat();
  service.trouble.call({ operation: "session.SendSideChatMessage", code: "LIMIT_EXCEEDED" });
  expect(await chats.ask("ses_tides", "What is left?")).toBe(false);
  expect(turn()).toMatchObject({ state: "failed", input: "What is left?" });

  // Not awaited, so stop begins while the turn has only its local id. It has to wait for the reply
  // to learn the id that StopSideChat needs.
  void chats.ask("ses_tides", "And then?");
  await chats.stop("ses_tides");
  await clock.advance(LONG);
  expect(turn()?.state).toBe("stopped");
});

test("when the service has given up a side chat, the question is asked in a new one", async () => {
  const { chats, turn, clock, service } = await openSideChat();
  await chats.ask("ses_tides", "What is left?");
  await clock.advance(LONG);
  const first = chats.get("ses_tides")?.sc.side_chat_id;
  const expired = { code: "CONFLICT", details: { reason: "side_chat_expired" } };
  service.trouble.call({ operation: "session.SendSideChatMessage", ...expired });
  // On expiry the store opens a new chat under a new reference and delivers the question once
  // more. The earlier turns are kept, so the list below holds both.
  expect(await chats.ask("ses_tides", "And then?")).toBe(true);
  await clock.advance(LONG);
  expect(chats.get("ses_tides")?.sc.side_chat_id).not.toBe(first);
  expect(chats.get("ses_tides")?.turns).toMatchObject([
    { input: "What is left?", state: "completed" },
    { input: "And then?", state: "completed" },
  ]);

  // Given up in the middle of an answer, whose end then never comes.
  service.sideChats.holdAfter("delta");
  await chats.ask("ses_tides", "Why?");
  await clock.advance(LONG);
  service.trouble.call({ operation: "session.GetSideChat", ...expired });
  // This fetches only because the turn still counts as under way. The expired reply then marks it
  // as failed, so that another question can be asked.
  chats.check("ses_tides");
  await clock.settle();
  expect(turn()).toMatchObject({ input: "Why?", state: "failed" });
});

test("a user who signs in again has new side chats", async () => {
  const { chats, signIn, services } = await openSideChat();
  await signIn("usr_jonas");
  expect(chats.get("ses_tides")).toBeUndefined();
  expect(services.scope.get(sideChats)).not.toBe(chats);
});
