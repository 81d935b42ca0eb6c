import { LOCAL_BASE_URL, startLocalService } from "@testing/localService";
import { expect, test } from "vitest";
import { createApiClient } from "@/core/api/apiClient";
import { FileBrowser } from "./fileBrowser";

function start() {
  const { clock, service, runtime, auth } = startLocalService({ scenario: "busy" });
  const api = createApiClient({ runtime, auth, baseUrl: LOCAL_BASE_URL });
  const opened: string[] = [];
  const needs = { api, openExternal: (address: string) => opened.push(address) };
  const browser = new FileBrowser(needs, "prj_seeds");
  const open = (path: string) => browser.open({ name: path, path, type: "file" });
  const file = () => browser.store.getState().file;
  return { clock, service, browser, opened, open, file };
}

test("texts are read up to a limit, and other files go to the browser", async () => {
  const { opened, open, file } = start();
  await open("notes/种子记录.md");
  expect(file()?.text).toContain("甜豌豆");
  await open("packet.svg");
  expect(opened).toEqual([expect.stringContaining("/packet.svg")]);
  expect(file()?.path).toBe("notes/种子记录.md");
  await open("notes/plant-names.txt");
  expect(file()?.text).toHaveLength(65_536 + 2);
  expect(file()?.text).toMatch(/\n…$/);
});

test("a file that comes late opens no more", async () => {
  const { clock, service, browser, opened, open, file } = start();
  for (const [operation, path] of [
    ["project.ReadFile", "README.md"],
    ["preview.OpenFile", "packet.svg"],
  ] as const) {
    service.trouble.call({ operation, hold: true });
    const late = open(path);
    await clock.settle();
    await browser.open({ name: "notes", path: "notes", type: "dir" });
    service.trouble.release();
    await late;
  }
  expect(browser.store.getState()).toEqual({ folder: "notes" });
  expect(opened).toEqual([]);

  service.trouble.call({ operation: "project.ReadFile", code: "FORBIDDEN" });
  await expect(open("README.md")).rejects.toMatchObject({ code: "FORBIDDEN" });
  expect(file()).toBeUndefined();
});

test("who comes back is told from where", async () => {
  const { browser, open } = start();
  browser.enter("site");
  await open("site/index.html");
  browser.closeFile();
  expect(browser.store.getState()).toEqual({ folder: "site", left: "site/index.html" });
  browser.up();
  expect(browser.store.getState()).toEqual({ folder: "", left: "site" });
  browser.enter("notes");
  expect(browser.store.getState()).toEqual({ folder: "notes" });
});
