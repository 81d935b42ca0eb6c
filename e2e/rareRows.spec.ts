import { text } from "node:stream/consumers";
import { answer, button, downloaded, write } from "./controls";
import { expect, test } from "./journey";
import { openChatAt } from "./openChatAt";

test("what an edit discarded is fetched once, and again only after a failure", async ({
  page,
  service,
}) => {
  let asked = 0;
  page.on("request", (request) => {
    if (request.method() === "GET" && /limit=50\b/.test(request.url())) asked += 1;
  });
  await openChatAt(page, "ses_swap");
  const head = button(page, "Edited · 2 earlier items discarded");
  const history = page.getByRole("group", { name: "Discarded history" });
  await expect(head).toBeVisible();
  service.trouble.call({ operation: "messaging.FetchMessages", code: "PLAN_REQUIRED" });
  await head.click();
  await expect(history).toContainText("so this message hasn’t started");
  for (let round = 0; round < 2; round += 1) {
    await head.click();
    await expect(history).toHaveCount(0);
    await head.click();
    await expect(history).toHaveText(/^Take the dark one\.The night it is/);
  }
  expect(asked).toBe(2);
});

test("a file that the agent sent can be downloaded", async ({ page }) => {
  await openChatAt(page, "ses_swap");
  const file = await downloaded(page, () =>
    page.getByRole("button", { name: "helpers.csv" }).click(),
  );
  expect(await text(await file.createReadStream())).toContain("Tomasz,10:00");
});

test("a drafted schedule outlasts a refusal, is created, and another device sees it", async ({
  page,
  service,
}) => {
  await openChatAt(page, "ses_swap");
  await expect(page.getByText(/^0 9 \* \* 1 · .+ · seed-library$/)).toBeVisible();
  const other = await page.context().newPage();
  await other.goto(page.url());
  await expect(button(other, "Create")).toBeVisible();

  await page.bringToFront();
  service.trouble.call({ operation: "schedule.ConfirmDraft", code: "PLAN_REQUIRED", hold: true });
  const sent = page.waitForRequest(/confirm-draft/);
  await answer(button(page, "Create"));
  await sent;
  await expect(button(page, "Not now")).toBeDisabled();
  await expect(async () => {
    service.trouble.release();
    await expect(page.getByText("so this message hasn’t started")).toBeVisible({ timeout: 200 });
  }).toPass();
  await answer(button(page, "Create"));
  for (const device of [page, other]) {
    await expect(device.getByText("Schedule created")).toBeVisible();
    await expect(device.getByText(/^\d+\/\d+, \d\d:\d\d( GMT\S+)?$/)).toBeVisible();
  }
});

test("a schedule that was turned down stays so", async ({ page }) => {
  await openChatAt(page, "ses_swap");
  await answer(button(page, "Not now"));
  await expect(button(page, "Create")).toHaveCount(0);
  await page.reload();
  await expect(page.getByText("Not created")).toBeVisible();
});

test("held messages wait for the plan, offer the user’s own device, and start as one", async ({
  page,
  service,
}) => {
  await openChatAt(page, "ses_held", "Ines Carvalho");
  await write(page, "Leave out the blurred ones.");
  await expect(page.getByText("so this message hasn’t started")).toHaveCount(1);
  await button(page, "Run on my device").click();
  await expect(page.getByRole("textbox").last()).toHaveValue("Leave out the blurred ones.");
  await expect(page.getByText("Ines’s laptop")).toBeVisible();

  service.plan.of("usr_ines").state = "pending";
  service.trouble.call({ operation: "billing.GetSubscription", hold: true, times: 9 });
  await page.goto("/chat/ses_held");
  // While the plan isn't known, nothing is said against it.
  await expect(page.getByText("Leave out the blurred ones.")).toBeVisible();
  await expect(page.getByText("isn’t available right now")).toHaveCount(0);
  service.trouble.clear();
  await expect(page.getByText("Setting up your cloud computer")).toBeVisible();

  service.plan.of("usr_ines").state = "none";
  await page.reload();
  await expect(button(page, "Run on my device")).toBeVisible();
  const cleared = { status: "plan_gate", plan_gate: { state: "cleared" } };
  service.sessions.append(service.sessions.get("usr_ines", "ses_held"), "status", cleared);
  await expect(page.getByText("Upgraded to Plus · starting")).toHaveCount(1);
  await expect(page.getByText("isn’t available right now")).toHaveCount(0);
});
