import { acceptRisks, button } from "./controls";
import { expect, test } from "./journey";
import { visit } from "./visit";

test("a project is found from home, from its card and from the menu, and starts a session", async ({
  page,
  service,
}) => {
  await visit(page, "/");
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
  await expect(page.getByRole("heading", { level: 1, name: "Which cake" })).toBeVisible();
  const cookbook = service.projects.get("usr_mara", "prj_cookbook");
  cookbook.commit("Add the honey cake", "Mara", Date.now());
  await page.goBack();
  await expect(page.getByRole("button", { name: /^Which cake/ })).toBeVisible();
  await expect(page.getByText("Add the honey cake")).toBeVisible();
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

test("a project that is deleted elsewhere while it is open says so, and takes no new session", async ({
  page,
  service,
}) => {
  const connected = page
    .waitForEvent("websocket")
    .then((socket) => socket.waitForEvent("framereceived"));
  await visit(page, "/project/prj_benches");
  await expect(button(page, "New session").first()).toBeVisible();
  // At its first connection the app asks for no projects: it has only just read them.
  await connected;
  service.projects.get("usr_mara", "prj_benches").change({ state: "deleted" });
  // A connection that was lost comes back after a pause of the client's own choosing.
  service.hub.closeAll(1011);
  await expect(page.getByText("It may have been deleted.")).toBeVisible({ timeout: 40_000 });
  await expect(button(page, "New session")).toHaveCount(0);
});

test("a project comes from a repository or begins empty, and stands in the list", async ({
  page,
  service,
}) => {
  const { connectors, projects } = service;
  const mara = connectors.of("usr_mara");
  const { grants } = mara;
  mara.grants = [];
  await visit(page, "/projects");
  await button(page, "New project").click();
  await page.getByRole("button", { name: /^From GitHub/ }).click();
  await button(page, "Connect GitHub").click();
  // Its list has come, or the sheet beneath would share the answer from before.
  await expect(page.getByText("Notion", { exact: true })).toBeVisible();
  mara.grants = grants;
  await page.goBack();

  await page.getByRole("textbox", { name: "Search repositories" }).fill("frost");
  await expect(page.getByText("bird-count")).toHaveCount(0);
  const repo = page.getByRole("button", { name: /^frost-warning/ });
  service.trouble.call({ operation: "project.CreateProject", code: "FORBIDDEN" });
  await repo.click();
  await expect(page.getByText("You don’t have permission to do this")).toBeVisible();
  await repo.dblclick();
  await expect(page).toHaveURL(/\/project\/prj_/);
  await expect(page.getByText("Start with one command")).toBeVisible();
  await page.goBack();
  await expect(repo).toBeVisible();
  const named = (name: string) => projects.ownedBy("usr_mara").filter((one) => one.name === name);
  expect(named("frost-warning")).toHaveLength(1);

  await button(page, "New project").click();
  await page.getByRole("button", { name: /^From GitHub/ }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Back" }).click();
  await page.getByRole("button", { name: /^From GitHub/ }).click();
  await page.getByRole("button", { name: "frost-warning Already added" }).click();
  await expect(page.getByText("Start with one command")).toBeVisible();
  await page.goBack();
  expect(named("frost-warning")).toHaveLength(1);

  await button(page, "New project").click();
  const empty = page.getByRole("button", { name: /^Start empty/ });
  await empty.click();
  await page.getByRole("textbox").last().fill("kites for  windy days");
  service.trouble.call({ operation: "project.CreateProject", hold: true });
  await button(page, "Create").click();
  await expect(empty).toBeDisabled();
  service.trouble.clear();
  await expect(page.getByRole("heading", { name: "kites-for-windy-days" })).toBeVisible();
  await expect(page.getByText("No commits yet")).toBeVisible();
});

test("a project that is ready after its sheet was closed opens nothing", async ({
  page,
  service,
}) => {
  await visit(page, "/new-project?step=github");
  // Home, beneath the sheet, shows by then what the account holds. Until then nothing is made.
  await expect(page.getByText("Recent")).toBeVisible();
  await expect(page.getByText("Import from GitHub")).toBeVisible();
  await expect(button(page, "Back")).toHaveCount(0);
  service.trouble.call({ operation: "project.CreateProject", hold: true });
  await page.getByRole("button", { name: /^bird-count/ }).click();
  await expect.poll(() => service.trouble.holding).toBe(1);
  await button(page, "Close").click();
  service.trouble.clear();
  await expect(page.getByRole("button", { name: /^bird-count/ })).toBeVisible();
  await expect(page).toHaveURL(/:\d+\/$/);
});

const CAT = "Ten names for a library cat";

test("a session moves into a project, and is found there", async ({ page, service }) => {
  const menuOf = async (title: string) => {
    await page.getByRole("heading", { level: 1, name: title }).getByRole("button").click();
  };
  const move = page.getByRole("menuitem", { name: "Move to project" });
  const choir = page.getByRole("button", { name: "choir", exact: true });
  await visit(page, "/chat/ses_fair");
  await menuOf("Get the spring fair ready");
  await move.click();
  await expect(page.getByText("Only idle standalone sessions can be moved")).toBeVisible();
  await expect(choir).toBeDisabled();

  await page.goto("/sessions");
  await page.getByRole("button", { name: CAT }).click({ button: "right" });
  // Created a while ago, and ready since the list of projects was read.
  service.projects.get("usr_mara", "prj_barrels").change({ state: "published" });
  await move.click();
  await expect(page.getByRole("button", { name: /^rain-barrels/ })).toBeEnabled();
  await page.getByRole("textbox", { name: "Search projects" }).fill("cho");
  await choir.click();
  await button(page, "Cancel").click();
  service.trouble.call({ operation: "session.MoveToProject", code: "CONFLICT" });
  await choir.click();
  await button(page, "Move").click();
  await expect(page.getByRole("alert")).toBeVisible();
  await choir.click();
  await button(page, "Move").click();
  await expect(page.getByText("Moved to choir")).toBeVisible();
  await expect(page.getByText("Only idle standalone")).toHaveCount(0);
  await button(page, "Done").click();

  await page.goto("/project/prj_choir");
  await page.getByRole("button", { name: CAT }).click();
  await expect(
    page.getByText("Moved to another project. New messages run in this project"),
  ).toBeVisible();
  await menuOf(CAT);
  await page.getByRole("menuitem", { name: "Project, choir" }).click();
  await expect(page.getByRole("heading", { name: "choir" })).toBeVisible();
});
