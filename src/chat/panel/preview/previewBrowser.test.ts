import { createDevice, startApp } from "@testing/testApp";
import { expect, test } from "vitest";
import { PreviewBrowser } from "./previewBrowser";

async function start(url?: string) {
  const { clock, services, service, signIn, calls } = await startApp(
    createDevice({ scenario: "busy" }),
  );
  await signIn("usr_mara");
  const browser = new PreviewBrowser(services.api, clock.scheduler, "ses_seeds", url);
  const openings = () => calls().filter((call) => call === "preview.OpenSite").length;
  const state = () => browser.store.getState();
  const answer503 = () => {
    browser.loadStarted();
    browser.httpFailed(503, state().tunnel?.url);
    browser.loadEnded();
  };
  return { clock, service, browser, openings, state, answer503 };
}

test("opens the first port, and what is typed, but only on the session's computer", async () => {
  const { clock, browser, state } = await start();
  const stop = browser.follow("prj_seeds");
  browser.setPorts([{ port: 80, session_id: "ses_tides" }, { port: 5173 }]);
  await clock.settle();
  expect(state()).toMatchObject({ phase: "web", text: "localhost:5173" });
  browser.setText("ftp://host");
  expect(browser.submit()).toBe(false);
  browser.setText("example.org");
  expect(browser.submit()).toBe(true);
  expect(state()).toMatchObject({ phase: "block", text: "example.org" });
  expect(await browser.outsideAddress()).toBe("https://example.org/");
  browser.choosePort(6006);
  await clock.settle();
  expect(state()).toMatchObject({ phase: "web", text: "localhost:6006" });
  expect(state().tunnel?.url).toContain("token");
  browser.moved({ url: state().tunnel?.url ?? "", canGoBack: false, canGoForward: false });
  expect(state().shown).toBe("http://localhost:6006/");
  stop();
});

test("a page that arrives while an address is being written leaves that alone", async () => {
  const { clock, browser, state } = await start();
  browser.follow("prj_seeds");
  browser.enterText();
  browser.setPorts([{ port: 5173 }]);
  await clock.settle();
  expect(state().text).toBe("");
  browser.leaveText();
  expect(state().text).toBe("localhost:5173");
  browser.enterText();
  browser.setText("60");
  const arrive = () =>
    browser.moved({ url: state().tunnel?.url ?? "", canGoBack: false, canGoForward: false });
  arrive();
  expect(state()).toMatchObject({ shown: "http://localhost:5173/", text: "60" });
  browser.leaveText();
  arrive();
  expect(state().text).toBe("localhost:5173");
});

test("a page that is not ready is opened anew twice, then it has failed", async () => {
  const { clock, browser, openings, state, answer503 } = await start("http://localhost:5173/");
  browser.follow("prj_seeds");
  await clock.settle();
  for (const opening of [2, 3]) {
    answer503();
    expect(state().phase).toBe("preparing");
    await clock.advance(14_999);
    expect(openings()).toBe(opening - 1);
    await clock.advance(1);
    expect(openings()).toBe(opening);
  }
  answer503();
  expect(state()).toMatchObject({ phase: "fail", failure: undefined });
  browser.retryNow();
  await clock.settle();
  answer503();
  // Pressed during the wait, it opens at once, and no second opening follows.
  browser.retryNow();
  await clock.advance(60_000);
  expect(openings()).toBe(5);
  browser.loadEnded();
  expect(state().phase).toBe("web");
});

test("an address leads to the very page, also when it is opened again or outside", async () => {
  const { clock, browser, state } = await start("http://localhost:5173/cards?jar=4#/notes");
  browser.follow("prj_seeds");
  await clock.settle();
  const page = /\/cards\?access_token=[\w-]+&jar=4#\/notes$/;
  expect(state().tunnel?.url).toMatch(page);
  browser.moved({ url: state().tunnel?.url ?? "", canGoBack: false, canGoForward: false });
  expect(state().text).toBe("localhost:5173/cards?jar=4#/notes");
  browser.reload();
  await clock.settle();
  expect(state().tunnel?.url).toMatch(page);
  expect(await browser.outsideAddress()).toMatch(page);
});

test("a page may lead to others, but not round in circles", async () => {
  const { clock, browser, state } = await start("http://localhost:5173/");
  browser.follow("prj_seeds");
  const lead = async (pauseMs: number) => {
    await clock.advance(pauseMs);
    browser.followLink(`http://localhost:6006/${pauseMs}`);
    await clock.settle();
    return state().phase;
  };
  for (let page = 0; page < 20; page += 1) expect(await lead(5000)).toBe("web");
  expect(state().text).toBe("localhost:6006/5000");
  const phases = [];
  for (let page = 0; page < 10; page += 1) phases.push(await lead(1000));
  expect(phases).toEqual([...Array(9).fill("web"), "fail"]);
});

test("a tunnel that can't be opened says why, and an answer that comes late counts no more", async () => {
  const { clock, service, browser, state } = await start("http://localhost:5173/");
  service.trouble.call({ operation: "preview.OpenSite", code: "PLAN_REQUIRED" });
  browser.follow("prj_seeds");
  await clock.settle();
  expect(state()).toMatchObject({ phase: "fail", failure: { code: "PLAN_REQUIRED" } });
  browser.choosePort(6006);
  browser.choosePort(5173);
  await clock.settle();
  expect(state().tunnel?.opening).toBe(3);
  browser.follow(undefined);
  await clock.settle();
  expect(state().phase).toBe("noproject");
  expect(browser.lacksProject).toBe(true);
});
