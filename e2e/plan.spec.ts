import { expect, test } from "./journey";
import { visit } from "./visit";

test("the settings follow a setup until the cloud computer is there", async ({ page, service }) => {
  const plan = service.plan.of("usr_mara");
  const machines = service.machines.of("usr_mara");
  const withCloud = machines.all;
  machines.all = withCloud.filter(({ kind }) => kind !== "cloud_vm");
  plan.setUp();
  await visit(page, "/settings");
  await expect(page.getByText("Setting up your cloud computer…")).toBeVisible();
  await expect(page.getByText("Setting up", { exact: true })).toBeVisible();

  machines.all = withCloud;
  plan.activate();
  await expect(page.getByText("Cloud computer online · Frankfurt")).toBeVisible();
  await expect(page.getByText(/Setting up|Not set up/)).toHaveCount(0);
});
