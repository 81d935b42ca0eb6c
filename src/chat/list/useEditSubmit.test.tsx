import { renderWithService } from "@testing/renderWithService";
import { expect, onTestFinished, test, vi } from "vitest";
import { useEditSubmit } from "./useEditSubmit";

let submit: ReturnType<typeof useEditSubmit>;

function Chat() {
  submit = useEditSubmit("ses_tides", { current: null });
  return null;
}

/** A chat whose agent works, and how often its service has taken an edit. */
async function openChat() {
  vi.useFakeTimers({ toFake: ["Date"] });
  onTestFinished(() => void vi.useRealTimers());
  const page = await renderWithService(<Chat />, { scenario: "busy" });
  const session = page.service.sessions.get("usr_mara", "ses_tides");
  page.services.stores.sessions
    .getState()
    .upsertSessions([{ ...session.record, state: "running" }]);
  const edits = () =>
    session.log.after(0).filter(({ payload }) => payload.status === "messages_superseded").length;
  const question =
    session.log.after(0).findLast(({ seq }) => session.log.isQuestion(seq))?.seq ?? 0;
  return { ...page, edits, question };
}

test("an edit isn’t sent if its turn was stopped only when the phone woke", async () => {
  const { service, settle, edits, question } = await openChat();
  service.trouble.call({ operation: "session.StopTurn", hold: true });
  const submitted = submit(question, "Keep it.").catch((error: unknown) => error);
  await settle();
  vi.setSystemTime(Date.now() + 8 * 3_600_000);
  service.trouble.release();
  expect([await submitted, edits()]).toMatchObject([{ name: "NetworkError" }, 0]);
});

test.each([
  { afterEffect: true, outcome: "is made once, and its turn isn’t stopped" },
  { afterEffect: false, outcome: "stops another turn that has begun since" },
])("an edit that got no answer can be asked for again: it $outcome", async ({ afterEffect }) => {
  const { service, settle, advance, calls, edits, question } = await openChat();
  const stops = () => calls().filter((id) => id === "session.StopTurn").length;
  service.trouble.call({ operation: "session.EditMessage", hold: true, afterEffect, cut: true });
  const submitted = submit(question, "Keep it.").catch((error: unknown) => error);
  await settle();
  await advance(30_000);
  expect(await submitted).toMatchObject({ message: "" });
  service.trouble.release();
  if (!afterEffect) {
    const session = service.sessions.get("usr_mara", "ses_tides");
    service.agent.send(session, { clientMsgId: "other", text: "From the computer" });
  }
  await submit(question, "Keep it.");
  expect([edits(), stops()]).toEqual([1, afterEffect ? 1 : 2]);
});
