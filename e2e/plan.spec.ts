import { expect, test } from "./journey";
import { visit } from "./visit";

test("the settings follow a setup until the cloud computer is there", async ({ page, service }) => {
  const plan = service.plan.of("usr_mara");
  plan.setUp({ until: "reserving" });
  await visit(page, "/settings");
  await expect(page.getByText("Setting up your cloud computer…")).toBeVisible();
  await expect(page.getByText("Setting up", { exact: true })).toBeVisible();

  plan.activate();
  await expect(page.getByText("Cloud computer online · Frankfurt")).toBeVisible();
  await expect(page.getByText(/Setting up|Not set up/)).toHaveCount(0);
});
