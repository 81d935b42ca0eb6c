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

test("an edit that got no answer can be asked for again, and is made once", async () => {
  const { service, settle, advance, edits, question } = await openChat();
  service.trouble.call({
    operation: "session.EditMessage",
    hold: true,
    afterEffect: true,
    cut: true,
  });
  const submitted = submit(question, "Keep it.").catch((error: unknown) => error);
  await settle();
  await advance(30_000);
  expect(await submitted).toMatchObject({ message: "" });
  service.trouble.release();
  await submit(question, "Keep it.");
  expect(edits()).toBe(1);
});
