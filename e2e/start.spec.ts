import { expect, test } from "./journey";

test("finds its site, and the page changes its language while it stands", async ({ page }) => {
  await page.goto("/");
  await expect(page.getByText("Connected to 127.0.0.1")).toBeVisible();
  await page.getByRole("button", { name: "简体中文" }).click();
  await expect(page.getByText("已连接到 127.0.0.1")).toBeVisible();
  await expect(page.getByText("Connected to")).toBeHidden();
});

test("says that the service can't be reached, and goes on when it can", async ({
  page,
  outage,
}) => {
  await outage.begin();
  await page.goto("/");
  await expect(page.getByText("Network connection failed")).toBeVisible();
  await outage.end();
  await page.getByRole("button", { name: "Try again" }).click();
  await expect(page.getByText("Connected to 127.0.0.1")).toBeVisible();
});

test("stands in a frame as wide as a phone on a wide window", async ({ page }) => {
  await page.setViewportSize({ width: 1280, height: 900 });
  await page.goto("/?from=mail");
  const app = page.frameLocator("iframe");
  await expect(app.getByText("Connected to 127.0.0.1")).toBeVisible();
  const frame = page.frames()[1];
  await frame?.evaluate(() => history.pushState(null, "", "/sessions"));
  await expect(page).toHaveURL(/\/sessions$/);
  expect(await frame?.evaluate(() => window.innerWidth)).toBe(412);
});
