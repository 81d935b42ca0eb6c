import type { Page } from "@playwright/test";
import { button, message, write } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

/** The buttons in the browser's own tree for screen readers, of which Playwright makes one of its own. */
async function byEar(page: Page): Promise<string[]> {
  const browser = await page.context().newCDPSession(page);
  const { nodes } = await browser.send("Accessibility.getFullAXTree");
  const byId = new Map(nodes.map((node) => [node.nodeId, node]));
  const namesFrom = (id: string): string[] => {
    const { role, name, childIds = [] } = byId.get(id) ?? {};
    const own = role?.value === "button" ? [String(name?.value)] : [];
    return [...own, ...childIds.flatMap(namesFrom)];
  };
  return namesFrom(nodes[0]?.nodeId ?? "");
}

async function byTab(page: Page): Promise<string[]> {
  const names: string[] = [];
  await button(page, "Task summary").focus();
  for (let presses = 0; presses < 50; presses++) {
    await page.keyboard.press("Tab");
    const name = await page.evaluate(() => {
      const { activeElement } = document;
      return activeElement?.ariaLabel ?? activeElement?.textContent ?? "";
    });
    if (name === "Message") break;
    names.push(name);
  }
  return names;
}

test("a chat goes from its first words to its last, by ear and by the Tab key", async ({
  page,
}) => {
  await visit(page, "/chat/ses_tides");
  await expect(message(page)).toBeEnabled();
  await write(page, "hello");
  await expect(page.getByRole("toolbar", { name: "Response actions" })).toHaveCount(3);

  for (const way of [byEar, byTab]) {
    const met = (await way(page)).join(" | ");
    expect(met).toMatch(/The tide clock .* Worked .* Set it\. .* Worked .* hello .* Worked/);
  }
});
