import type { LocalService } from "@local-service/localService";
import type { Frame, Page } from "@playwright/test";
import { expectAccessible } from "./accessible";
import { button } from "./controls";
import { expect, test } from "./journey";
import { openTab } from "./openTab";
import { openSettings, openSignIn } from "./signIn";
import { visit } from "./visit";

const JONAS = "Jonas Okafor";

/** Answers in that tab, which then closes by itself. */
async function answer(tab: Page, decision: string): Promise<void> {
  const closed = tab.waitForEvent("close");
  await tab.getByRole("button", { name: decision }).click();
  await closed;
}

/** The button of one connector in the list. */
const connect = (app: Page | Frame, name: string, label = "Connect") =>
  app.getByRole("button", { name: `${label} ${name}`, exact: true });

const grantsOf = (service: LocalService, userId: string) =>
  service.connectors.of(userId).grants.map(({ provider, status }) => `${provider} ${status}`);

for (const width of [412, 1280]) {
  test(`an app is connected in a tab that closes itself, in a window ${width} wide`, async ({
    page,
    service,
  }) => {
    await page.setViewportSize({ width, height: 915 });
    await page.goto("/connectors");
    const app = page.frames()[1] ?? page.mainFrame();
    const gateway = await openSignIn(page, app);
    await gateway.getByRole("button", { name: "Continue" }).click();
    await app.getByRole("button", { name: "Menu" }).waitFor();
    await page.goto("/connectors");
    const list = page.frames()[1] ?? page.mainFrame();

    const tab = await openTab(page, () => connect(list, "Linear").click());
    await expect(tab.getByText("mara@example.com")).toBeVisible();
    await expect(list.getByText("Waiting for browser…")).toBeVisible();
    await answer(tab, "Allow");
    await expect(list.getByText("Connected Linear · mara@example.com")).toHaveCount(1);
    await expect(list.getByText("Connected · mara@example.com")).toBeVisible();
    expect(grantsOf(service, "usr_mara")).toContain("linear active");
  });
}

test("from the new-session sheet to GitHub and back, with the typed text still there", async ({
  page,
  service,
}) => {
  await visit(page, "/new", JONAS);
  const field = page.getByRole("textbox", { name: "What should we work on?" });
  await field.fill("Sort the seed list");
  const repositories = async () => {
    await button(page, "No project").click();
    await page.getByRole("menuitem", { name: "Import from GitHub" }).click();
  };
  await repositories();
  await page.getByRole("menuitem", { name: "Connect GitHub" }).click();
  const tab = await openTab(page, () => connect(page, "GitHub").click());
  await answer(tab, "Allow");
  await expect(page.getByText("Connected · jonas-okafor")).toBeVisible();

  await page.goBack();
  await expect(field).toHaveValue("Sort the seed list");
  await repositories();
  await page.getByRole("menuitem", { name: "first-steps" }).click();
  await expect(button(page, "first-steps")).toBeVisible();
  expect(service.projects.ownedBy("usr_jonas").map(({ name }) => name)).toEqual(["first-steps"]);
});

test("Gmail without reading, then with it; a tool stays off; and disconnected", async ({
  page,
  service,
}) => {
  // Many pages and tabs, one after another.
  test.slow();
  await visit(page, "/", JONAS);
  await openSettings(page, JONAS);
  await button(page, "Connectors").click();
  await page.getByRole("button", { name: /^Gmail/ }).click();
  await expect(button(page, "Connect Gmail")).toBeVisible();
  await expectAccessible(page);
  const first = await openTab(page, () => button(page, "Connect Gmail").click());
  await first.getByRole("checkbox", { name: "Read your mail" }).uncheck();
  await answer(first, "Allow");
  await expect(page.getByText("Reading not granted")).toBeVisible();
  await expect(page.getByText("2 of 4 tools on")).toBeVisible();

  const second = await openTab(page, () => button(page, "Reconnect").click());
  await answer(second, "Allow");
  await expect(page.getByText("4 of 4 tools on")).toBeVisible();
  await expect(page.getByText("Reading not granted")).toHaveCount(0);

  const drafts = page.getByRole("switch", { name: "Write drafts" });
  service.connectors.of("usr_jonas").raiseRevisions();
  await drafts.click();
  await expect(page.getByText("Permissions changed on another device")).toBeVisible();
  await expect(drafts).toBeChecked();
  await drafts.click();
  await expect(page.getByText("3 of 4 tools on")).toBeVisible();
  await expect(drafts).toBeEnabled();

  // The account's page has no address of its own.
  await page.goto("/connectors");
  await page.getByRole("button", { name: /^Gmail/ }).click();
  await expect(drafts).not.toBeChecked();
  // The question comes up while a change of the tools is still being saved.
  service.trouble.call({ operation: "connector.SetConnectorTool", delayMs: 2000 });
  await drafts.click();
  await button(page, "Disconnect").click();
  await expect(page.getByText("Saving…")).toHaveCount(0);
  await button(page, "Disconnect").last().click();
  await expect(page.getByText("Disconnected Gmail")).toBeVisible();
  await expect(page.getByRole("button", { name: /^Gmail/ })).toContainText("Not connected");
});

test.describe("in Chinese", () => {
  test.use({ locale: "zh-CN" });

  test("each failure says what happened, and the next try succeeds, also without a way back", async ({
    page,
    service,
  }) => {
    test.slow();
    const { connectAttempts } = service;
    await page.goto("/");
    const gateway = await openSignIn(page, page, "Corvane");
    await gateway.getByText(JONAS).click();
    await gateway.locator("[value=continue]").click();
    await button(page, "菜单").waitFor();
    await page.goto("/connectors");
    const open = (name: string) => openTab(page, () => connect(page, name, "连接").click());

    await answer(await open("Linear"), "取消");
    await expect(page.getByText("你在授权页面取消了。")).toBeVisible();
    await expect(page.getByText("未完成")).toBeVisible();

    const { finished } = connectAttempts;
    const usual = finished.lifetimeMs;
    finished.lifetimeMs = 0;
    await answer(await open("Linear"), "允许");
    await expect(page.getByText(/^授权凭证无效或已过期/)).toBeVisible();
    finished.lifetimeMs = usual;

    const lifetime = connectAttempts.open.lifetimeMs;
    connectAttempts.open.lifetimeMs = 0;
    const opened = page.context().waitForEvent("page");
    await connect(page, "Linear", "连接").click();
    await expect(page.getByText("授权页面已过期。")).toBeVisible();
    const late = await opened;
    await expect(late.getByRole("heading", { name: "这个页面已失效" })).toBeVisible();
    await late.close();
    connectAttempts.open.lifetimeMs = lifetime;

    await answer(await open("Linear"), "允许");
    await expect(page.getByText("已连接 Linear · jonas@example.com")).toBeVisible();

    connectAttempts.nextReturn = "omitted";
    const stays = await open("GitHub");
    await stays.getByRole("button", { name: "允许" }).click();
    await expect(stays.getByRole("heading", { name: "可以回到应用了" })).toBeVisible();
    await expect(page.getByText("已连接 · jonas-okafor")).toBeVisible();
  });
});

test("the library shows each kind, and finds a server by its command", async ({ page }) => {
  await visit(page, "/integrations");
  await expect(page.getByText("Label printer")).toBeVisible();
  await expect(page.getByText("GitHub")).toHaveCount(0);
  await page.getByRole("radio", { name: "Skills" }).click();
  await expect(page.getByText("种子标签")).toBeVisible();
  await page.getByRole("radio", { name: "MCP" }).click();
  await expect(page.getByText("Tide tables")).toBeVisible();
  await page.getByRole("textbox", { name: "Search by name" }).fill("garden-planner-mcp");
  await expect(page.getByText("Tide tables")).toHaveCount(0);
  await expect(page.getByText("Garden planner")).toBeVisible();
  await page.getByRole("radio", { name: "Plugins" }).click();
  await expect(page.getByRole("textbox", { name: "Search by name" })).toHaveValue("");
});
