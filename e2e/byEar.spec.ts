import type { Locator } from "@playwright/test";
import { acceptRisks, button } from "./controls";
import { listenTo } from "./ear";
import { expect, test } from "./journey";
import { putOff } from "./putOff";
import { TOAST_MS } from "./serveApp";
import { visit } from "./visit";

/** Goes from control to control until it comes to this one, and presses it. */
async function press(control: Locator) {
  await reach(control);
  await control.page().keyboard.press("Enter");
}

async function write(field: Locator, text: string) {
  await reach(field);
  await field.page().keyboard.type(text);
}

async function reach(control: Locator) {
  await expect(control).toBeEnabled();
  const hasFocus = () => control.evaluate((node) => node === document.activeElement);
  for (let stop = 0; stop < 100 && !(await hasFocus()); stop++) {
    await control.page().keyboard.press("Tab");
  }
  await expect(control).toBeFocused();
}

test("the main road is gone by what is said and named alone", async ({ page, service }) => {
  const TASK = "A voucher counts twice at the checkout";
  const heard = await listenTo(page);
  const expected: unknown[] = [];
  /** That work begins is left out: whether it is said depends on how long the work takes. */
  const hears = async (...words: RegExp[]) => {
    expected.push(...words.map((each) => expect.stringMatching(each)));
    await expect.poll(() => heard.filter((text) => text !== "Processing")).toEqual(expected);
  };
  const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
  const field = (name: string) => page.getByRole("textbox", { name, exact: true });
  const isOnPage = (title: string) =>
    expect(page.getByRole("main", { name: title, exact: true })).toBeFocused();

  await page.goto("/");
  const gateway = page.context().waitForEvent("page");
  await press(button("Continue with Corvane"));
  await press((await gateway).getByRole("radio", { name: "Mara Lindqvist" }));
  await isOnPage("Corvane Cloud");

  const goOn = service.agent.holdAfter("tool");
  await press(button("Ask or start a task…"));
  await write(field("What should we work on?"), TASK);
  await press(button("Start"));
  await acceptRisks(page, press);
  await isOnPage(`${TASK} · Corvane Cloud`);
  await expect(button(/^Processing/)).toBeVisible();
  goOn();
  await hears(/^Needs your OK$/);
  await press(button("Approve"));
  await hears(/^Worked for/);
  const answer = ["What went wrong", "counted its voucher twice", "Results", "billing", "Message"];
  expect(await page.ariaSnapshot()).toMatch(new RegExp(answer.join("[^]*")));

  await write(field("Message"), "Ask me something");
  await press(button("Send"));
  await hears(/^Needs your OK$/);
  const question = page.getByRole("group", { name: "Which day should the fair be on?" });
  await press(question.getByRole("button", { name: "Sunday" }));
  await expect(question.getByRole("button", { name: "Sunday", pressed: true })).toBeFocused();
  await press(button("Submit"));
  await hears(/^Worked for/);

  service.agent.holdAfter("tool");
  await write(field("Message"), "Fix the tests");
  await press(button("Send"));
  await expect.poll(() => heard.at(-1)).toBe("Processing");
  // For a moment Stop takes no press, since it has come up in the place of Send.
  await expect(async () => {
    if (await button("Stop").isVisible()) await press(button("Stop"));
    await expect(button(/^Stopped/)).toBeVisible({ timeout: 500 });
  }).toPass();
  await hears(/^Stopped · Worked for/);
  await page.goBack();
  await expect(button("Ask or start a task…")).toBeFocused();
  await hears();
});

test("what a toast tells is said once, though sheets close and open beneath it", async ({
  page,
  context,
  service,
}) => {
  await putOff(context, TOAST_MS);
  const heard = await listenTo(page);
  await visit(page, "/chat/ses_tides");
  service.trouble.call({ operation: "session.SetPermissionMode", code: "FORBIDDEN" });
  await press(button(page, "Permissions: Approve for me"));
  await press(page.getByRole("radio", { name: /^Ask for approval/ }));
  await expect(page.getByRole("alert")).toBeVisible();
  const toast = await page.getByRole("alert").innerText();
  await page.keyboard.press("Escape");
  await expect(page.getByRole("dialog")).toHaveCount(0);
  await press(button(page, "Permissions: Approve for me"));
  await expect(page.getByRole("dialog")).toBeVisible();
  await expect(page.getByRole("alert")).toHaveText(toast);
  expect(heard).toEqual([toast]);
});
