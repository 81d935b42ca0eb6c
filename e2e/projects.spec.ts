import { acceptRisks, button } from "./controls";
import { expect, test } from "./journey";
import { signIn } from "./signIn";
import { visit } from "./visit";

test("a project is found from home, from its card and from the menu, and starts a session", async ({
  page,
}) => {
  await page.goto("/");
  await signIn(page);
  await page.getByRole("link", { name: "See All" }).first().click();
  await page.getByRole("button", { name: /^minutes-of-the-house/ }).click();
  await expect(page).toHaveURL(/\/project\/prj_minutes$/);
  // The thirtieth entry, and none after it.
  await expect(page.getByText("2024-09.md")).toHaveCount(1);
  await expect(page.getByText("2024-11.md")).toHaveCount(0);
  await page.goBack();
  await page.goBack();

  await page.getByRole("button", { name: /^tide-clock/ }).click();
  await expect(page.getByRole("heading", { name: "tide-clock" })).toBeVisible();
  await page.goBack();
  await button(page, "Menu").click();
  await page.getByRole("button", { name: /^Projects/ }).click();
  await page.getByRole("button", { name: /^cookbook/ }).click();
  await button(page, "New session").last().click();
  await expect(page.getByRole("button", { name: /cookbook/ }).last()).toBeVisible();
  await page.getByRole("textbox").fill("Which cake keeps longest?");
  await button(page, "Start").click();
  await acceptRisks(page);
  await expect(page.getByRole("heading", { name: "Which cake" })).toBeVisible();
  await page.goBack();
  await expect(page.getByRole("button", { name: /^Which cake/ })).toBeVisible();
});

test("a link to a project survives reloads and a failing service", async ({ page, service }) => {
  await visit(page, "/project/prj_seeds");
  await expect(page.getByText("Find a jar by who gave it")).toBeVisible();
  await page.reload();
  await expect(page.getByText("jars.csv")).toBeVisible();

  // Commits and files fail apart.
  service.trouble.call({ operation: "project.ListCommits", code: "FORBIDDEN", times: 99 });
  await page.reload();
  await expect(page.getByText("Couldn’t load commits")).toBeVisible();
  await expect(page.getByText("You don’t have permission to do this")).toBeVisible();
  await expect(page.getByText("jars.csv")).toBeVisible();
  service.trouble.clear();
  await button(page, "Retry").click();
  await expect(page.getByText("Find a jar by who gave it")).toBeVisible();

  // Nobody knows yet whether the project is there.
  service.trouble.call({ operation: "project.ListProjects", status: 500, times: 9 });
  await page.reload();
  await expect(button(page, "Retry").last()).toBeVisible();
  await expect(page.getByText("Project not found")).toHaveCount(0);
  service.trouble.clear();
  await button(page, "Retry").last().click();
  await expect(page.getByText("jars.csv")).toBeVisible();

  await page.goto("/project/prj_old");
  await expect(page.getByText("It may have been deleted.")).toBeVisible();
});
