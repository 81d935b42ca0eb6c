import { atRest } from "./atRest";
import { button } from "./controls";
import { expect, test } from "./journey";
import { openSettings, openSignIn, signIn } from "./signIn";
import { storedData } from "./storedData";

const MARA = "Mara Lindqvist";

test("who signs in stays so after a reload, and takes everything along when signing out", async ({
  page,
  service,
}) => {
  await page.goto("/");
  await signIn(page);
  await openSettings(page);
  await page.getByRole("button", { name: "Your account" }).click();
  const name = page.getByRole("textbox", { name: "Full name" });
  await expect(name).toHaveValue(MARA);
  await page.reload();
  await expect(name).toHaveValue(MARA);

  // A message that doesn't get through is kept on the device.
  await page.route("**/v1/sessions/*/messages", (route) => route.abort());
  await page.goto("/chat/ses_tides");
  await page.getByRole("textbox", { name: "Message" }).fill("Order the tulips");
  await page.getByRole("button", { name: "Send" }).click();
  const stored = async () => (await storedData(page)).join("\n");
  await expect.poll(stored).toContain("Order the tulips");
  expect(await stored()).toContain("wb.auth.gateway-refresh.test");

  await page.goto("/settings");
  await page.getByRole("button", { name: "Sign out" }).click();
  await expect(page.getByRole("button", { name: "Continue with Corvane" })).toBeVisible();
  await expect.poll(() => service.gateway.revoked.length).toBe(1);
  const ofUser = async () =>
    (await storedData(page)).filter((entry) => !/"sealing-key"|"wb\.device\.id"/.test(entry));
  await expect.poll(ofUser).toEqual([]);
});

test("a task whose start still waits goes with its user, whoever signs in next", async ({
  page,
  service,
}) => {
  await page.goto("/");
  await signIn(page);
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  const field = page.getByRole("textbox", { name: "What should we work on?" });
  await button("Ask or start a task…").click();
  await button("Cloud computer").click();
  await page.getByRole("menuitem", { name: "Mara’s desk" }).click();
  await field.fill("Hello");
  await button("Start").click();
  await expect(page.getByRole("heading", { level: 1, name: "Hello" })).toBeVisible();
  await page.goBack();

  service.trouble.call({ operation: "machine.ListMachines", hold: true, times: 9 });
  await button("Ask or start a task…").click();
  await field.fill("Mara’s secret plan");
  await button("Start").click();
  await button("Close").click();
  await expect(field).toHaveCount(0);
  await openSettings(page);
  await button("Sign out").click();
  await signIn(page, "Leila Haddad");
  await expect(button("Menu")).toBeVisible();

  const posts: string[] = [];
  page.on("request", (request) => {
    if (request.method() === "POST") posts.push(new URL(request.url()).pathname);
  });
  const late = page.waitForResponse(/\/v1\/machines/);
  service.trouble.release();
  service.trouble.clear();
  await late;
  await openSettings(page, "Leila Haddad");
  expect(posts).not.toContain("/v1/sessions");
});

test("a second window renews the sign-in for the first one too", async ({
  page,
  context,
  service,
}) => {
  // So short that each token is renewed before it is used again.
  Object.assign(service.gateway.lifetimes, { gateway: 30, service: 60 });
  await page.goto("/");
  await signIn(page);
  await expect(page.getByRole("button", { name: "Menu" })).toBeVisible();
  const other = await context.newPage();
  await other.goto("/");
  await expect(other.getByRole("button", { name: "Menu" })).toBeVisible();
  for (const window of [page, other]) {
    const renewed = window.waitForResponse(/workbench\/token$/);
    await window.getByRole("button", { name: "Search" }).click();
    await window.getByRole("textbox").fill("tide");
    await renewed;
  }
  expect(service.gateway.revoked).toEqual([]);
});

test("a refresh token that the gateway refuses leads back to the login screen", async ({
  page,
  service,
}) => {
  await page.goto("/");
  await signIn(page);
  await expect(page.getByRole("button", { name: "Menu" })).toBeVisible();
  service.gateway.rejectAll();
  await page.reload();
  await expect(page.getByRole("button", { name: "Continue with Corvane" })).toBeVisible();
});

test("says why the gateway refuses somebody, who may then be somebody else", async ({
  page,
  service,
}) => {
  const jonas = service.accounts.find("usr_jonas");
  if (jonas) jonas.admitted = false;
  await page.goto("/");
  await signIn(page, "Jonas Okafor");
  await expect(page.getByRole("alert")).toHaveText(
    "This account doesn’t have Corvane Cloud access.",
  );
  await signIn(page);
  await openSettings(page, MARA);
});

test("a sign-in can be given up, in the app and on the gateway's page", async ({ page }) => {
  await page.goto("/");
  const begin = button(page, "Continue with Corvane");
  await begin.waitFor();
  await atRest(page, [206, 778]);
  const place = await begin.boundingBox();
  const gateway = await openSignIn(page);
  // It stays where it was pressed, so that a second press doesn't meet what cancels the first.
  await expect.poll(() => button(page, /^Signing in/).boundingBox()).toEqual(place);
  const closed = gateway.waitForEvent("close");
  await page.getByRole("button", { name: "Cancel" }).click();
  await closed;
  const again = await openSignIn(page);
  await again.getByRole("button", { name: "Cancel" }).click();
  await expect(page.getByRole("alert")).toHaveText("Authorization was declined in the browser.");
});

test.describe("through Clerk", () => {
  test.use({ loginMethod: "clerk" });

  test("the start's spinner stays until there is a screen", async ({ page }) => {
    let arrive = () => {};
    await page.route(/ClerkKitProvider/, async (route) => {
      await new Promise<void>((resolve) => {
        arrive = resolve;
      });
      await route.continue();
    });
    const asked = page.waitForRequest(/ClerkKitProvider/);
    await page.goto("/");
    await asked;
    await expect(page.getByRole("progressbar")).toBeVisible();
    arrive();
    await expect(button(page, "Continue with Google")).toBeVisible();
  });

  test("a wrong code, then none of the network: each time there is a way on", async ({
    page,
    outage,
  }) => {
    await page.goto("/");
    await page.getByRole("textbox", { name: "Email" }).fill("mara@example.com");
    await page.keyboard.press("Enter");
    const cells = page.getByRole("textbox", { name: "Verification code" });
    await expect(cells).toBeFocused();
    await page.keyboard.type("000");
    // However somebody comes back to the cells, the next digit is the next one.
    await cells.click({ position: { x: 30, y: 12 } });
    await page.keyboard.type("1");
    await expect(cells).toHaveValue("0001");
    await page.keyboard.press("Backspace");
    await page.keyboard.type("000");
    await expect(page.getByRole("alert")).toContainText("That code isn’t right.");
    await expect(cells).toHaveValue("");
    await expect(cells).toBeFocused();

    outage.begin();
    await page.keyboard.insertText("123 456");
    await expect(page.getByRole("alert")).toContainText("Network connection failed.");
    outage.end();
    await page.getByRole("button", { name: "Retry" }).click();
    await openSettings(page, MARA);
  });

  test("the screen changes its language while it stands, and keeps what was typed", async ({
    page,
  }) => {
    await page.goto("/");
    await page.getByRole("button", { name: "Sign in with password" }).click();
    await page.getByRole("textbox", { name: "Email" }).fill("mara@example.com");
    await page.getByRole("textbox", { name: "Password" }).fill("wrong");
    await page.keyboard.press("Enter");
    await expect(page.getByText("Email or password is incorrect.")).toBeVisible();
    await expect(page.getByRole("textbox", { name: "Password" })).toBeFocused();

    await page.evaluate("setLocale('zh-CN')");
    await expect(page.getByText("邮箱或密码不正确。")).toBeVisible();
    await expect(page.getByRole("textbox", { name: "邮箱" })).toHaveValue("mara@example.com");
    await expect(page.getByRole("textbox", { name: "密码" })).toHaveValue("wrong");
    await expect(page.getByText(/[a-z]{3} [a-z]{3}/i)).toHaveCount(0);
  });
});
