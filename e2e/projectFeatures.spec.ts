import { readFile } from "node:fs/promises";
import type { Download, Page } from "@playwright/test";
import { strFromU8, unzipSync } from "fflate";
import { expectAccessible } from "./accessible";
import { button, pressUntil } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

const MARA = "usr_mara";
const REFUSED = "You don’t have permission to do this";

/** Pages beneath stay in the document. */
const shown = (page: Page, name: string | RegExp) =>
  button(page, name).filter({ visible: true }).first();

/** What a press opens in a tab of its own, after a second press if the browser has forgotten the first. */
async function outsidePage(page: Page, press: () => Promise<void>): Promise<Page> {
  const opened = page.context().waitForEvent("page");
  await press();
  button(page, "Open in browser")
    .click({ timeout: 0 })
    .catch(() => {});
  return opened;
}

test("a desk is scanned, and each folder becomes a project once", async ({ page, service }) => {
  await visit(page, "/sync");
  await page.getByText("Rediscover projects").click();
  service.trouble.call({ operation: "machine.RequestProjectScan", code: "FORBIDDEN" });
  await button(page, "Scan selected device").click();
  await expect(page.getByText(REFUSED)).toBeVisible();
  service.scans.nextEnd = { status: "failed", error_reason: "no_response" };
  await button(page, "Scan selected device").click();
  await expect(page.getByText("The device didn’t respond.")).toBeVisible();
  await button(page, "Scan selected device").click();
  await expect(page.getByText("Imported", { exact: true })).toHaveCount(1);
  await expectAccessible(page);

  service.trouble.call({ operation: "machine.RequestProjectImport", code: "PLAN_REQUIRED" });
  const one = button(page, "Import").first();
  await one.click();
  await expect(page.getByText("Get Plus to run this")).toBeVisible();
  await one.dblclick();
  await expect(page.getByText("Importing", { exact: true })).toHaveCount(1);
  await button(page, "Import new projects").click();
  await expect(page.getByText("Importing", { exact: true })).toHaveCount(7);
  await expect(button(page, "Import new projects")).toHaveCount(0);
  const imported = () =>
    service.projects.ownedBy(MARA).filter(({ dir }) => dir?.includes("/Users/mara/"));
  await expect.poll(() => imported().length).toBe(7);
  await button(page, "Open projects").click();
  for (const name of ["reading-room", "bird-table", "soup-calendar", "社区菜园"]) {
    await expect(page.getByRole("button", { name: new RegExp(`^${name}`) })).toHaveCount(1);
  }
});

test("a project's folders, texts, pictures and sites are found from its page", async ({
  page,
  service,
}) => {
  await visit(page, "/project/prj_seeds");
  // The page begins with what was pressed.
  service.trouble.call({ operation: "project.ListFiles", skip: 1, delayMs: 300 });
  await shown(page, /^README.md/).click();
  await expect(page.getByText("Website port 5173")).toBeVisible();
  await expect(page.getByText("one very tired notebook")).toBeInViewport();
  await expectAccessible(page);
  await button(page, "Back").last().click();
  await shown(page, /^labels/).click();
  await expect(page.getByText("Only the first entries are shown")).toHaveCount(1);
  // Its text stands below two hundred rows.
  await shown(page, /^jar-001/).click();
  await expect(page.getByText("Bring back what you can.")).toBeInViewport();
  await shown(page, "..").click();
  await shown(page, /^notes/).click();
  await shown(page, /^种子记录.md/).click();
  await expect(page.getByText("甜豌豆泡一夜再种")).toBeVisible();
  await shown(page, /^plant-names.txt/).click();
  await expect(page.getByText(/cultivar 0001[\s\S]*\n…$/)).toBeVisible();

  // A folder that can't be listed doesn't pass for the one before.
  service.trouble.call({ operation: "project.ListFiles", code: "FORBIDDEN" });
  await shown(page, "..").click();
  await expect(shown(page, REFUSED)).toBeVisible();
  await expect(shown(page, /^plant-names.txt/)).toHaveCount(0);
  await shown(page, REFUSED).click();
  await expect(shown(page, /^packet.svg/)).toBeVisible();

  const picture = await outsidePage(page, () => shown(page, /^packet.svg/).click());
  await expect(picture).toHaveURL(/\.localhost:\d+\/packet.svg$/);
  const site = await outsidePage(page, () => shown(page, "Open preview").click());
  await expect(site.getByRole("button", { name: "Search" })).toBeVisible();
});

test("a link shows the site until it is revoked", async ({ page, context, service }) => {
  await context.grantPermissions(["clipboard-read", "clipboard-write"]);
  await visit(page, "/project/prj_seeds");
  await button(page, "My shares").click();
  await expect(page.getByText("Taken down")).toBeVisible();
  const days = page.getByRole("textbox", { name: "Expires in (1–30 days)" });
  await days.fill("31");
  await expect(page.getByText("Enter a whole number from 1 to 30.")).toBeVisible();
  await expect(button(page, "Create link")).toBeDisabled();
  await days.fill("3");
  await page.getByRole("button", { name: /^Website port/ }).click();
  await page.getByRole("menuitem", { name: "6006" }).click();
  service.trouble.call({ operation: "preview.CreateShare", code: "FORBIDDEN" });
  await button(page, "Create link").click();
  await expect(page.getByText(REFUSED)).toBeVisible();
  await button(page, "Create link").click();
  await expect(page.getByText("3 days left")).toBeVisible();
  await expectAccessible(page);
  await button(page, "Copy").click();
  await expect(page.getByText("Link copied")).toBeVisible();
  const link = await page.evaluate(() => navigator.clipboard.readText());
  const guest = await context.newPage();
  await guest.goto(link);
  await expect(guest.getByText("Colours of the packets")).toBeVisible();

  await button(page, "Revoke").first().click();
  await pressUntil(
    page.getByRole("alertdialog").getByRole("button", { name: "Revoke" }),
    page.getByText("Revoked").nth(1),
  );
  await expect(button(page, "Copy")).toBeDisabled();
  await guest.reload();
  await expect(guest.getByText("This link is revoked.")).toBeVisible();

  // Another visit to the page no longer knows the link.
  await page.goBack();
  await button(page, "My shares").click();
  await expect(page.getByText("Links are shown only when created.")).toBeVisible();
  await expect(button(page, "Copy")).toHaveCount(0);
});

test("an export goes on while its page is left, and holds the project's files", async ({
  page,
  service,
}) => {
  await visit(page, "/project/prj_seeds");
  await button(page, "Export project").click();
  await expect(page.getByText("Export seed-library?")).toBeVisible();
  service.projectExports.nextEnd = "failed";
  await button(page, "Confirm export").click();
  await expect(page.getByText("The cloud computer’s disk is full.")).toBeVisible();
  service.trouble.call({ operation: "project.GetProjectExport", hold: true, times: 99 });
  await button(page, "Pack again").click();
  await expect(page.getByText("Packing…")).toBeVisible();
  await page.goBack();
  await expect(page.getByText("jars.csv")).toBeVisible();
  service.trouble.clear();
  await button(page, "Export project").click();
  await expect(page.getByText("Export is ready")).toBeVisible();
  await expectAccessible(page);

  // The tab that the link opens goes as soon as the browser sees that there is nothing to show.
  const download = new Promise<Download>((resolve) => {
    page.on("download", resolve);
    page.context().on("page", (tab) => tab.on("download", resolve));
  });
  await button(page, "Download ZIP").click();
  const file = await download;
  expect(file.suggestedFilename()).toBe("seed-library.zip");
  const files = unzipSync(await readFile(await file.path()));
  expect(strFromU8(files["notes/种子记录.md"] ?? new Uint8Array())).toContain("甜豌豆");
  expect(Object.keys(files).filter((path) => /\.env|node_modules/.test(path))).toEqual([]);
  await expect(page.getByText("Download started")).toBeVisible();

  // The package stays as it was packed, whatever the project has become.
  await expect(page.getByText(/^Packed \d\d:\d\d · /)).toBeVisible();
  service.projectExports.nextEnd = "expired";
  await button(page, "Pack again").click();
  await expect(page.getByText("Download link expired")).toBeVisible();
});
