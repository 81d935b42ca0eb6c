import type { Page } from "@playwright/test";
import { acceptRisks, button, write } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

const UNREADABLE = /The service returned a response we couldn’t read/;
const TIDES = "Why the tide clock is late";

/**
 * Lets the service do what is asked under this method and path, and gives the app what `change`
 * makes of its reply. Returns the requests so far.
 */
async function changeReplies<Reply>(page: Page, route: string, change: (reply: Reply) => unknown) {
  const [method, path] = route.split(" ");
  const asked: string[] = [];
  await page.route(
    ({ pathname }) => pathname === path,
    async (call) => {
      if (call.request().method() !== method) return call.fallback();
      asked.push(call.request().url());
      const response = await call.fetch();
      await call.fulfill({ response, body: JSON.stringify(change(await response.json())) });
    },
  );
  return asked;
}

test("home stands when the list of projects is missing from its reply", async ({ page }) => {
  await changeReplies(page, "GET /v1/projects", () => ({}));
  await visit(page, "/");
  await expect(button(page, "Retry")).toHaveCount(0);
  await page.getByRole("button", { name: TIDES }).click();
  await expect(page.getByRole("heading", { level: 1, name: TIDES })).toBeVisible();
});

test("a history without its list is an empty one, and the chat goes on", async ({
  page,
  service,
}) => {
  const session = service.sessions.add("usr_mara", { session_id: "ses_bare", state: "idle" });
  const asked = await changeReplies(page, "GET /v1/sessions/ses_bare/messages", () => ({}));
  await visit(page, "/chat/ses_bare");
  await expect.poll(() => asked.length).toBeGreaterThan(0);
  service.sessions.append(session, "message", { role: "user", text: "Is anybody there?" });
  await expect(page.getByText("Is anybody there?")).toBeVisible();
  const settled = asked.length;
  // Longer than the first waits between tries of a history that failed.
  await page.waitForTimeout(3000);
  expect(asked).toHaveLength(settled);
});

test("a message answered with a list fails in plain words, and can be sent again", async ({
  page,
}) => {
  await visit(page, "/chat/ses_tides");
  await page.route(
    "**/v1/sessions/ses_tides/messages",
    (call) => call.fulfill({ body: "[]", headers: { "Access-Control-Allow-Origin": "*" } }),
    { times: 1 },
  );
  await write(page, "And at neap tide?");
  await expect(page.getByText(UNREADABLE)).toBeVisible();
  await button(page, "Retry").click();
  await expect(page.getByText(UNREADABLE)).toHaveCount(0);
  await expect(page.getByText("And at neap tide?", { exact: true })).toHaveCount(1);
});

test("a source whose models are null has none, and the others can be chosen", async ({ page }) => {
  type Choices = { groups: { source: string }[] };
  await changeReplies<Choices>(page, "GET /v1/catalog/model-choices", ({ groups, ...rest }) => ({
    ...rest,
    groups: [{ source: "user_api_key", label: "Bare key", models: null }, ...groups],
  }));
  await visit(page, "/chat/ses_tides");
  await button(page, "Select model: Sonnet 5 · Medium").click();
  await page.getByRole("button", { name: /^Source/ }).click();
  await expect(page.getByRole("radio", { name: /^Bare key/ })).toBeDisabled();
  await page.getByRole("radio", { name: /^Claude/ }).click();
  await expect(page.getByText("Uses your Claude Pro subscription.")).toBeVisible();
});

test("a new session that comes without its id opens no chat, and isn't made twice", async ({
  page,
  service,
}) => {
  const count = () => service.sessions.ownedBy("usr_mara").length;
  const before = count();
  const asked = await changeReplies(page, "POST /v1/sessions", (reply): unknown =>
    asked.length === 1 ? {} : reply,
  );
  await visit(page, "/new");
  await page.getByRole("textbox", { name: "What should we work on?" }).fill("Count the seeds");
  await button(page, "Start").click();
  await acceptRisks(page);
  await expect(page.getByText(UNREADABLE)).toBeVisible();
  await button(page, "Start").click();
  await expect(page.getByRole("heading", { level: 1, name: "Count the seeds" })).toBeVisible();
  expect(count()).toBe(before + 1);
});
