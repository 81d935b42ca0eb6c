import { readFileSync } from "node:fs";
import type { LocalService } from "@local-service/localService";
import type { Page } from "@playwright/test";
import { acceptRisks, answer, button, message, pressUntil } from "./controls";
import { expect, test } from "./journey";
import { openSignIn } from "./signIn";
import { storedData } from "./storedData";
import { visit } from "./visit";

const photo = { name: "shelf.png", mimeType: "image/png", buffer: readFileSync("assets/icon.png") };

const row = (page: Page, name: string) => page.getByRole("menuitem", { name });
const sheet = (page: Page) => page.getByRole("dialog", { name: "New session" });
const chip = (page: Page, name: string) => sheet(page).getByRole("button", { name });
const field = (page: Page) => page.getByRole("textbox", { name: "What should we work on?" });

/** Gives the records of the sessions that are made from now on. */
function watchSessions({ sessions }: LocalService) {
  const before = sessions.ownedBy("usr_mara").length;
  return () =>
    sessions
      .ownedBy("usr_mara")
      .slice(before)
      .map(({ record }) => record);
}

async function openSheet(page: Page, person?: string) {
  await visit(page, "/", person);
  await button(page, "Ask or start a task…").click();
  await expect(field(page)).toBeFocused();
}

async function pick(page: Page, chipName: string, rowName: string) {
  await chip(page, chipName).click();
  await row(page, rowName).click();
}

async function attachPhoto(page: Page) {
  await chip(page, "Attach").click();
  const chooser = page.waitForEvent("filechooser");
  await row(page, "Photo Library").click();
  await (await chooser).setFiles(photo);
  await expect(chip(page, "Remove shelf.png")).toBeInViewport();
}

const start = (page: Page) => sheet(page).getByRole("button", { name: "Start", exact: true });

test("the main road: start with a picture, a project and a model, follow, answer, come back", async ({
  page,
  service,
}) => {
  const started = watchSessions(service);
  await openSheet(page);
  await expect(start(page)).toBeDisabled();
  await field(page).fill("Publish the new shelf");
  await attachPhoto(page);
  await pick(page, "No project", "seed-library");
  await chip(page, "Select model: claude-sonnet-5").click();
  await page.getByRole("radio", { name: "Opus 5" }).click();
  await button(page, "Done").click();
  await expect(chip(page, "Select model: claude-opus-5")).toBeVisible();
  await expect(chip(page, "Permissions: Full access")).toBeVisible();

  await start(page).click();
  await pressUntil(button(page, "Cancel"), field(page));
  await expect(field(page)).toHaveValue("Publish the new shelf");
  expect(started()).toEqual([]);
  await start(page).click();
  await acceptRisks(page);

  await expect(
    page.getByRole("heading", { level: 1, name: "Publish the new shelf" }),
  ).toBeVisible();
  await expect(sheet(page)).toHaveCount(0);
  expect(started()).toMatchObject([
    {
      project_id: "prj_seeds",
      tool_exec_site: "cloud",
      model: "claude-opus-5",
      permission_mode: "full",
    },
  ]);
  const [upload] = service.attachments.ownedBy("usr_mara").filter((a) => a.name === photo.name);
  expect(upload?.bytes).toEqual(photo.buffer);
  await expect(page.getByRole("button", { name: "shelf.png" })).toBeVisible();

  await answer(button(page, "Approve"));
  await expect(page.getByText("It’s live.")).toBeVisible();

  await page.goBack();
  await expect(page.getByText("Publish the new shelf")).toHaveCount(1);
  await page.reload();
  await page.getByText("Publish the new shelf").click();
  await expect(page.getByText("It’s live.")).toBeVisible();

  await page.goBack();
  await button(page, "Ask or start a task…").click();
  await expect(chip(page, "seed-library")).toBeVisible();
  await expect(chip(page, "Select model: claude-opus-5")).toBeVisible();
  await field(page).fill("Hello again");
  await start(page).click();
  await expect(page.getByRole("heading", { level: 1, name: "Hello again" })).toBeVisible();
});

test("a first message that wasn’t sent waits with its files, and says when one is lost", async ({
  page,
}) => {
  await openSheet(page);
  await field(page).fill("What is on this shelf?");
  await attachPhoto(page);
  await page.goBack();
  await button(page, "Ask or start a task…").click();
  await expect(chip(page, "Remove shelf.png")).toBeVisible();
  await expect.poll(async () => (await storedData(page)).join()).toContain(photo.name);
  // The browser’s copy of a picked file goes with the page.
  await page.reload();
  await expect(chip(page, "Remove shelf.png")).toBeVisible();
  await start(page).click();
  await acceptRisks(page);
  await expect(page.getByText("Couldn’t read the file")).toBeVisible();
  await expect(field(page)).toHaveValue("What is on this shelf?");
  await chip(page, "Remove shelf.png").click();
  await start(page).click();
  await expect(
    page.getByRole("heading", { level: 1, name: "What is on this shelf?" }),
  ).toBeVisible();
});

test("after a failure the next press makes no second session and uploads nothing twice", async ({
  page,
  service,
}) => {
  const started = watchSessions(service);
  await openSheet(page);
  await field(page).fill("What is on this shelf?");
  await attachPhoto(page);
  await pick(page, "No project", "cookbook");
  const puts: string[] = [];
  page.on("request", (request) => request.method() === "PUT" && puts.push(request.url()));

  service.trouble.call({ operation: "session.SendMessage", code: "INTERNAL" });
  await start(page).click();
  await acceptRisks(page);
  await expect(page.getByText("Something went wrong")).toBeVisible();
  await expect(field(page)).toHaveValue("What is on this shelf?");
  expect([started().length, puts.length]).toEqual([1, 1]);
  // The session has its place, model and permissions: no chip may promise others.
  for (const name of ["Cloud computer", "cookbook", "Permissions", "Select model"]) {
    await expect(chip(page, name)).toBeDisabled();
  }

  await start(page).click();
  await expect(
    page.getByRole("heading", { level: 1, name: "What is on this shelf?" }),
  ).toBeVisible();
  await expect(page.getByRole("button", { name: "shelf.png" })).toBeVisible();
  expect([started().length, puts.length]).toEqual([1, 1]);
});

test("a sheet that is closed while it sends still sends, and leaves the page beneath alone", async ({
  page,
  service,
}) => {
  const started = watchSessions(service);
  await visit(page, "/");
  await page.getByRole("link", { name: "See All" }).last().click();
  await button(page, "New session").click();
  await field(page).fill("Count the chairs");
  await pick(page, "Cloud computer", "Mara’s desk");
  await chip(page, "Permissions").click();
  await page.getByRole("radio", { name: "Ask for approval" }).click();
  await expect(chip(page, "Permissions: Ask for approval")).toBeVisible();

  service.trouble.call({ operation: "session.CreateSession", hold: true });
  await start(page).click();
  await expect(start(page)).toHaveAttribute("aria-busy", "true");
  await expect(field(page)).not.toBeEditable();
  await button(page, "Close").click();
  await expect(sheet(page)).toHaveCount(0);
  service.trouble.clear();

  await expect(page.getByRole("button", { name: /^Count the chairs/ }).last()).toBeVisible();
  await expect(page).toHaveURL(/\/sessions$/);
  expect(started()).toMatchObject([{ exec_machine_id: "mch_desk", permission_mode: "ask" }]);
});

test("a message that gets through late leaves the choices of the next sheet alone", async ({
  page,
  service,
}) => {
  await openSheet(page);
  await field(page).fill("Count the chairs");
  await pick(page, "Cloud computer", "Mara’s desk");
  service.trouble.call({ operation: "session.SendMessage", hold: true });
  await start(page).click();
  await button(page, "Close").click();

  await button(page, "Ask or start a task…").click();
  await chip(page, "Permissions").click();
  await page.getByRole("radio", { name: "Ask for approval" }).click();
  await expect(chip(page, "Permissions: Ask for approval")).toBeVisible();
  const answered = page.waitForResponse(
    (response) => response.request().postData()?.includes("Count the chairs") === true,
  );
  service.trouble.clear();
  await (await answered).finished();

  await field(page).fill("Stack the chairs");
  await start(page).click();
  await expect(page.getByRole("heading", { level: 1, name: "Stack the chairs" })).toBeVisible();
  expect(service.sessions.ownedBy("usr_mara").at(-1)?.record.permission_mode).toBe("ask");
});

test("what was begun is there after a reload, until it is sent or the user signs out", async ({
  page,
}) => {
  const stored = async (text: string) =>
    (await storedData(page)).filter((entry) => entry.includes(text)).length;
  await openSheet(page);
  await field(page).fill("Count the ch");
  await expect.poll(() => stored("Count the ch")).toBe(1);
  await page.reload();
  await expect(field(page)).toHaveValue("Count the ch");
  await button(page, "Close").click();
  await button(page, "Ask or start a task…").click();
  await field(page).fill("Count the chairs");
  await pick(page, "Cloud computer", "Mara’s desk");
  await start(page).click();
  await expect(page.getByRole("heading", { level: 1, name: "Count the chairs" })).toBeVisible();

  await message(page).fill("And the tab");
  await expect.poll(() => stored("And the tab")).toBe(1);
  await page.reload();
  await expect(message(page)).toHaveValue("And the tab");

  await page.goto("/new");
  await expect(field(page)).toHaveValue("");
  await page.goto("/settings");
  await button(page, "Sign out").click();
  await page.getByRole("button", { name: /^Continue with/ }).waitFor();
  await expect.poll(() => stored("And the tab")).toBe(0);
});

test("a session on the user’s own computer is marked as such, and counts among those that run", async ({
  page,
  service,
}) => {
  await openSheet(page);
  await chip(page, "Cloud computer").click();
  await expect(row(page, "Shed")).toContainText("Device offline");
  service.machines.of("usr_mara").change({ machine_id: "mch_shed", status: "online" });
  await chip(page, "Cloud computer").click();
  await pick(page, "Cloud computer", "Shed");

  const mode = (name: string) => page.getByRole("radio", { name });
  await chip(page, "Permissions").click();
  await expect(mode("Full access")).toHaveText(/^Full access.* file access on this device$/);
  await mode("Ask for approval").click();
  await field(page).fill("Count the chairs");
  await start(page).click();
  await expect(
    page.getByRole("heading", { level: 1, name: "Count the chairs" }).getByText("Shed"),
  ).toBeVisible();

  const session = (id = "") => service.sessions.get("usr_mara", id);
  const { session_id } = service.sessions.ownedBy("usr_mara").at(-1)?.record ?? {};
  await expect.poll(() => session(session_id).state).toBe("idle");
  for (const id of [session_id, "ses_tides"]) {
    service.sessions.change(session(id), { state: "running" });
  }
  await page.goto("/");
  await expect(button(page, "Cloud computer · 2")).toBeVisible();
  await button(page, "Menu").click();
  const icon = (title: string) =>
    page.getByRole("button", { name: title }).locator("path").first().getAttribute("d");
  expect(await icon("Count the chairs")).not.toBe(await icon("Why the tide clock is late"));
});

const REASONS = [
  {
    locale: "en-US",
    open: "Ask or start a task…",
    noProject: "No project",
    start: "Start",
    folders: ["weather-log, Device offline", "thesis, The device this project is on was removed"],
    hosts: [
      "Cloud computer, This project is only on a device and can’t run on the cloud computer",
      "Mara’s desk, This project is not on this device",
      "Shed, Device offline",
      "cellar-server, Execution disabled",
    ],
    line: "Device offline. Try again when it’s back online.",
  },
  {
    locale: "zh-CN",
    open: "提问或开始任务…",
    noProject: "无项目",
    start: "开始",
    folders: ["weather-log, 设备离线", "thesis, 这个项目所在的设备已被移除"],
    hosts: [
      "云主机, 这个项目只在设备上，无法在云主机上运行",
      "Mara’s desk, 这个项目不在这台设备上",
      "Shed, 设备离线",
      "cellar-server, 已关闭执行",
    ],
    line: "设备离线，请等它上线后再试。",
  },
];

for (const texts of REASONS) {
  test.describe(texts.locale, () => {
    test.use({ locale: texts.locale });

    test("beside a place that can't take the session stands why, to its last word", async ({
      page,
    }) => {
      const expectWhole = async (name: string) => {
        const reason = row(page, name).getByText(name.slice(name.indexOf(", ") + 2));
        const cutOff = await reason.evaluate(
          (text) =>
            text.scrollWidth > text.clientWidth || text.scrollHeight > text.clientHeight + 1,
        );
        expect(cutOff, name).toBe(false);
      };
      await page.goto("/");
      const gateway = await openSignIn(page, page, "Corvane");
      await gateway.locator("[value=continue]").click();
      await button(page, texts.open).click();
      await page.getByRole("textbox").fill("Hello");
      await button(page, texts.noProject).click();
      for (const name of texts.folders) await expectWhole(name);
      await expect(row(page, "thesis")).toBeDisabled();
      await row(page, "weather-log").click();

      await expect(page.getByRole("alert")).toHaveText(texts.line);
      await expect(button(page, texts.start)).toBeDisabled();
      await button(page, "Shed").click();
      for (const name of texts.hosts) await expectWhole(name);
      await expect(page.getByRole("menuitem")).toHaveCount(texts.hosts.length);
    });
  });
}

test("a project is made on the way, from a repository or from nothing", async ({
  page,
  service,
}) => {
  await openSheet(page);
  service.trouble.call({ operation: "connector.ListGithubRepos", code: "INTERNAL" });
  await pick(page, "No project", "Import from GitHub");
  await row(page, "Retry").click();
  await row(page, "Tide-Clock, Already added").click();

  await pick(page, "tide-clock", "Import from GitHub");
  await page.keyboard.press("Escape");
  await row(page, "Import from GitHub").click();
  await row(page, "Load more").click();
  service.trouble.call({ operation: "project.CreateProject", hold: true });
  await row(page, "yearbook-2002").click();
  await expect(row(page, "yearbook-2003")).toBeDisabled();
  // Whoever writes on meanwhile starts there too, and not before it is made.
  await field(page).fill("Who is in it?");
  await expect(page.getByRole("menu")).toHaveCount(0);
  await expect(start(page)).toBeDisabled();
  service.trouble.clear();
  await expect(page.getByText("Cloning to the cloud computer · town-archive/")).toBeVisible();

  await pick(page, "yearbook-2002", "Start empty");
  await page.getByRole("textbox", { name: "New empty project" }).fill("  bee hotel ");
  await button(page, "Create").click();
  await chip(page, "bee-hotel").click();
  await page.keyboard.press("Escape");
  await expect(start(page)).toBeEnabled();
  await expect(page.getByRole("menu")).toHaveCount(0);
  await expect(sheet(page)).toBeVisible();
  const names = service.projects.ownedBy("usr_mara").map(({ name }) => name);
  expect(names.slice(names.indexOf("first-try") + 1)).toEqual(["yearbook-2002", "bee-hotel"]);
});

test("an account with nothing is offered no devices, and can start", async ({ page }) => {
  await openSheet(page, "Jonas Okafor");
  await expect(sheet(page).getByText("Cloud computer")).toBeVisible();
  await expect(chip(page, "Cloud computer")).toHaveCount(0);
  await chip(page, "No project").click();
  await expect(page.getByRole("menuitem")).toHaveText([
    /^No project/,
    /^Import from GitHub/,
    /^Start empty/,
  ]);

  await field(page).click({ position: { x: 20, y: 8 } });
  await expect(page.getByRole("menu")).toHaveCount(0);
  await field(page).fill("Who are you?");
  await start(page).click();
  await acceptRisks(page);
  await expect(page.getByRole("heading", { level: 1, name: "Who are you?" })).toBeVisible();
});

test("the drawer, a project's folder and a link lead to the sheet", async ({ page }) => {
  await visit(page, "/");
  await button(page, "Menu").click();
  await button(page, "New session").click();
  await expect(field(page)).toBeFocused();
  await button(page, "Close").click();

  await page.goto("/sessions");
  await page.getByRole("radio", { name: "By project" }).click();
  await button(page, "New session · reading-room").click();
  await expect(chip(page, "reading-room")).toBeVisible();
  await expect(chip(page, "Mara’s desk")).toBeVisible();

  await page.goto("/new?text=Water%20the%20beans&execMachineId=mch_cellar");
  await expect(field(page)).toHaveValue("Water the beans");
  await expect(page.getByRole("alert")).toHaveText("Execution disabled");
  await pick(page, "cellar-server", "Cloud computer");
  await expect(start(page)).toBeEnabled();
});
