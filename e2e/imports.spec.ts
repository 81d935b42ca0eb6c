import { writeFileSync } from "node:fs";
import { samplePackage } from "@local-service/imports/packagesPage";
import type { Page } from "@playwright/test";
import { button, message, write } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

const row = (page: Page) => page.getByRole("button", { name: /\.cshare/ });

/** `meanwhile` happens after the press, while the user looks for the file. */
async function pick(page: Page, path: string, meanwhile = () => {}): Promise<void> {
  await expect(row(page)).toBeEnabled();
  const opened = page.waitForEvent("filechooser");
  await row(page).click();
  const chooser = await opened;
  meanwhile();
  await chooser.setFiles(path);
}

test("a downloaded package becomes a chat that goes on", async ({ page, served }) => {
  test.slow();
  await visit(page, "/imports");
  const offers = await page.context().newPage();
  await offers.goto(`${served.door.url}/local/packages`);
  const download = offers.waitForEvent("download");
  await offers.getByRole("link", { name: "A session in English" }).click();
  const path = test.info().outputPath((await download).suggestedFilename());
  await (await download).saveAs(path);
  await offers.close();

  await pick(page, path);
  await expect(page.getByText("Imported · 4 messages")).toBeVisible();
  await expect(page).toHaveURL(/\/chat\/ses_/);
  await expect(page.getByText(/^Then the ring stays up at any hour/)).toBeVisible();
  await write(page, "hello");
  await expect(page.getByText("hello", { exact: true })).toBeVisible();
  await expect(button(page, "Send")).toBeVisible();
  const chat = page.url();

  // The same package again leads to the same chat.
  await page.goto("/imports");
  await pick(page, path);
  const question = page.getByRole("alertdialog", { name: "This session was already imported" });
  await question.getByRole("button", { name: "Cancel" }).click();
  await expect(question).toHaveCount(0);
  await pick(page, path);
  await question.getByRole("button", { name: "Open existing chat" }).click();
  await expect(page).toHaveURL(chat);
  await expect(message(page)).toBeVisible();
  await page.goto("/sessions");
  await expect(page.getByText("Wind chimes that keep quiet at night").last()).toBeVisible();
});

test.describe("in Chinese", () => {
  test.use({ locale: "zh-CN" });

  test("each failure has its own text, and the next try is free until the day’s quota is used up", async ({
    page,
    service,
  }) => {
    test.slow();
    await visit(page, "/imports");
    const fails = async (name: string, content: string, text: string, meanwhile?: () => void) => {
      const path = test.info().outputPath(name);
      writeFileSync(path, content);
      await pick(page, path, meanwhile);
      await expect(page.getByRole("alert")).toHaveText(text);
    };
    const good = samplePackage("tea-labels.cshare") ?? "";

    await fails("notes.txt", "frogs", "只能导入 .cshare 会话包");
    await fails("empty.cshare", "", "文件是空的");
    await fails(
      "damaged.cshare",
      samplePackage("damaged.cshare") ?? "",
      "会话包已损坏，无法读取。请重新导出",
    );
    service.trouble.call({ operation: "storage.Put", status: 503 });
    await fails("tea.cshare", good, "上传失败（HTTP 503），请重新导入");
    // A browser tries again by itself when a connection that it had kept open breaks.
    service.trouble.call({ operation: "storage.Put", cut: true, times: 20 });
    await fails("tea.cshare", good, "网络错误，导入未完成，请重试");
    service.trouble.clear();

    const used = service.imports.dailyLimit - service.imports.remaining("usr_mara");
    // The page took the quota for what it was when the row was pressed.
    await fails("tea.cshare", good, "已达到今天 20 次导入的上限，请明天再试", () => {
      service.imports.dailyLimit = used;
    });
    await expect(page.getByText(`今天的 ${used} 次导入已用完，请明天再试。`)).toBeVisible();
    await expect(row(page)).toBeDisabled();
  });
});
