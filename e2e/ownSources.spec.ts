import { mara } from "@local-service/accounts/people";
import type { LocalService } from "@local-service/localService";
import type { Page } from "@playwright/test";
import { acceptRisks, button } from "./controls";
import { expect, test } from "./journey";
import { openTab } from "./openTab";
import { visit } from "./visit";

const alert = (page: Page) => page.getByRole("alert");
/** A row or a button by how its name begins. */
const row = (page: Page, name: string) =>
  page.getByRole("button", { name: new RegExp(`^${name}`) });
const keysOf = ({ models }: LocalService) => models.of(mara.user_id).keys.all;
const accountsOf = ({ models }: LocalService) => models.of(mara.user_id).accounts.all;

/** The page in the model sheet that says what pays for Codex. */
async function openSources(page: Page) {
  await page.goto("/new");
  await row(page, "Select model").click();
  await row(page, "Harness").click();
  await page.getByRole("radio", { name: "Codex" }).click();
  await row(page, "Source").click();
  await expect(page.getByRole("radio", { name: /^Workshop server/ })).toBeVisible();
}

test.describe("an API key", () => {
  test.use({ permissions: ["clipboard-read", "clipboard-write"] });

  test("is pasted, and runs a session with a model that was added by name", async ({
    page,
    service,
  }) => {
    await visit(page, "/settings/models");
    await button(page, "Add API key").click();
    await row(page, "Choose a provider").click();
    await page.getByRole("textbox", { name: "Search providers" }).fill("vercel");
    await row(page, "Vercel AI Gateway").click();
    await page.evaluate(() => navigator.clipboard.writeText(" vck_1234567890 "));
    await button(page, "Paste").click();

    await button(page, "Add models").click();
    const search = page.getByRole("textbox", { name: "Search 300 models or add by name" });
    await search.fill("GLM-3.9");
    await button(page, "Add model glm-3.9").click();
    await search.fill("house/seed-namer-2");
    await button(page, "Add “house/seed-namer-2”").click();
    await button(page, "Back").last().click();
    await expect(page.getByText("house/seed-namer-2")).toBeVisible();
    await button(page, "Add").click();
    await expect(alert(page)).toHaveText("Added Vercel AI Gateway · 8 models");

    await openSources(page);
    await page.getByRole("radio", { name: /^Vercel AI Gateway/ }).click();
    await page.getByRole("radio", { name: "house/seed-namer-2" }).click();
    await button(page, "Done").click();
    await page.getByRole("textbox", { name: "What should we work on?" }).fill("Name the seeds");
    await button(page, "Start").click();
    await acceptRisks(page);
    await expect(page.getByRole("heading", { level: 1, name: "Name the seeds" })).toBeVisible();
    const key = keysOf(service).at(-1);
    const session = service.sessions.ownedBy(mara.user_id).at(-1)?.record;
    expect(session).toMatchObject({ model: "house/seed-namer-2", source_ref: key?.byok_id });
  });
});

test("a corrected address is asked for its models when its field is left, not when the window is", async ({
  page,
  service,
}) => {
  const address = page.getByRole("textbox", { name: "Base URL" });
  const failed = page.getByText("Couldn’t load models. Check the Base URL and API key.");
  const asked: unknown[] = [];
  page.on("request", (request) => {
    const body = request.postDataJSON();
    if (body?.api_key) asked.push(body.base_url);
  });
  await visit(page, "/settings/models");
  await button(page, "Add API key").click();
  await row(page, "Choose a provider").click();
  await row(page, "Custom").click();
  await page.getByRole("textbox", { name: "Name" }).fill("House");
  await address.fill("https://hause.example/v1");
  service.trouble.call({ operation: "account.ListByokVendorModels", code: "INVALID_ARGUMENT" });
  await page.getByRole("textbox", { name: "API key" }).fill("sk-1234567890");
  await expect(failed).toBeVisible();

  await address.fill("https://house.exam");
  // What a browser does when another window comes to the front.
  await address.evaluate((field) =>
    field.dispatchEvent(new FocusEvent("focusout", { bubbles: true })),
  );
  await address.fill("https://house.example/v1");
  await address.press("Tab");
  await expect(failed).toHaveCount(0);
  await button(page, "Add").click();
  await expect(alert(page)).toHaveText(/^Added House/);
  expect(asked.slice(0, 2)).toEqual(["https://hause.example/v1", "https://house.example/v1"]);
});

test("a stored key is edited without typing it again, and pays for nothing once it is deleted", async ({
  page,
  service,
}) => {
  const stored = () => keysOf(service).find(({ byok_id }) => byok_id === "key_gateway");
  await visit(page, "/settings/models");
  await row(page, "OpenRouter").click();
  await button(page, "Remove model mistral-large-4").press("Enter");
  await button(page, "Save").click();
  await expect(alert(page)).toHaveText("Saved");
  expect(stored()).toMatchObject({ masked_key: "…c81e", models: { length: 2 } });

  await row(page, "OpenRouter").click();
  await button(page, "Delete key").click();
  await button(page, "Delete").click();
  await expect(alert(page)).toHaveText("Deleted OpenRouter");
  await expect(row(page, "OpenRouter")).toHaveCount(0);
  await openSources(page);
  await expect(page.getByRole("radio", { name: /^OpenRouter/ })).toHaveCount(0);
});

test.describe("in Chinese", () => {
  test.use({ locale: "zh-CN" });

  test("a wrong key and a refused save say so, and leave what was typed", async ({
    page,
    service,
  }) => {
    await page.goto("/");
    const gateway = await openTab(page, () =>
      page.getByRole("button", { name: /账号登录$/ }).click(),
    );
    await gateway.getByRole("button", { name: "继续" }).click();
    await button(page, "菜单").waitFor();
    await page.goto("/settings/models");
    await button(page, "添加 API Key").click();
    await row(page, "选择 Provider").click();
    await row(page, "DeepSeek").click();
    const secret = page.getByRole("textbox", { name: "API Key" });
    await secret.fill("sk-wrong-1234");
    await expect(page.getByText("无法加载模型，请检查 Base URL 和 API Key。")).toBeVisible();
    await secret.fill("sk-right-1234");
    await expect(page.getByText("deepseek-reasoner").first()).toBeVisible();

    const operation = "account.AddByok";
    service.trouble.call({ operation, code: "LIMIT_EXCEEDED" });
    await button(page, "添加").click();
    await expect(alert(page)).toHaveText("最多可以添加 10 个 API Key");
    service.trouble.call({ operation, cut: true, times: 99 });
    await button(page, "添加").click();
    await expect(alert(page)).toHaveText("保存失败，请重试。");
    await expect(secret).toHaveValue("sk-right-1234");
    service.trouble.clear();
    await button(page, "添加").click();
    await expect(alert(page)).toHaveText("已添加 DeepSeek · 2 个模型");
  });
});

/** Agrees to the terms, and gives the tab that stands in for the provider's page. */
const agree = (page: Page) => openTab(page, () => button(page, "Agree and continue").click());

/** Authorizes there, and gives what the page says to paste. */
async function authorize(tab: Page): Promise<string> {
  await tab.getByRole("button", { name: "Authorize" }).click();
  const text = (await tab.locator("pre").textContent()) ?? "";
  await tab.close();
  return text;
}

async function paste(page: Page, title: string, text: string) {
  await page.getByRole("textbox", { name: title }).fill(text);
  await button(page, "Continue").click();
}

test("an expired subscription is connected again with a pasted address, and needs nothing more", async ({
  page,
}) => {
  await visit(page, "/settings");
  const entry = row(page, "Models & keys");
  await expect(entry).toContainText("check");
  await entry.click();
  await row(page, "ChatGPT Authorization expired").click();
  await button(page, "Reconnect").click();
  const address = await authorize(await agree(page));

  const title = "Paste the address";
  await paste(page, title, "http://localhost:1455/?code=old");
  await expect(page.getByText("That isn’t the address that the browser showed.")).toBeVisible();
  await paste(page, title, address);
  await expect(alert(page)).toHaveText("Reconnected · ChatGPT");
  await expect(button(page, "Reconnect")).toHaveCount(0);
  await button(page, "Back").last().click();
  await button(page, "Back").last().click();
  await expect(entry).not.toContainText("check");
});

test("where a sign-in can’t be followed any more, Retry stands in the place of Reconnect", async ({
  page,
  service,
}) => {
  await page.clock.install();
  await visit(page, "/settings/models");
  await row(page, "ChatGPT Authorization expired").click();
  await button(page, "Reconnect").click();
  const tab = await agree(page);
  service.trouble.call({ operation: "account.GetSubscriptionLogin", code: "FORBIDDEN", times: 5 });
  await expect(async () => {
    await page.clock.fastForward(30_000);
    await expect(button(page, "Retry")).toBeVisible({ timeout: 500 });
  }).toPass();
  await expect(button(page, "Waiting…")).toHaveCount(0);
  const address = await authorize(tab);
  await button(page, "Retry").click();
  await page.clock.fastForward(2000);
  await paste(page, "Paste the address", address);
  await expect(alert(page)).toHaveText("Reconnected · ChatGPT");
});

test("a new ChatGPT account needs a code there, is renamed, made the default and disconnected", async ({
  page,
  service,
}) => {
  await visit(page, "/settings/models");
  await button(page, "Add subscription").click();
  await button(page, "Continue with ChatGPT").click();
  const tab = await agree(page);
  const code = service.signIns.openOf(mara.user_id)?.login.user_code ?? "";
  await expect(page.getByText(code)).toBeVisible();
  await tab.getByRole("textbox").fill(code);
  await tab.getByRole("button", { name: "Authorize" }).click();
  await expect(alert(page)).toHaveText("Connected ChatGPT (2)");

  await row(page, "ChatGPT \\(2\\)").click();
  await page.getByRole("textbox", { name: "Name" }).fill("claude");
  await expect(page.getByText("Another account already uses this name")).toBeVisible();
  await page.getByRole("textbox", { name: "Name" }).fill("Night shift");
  await button(page, "Save").click();
  await expect(page.getByRole("heading", { level: 1, name: "Night shift" })).toBeVisible();
  const isDefault = page.getByRole("switch", { name: "Default account" });
  service.trouble.call({ operation: "account.GetModelConfig", hold: true, times: 99 });
  await isDefault.click();
  await expect.poll(() => service.trouble.holding).toBeGreaterThan(0);
  // It shows as on before the page knows so, and a press would only save it once more.
  await expect(isDefault).toBeDisabled();
  service.trouble.clear();
  await button(page, "Disconnect").click();
  await button(page, "Disconnect").last().click();
  await expect(alert(page)).toHaveText("Disconnected Night shift");
  await expect(row(page, "Night shift")).toHaveCount(0);
});

test("a new Claude account is connected with a pasted code, also once page and question were closed", async ({
  page,
  service,
}) => {
  await visit(page, "/settings/models");
  await button(page, "Add subscription").click();
  await row(page, "Claude").click();
  await button(page, "Continue with Claude").click();
  await (await agree(page)).close();
  const tab = await openTab(page, () => button(page, "Open in browser").click());
  const code = await authorize(tab);
  const field = page.getByRole("textbox", { name: "Paste the code" });
  await expect(field).toBeFocused();
  await page.keyboard.press("Escape");
  await expect(field).toHaveCount(0);
  await button(page, "Paste the code").click();
  await paste(page, "Paste the code", code);
  await expect(alert(page)).toHaveText("Connected Claude (2)");
  expect(accountsOf(service).map(({ name }) => name)).toContain("Claude (2)");
});

test("a sign-in that is left half-way stands in nobody's way", async ({ page, service }) => {
  const isOpen = () => service.signIns.openOf(mara.user_id) !== undefined;
  const start = async () => {
    await button(page, "Add subscription").click();
    await button(page, "Continue with ChatGPT").click();
    await (await agree(page)).close();
    expect(isOpen()).toBe(true);
  };
  await visit(page, "/settings/models");
  await start();
  await button(page, "Back").last().click();
  await expect.poll(isOpen).toBe(false);
  await start();
  // The page goes without a chance to say so.
  await page.goto("/settings/models");
  await start();
});
