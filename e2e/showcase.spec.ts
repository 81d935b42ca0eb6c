import { expect, test } from "./journey";
import { visit } from "./visit";

test("the showcase draws the whole kit in both skins and modes, and forgets its switches", async ({
  page,
}) => {
  await visit(page, "/");
  await expect(page.getByText("Welcome")).toBeHidden();
  await page.goto("/design-system");
  const choice = (name: string) => page.getByRole("radio", { name, exact: true }).first();
  const last = page.getByText("hn-pi", { exact: true });
  for (const skin of ["Android", "iOS"]) {
    for (const mode of ["深色", "浅色"]) {
      await choice(skin).click();
      await choice(mode).click();
      await expect(choice(skin)).toBeChecked();
      await expect(choice(mode)).toBeChecked();
      await expect(last).toBeVisible();
    }
  }
  await page.reload();
  await expect(choice("Android")).toBeChecked();
});
