import { button } from "./controls";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";

test("a link to a chat whose id every object has as a name reads like any unknown chat", async ({
  page,
}) => {
  await openChatAt(page, "nope");
  await expect(button(page, "Retry")).toBeVisible();
  const unknown = await page.locator("body").innerText();
  for (const id of ["constructor", "__proto__", "toString"]) {
    await page.goto(`/chat/${id}`);
    await expect(button(page, "Retry")).toBeVisible();
    await expect(page.locator("body")).toHaveText(unknown, { useInnerText: true });
  }
});

test("events with wrong values leave a chat its rows, live and after a reload", async ({
  page,
  service,
}) => {
  const session = service.sessions.add("usr_mara", { session_id: "ses_odd", state: "idle" });
  const say = (role: string, text: string) =>
    service.sessions.append(session, "message", { role, text });
  say("user", "Is the printer online?");
  await openChatAt(page, "ses_odd");
  await expect(page.getByText("Is the printer online?")).toBeVisible();

  service.sessions.append(session, "status", {
    status: "egress_guard",
    egress_guard: { kind: "blocked", targets: [{ addr: null }] },
  });
  say("assistant", "I can’t reach it from here.");
  service.sessions.append(session, "error", {
    code: { toString: 1 },
    message: "The scan broke off.",
  });
  say("user", "Then leave it.");

  const expectAllRows = async () => {
    for (const text of [
      "Is the printer online?",
      "Blocked access to private or metadata addresses",
      "I can’t reach it from here.",
      "The scan broke off.",
      "Then leave it.",
    ]) {
      await expect(page.getByText(text)).toBeVisible();
    }
  };
  await expectAllRows();
  await page.reload();
  await expectAllRows();
});
