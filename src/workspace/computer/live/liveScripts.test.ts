// @vitest-environment jsdom
import { expect, onTestFinished, test, vi } from "vitest";
import { LIVE_BRIDGE_JS, LIVE_KEYBOARD_CLOSE_JS, LIVE_KEYBOARD_JS } from "./liveScripts";

/** A page of its own, with the web view's way to the app. */
function openPage(html = "") {
  const frame = document.body.appendChild(document.createElement("iframe"));
  onTestFinished(() => frame.remove());
  const page = frame.contentWindow as Window & typeof globalThis & Record<string, unknown>;
  page.document.body.innerHTML = html;
  const told: unknown[] = [];
  page.ReactNativeWebView = { postMessage: (text: string) => told.push(JSON.parse(text)) };
  let look = () => {};
  let looks = true;
  const setInterval = vi.fn((run: () => void) => {
    look = run;
    return 1;
  });
  const clearInterval = () => {
    looks = false;
  };
  Object.assign(page, { setInterval, clearInterval });
  const run = (script: string) => page.eval(script);
  return { page, told, run, look: () => look(), isLooking: () => looks, setInterval };
}

const sized = (width: number, height: number) =>
  `<canvas width="${width}" height="${height}"></canvas>`;

test("the app hears of the connection, and the page’s own messages still arrive", async () => {
  const { page, told, run, setInterval } = openPage();
  expect(run(LIVE_BRIDGE_JS)).toBe(true);
  // A page that is told twice has one bridge.
  run(LIVE_BRIDGE_JS);
  expect(setInterval).toHaveBeenCalledOnce();

  const connected = { action: "connection_state", value: "connected" };
  const limited = { wb: "desktop", state: "limited" };
  const posts = [connected, { other: 1 }, "text", null, { wb: "live", state: "frame" }, limited];
  const heard = new Promise((resolve) => {
    const all: unknown[] = [];
    page.addEventListener("message", ({ data }) => {
      if (all.push(data) === posts.length) resolve(all);
    });
  });
  for (const data of posts) page.postMessage(data, "*");
  expect(told).toEqual([connected, limited]);
  expect(await heard).toEqual(posts);
});

test("a page without the app around it works as ever", async () => {
  const { page, run } = openPage();
  delete page.ReactNativeWebView;
  run(LIVE_BRIDGE_JS);
  const heard = new Promise((resolve) => {
    page.addEventListener("message", ({ data }) => resolve(data));
  });
  page.postMessage({ action: "connection_state", value: "connected" }, "*");
  expect(await heard).toMatchObject({ value: "connected" });
});

test("the first picture is the first canvas with a size of its own", () => {
  const { page, told, run, look, isLooking } = openPage(sized(300, 150) + sized(63, 900));
  run(LIVE_BRIDGE_JS);
  look();
  expect(told).toEqual([]);
  page.document.body.insertAdjacentHTML("beforeend", sized(64, 64));
  look();
  expect(told).toEqual([{ wb: "live", state: "frame" }]);
  expect(isLooking()).toBe(false);
});

test("after a minute nobody looks for a picture any more", () => {
  const { told, run, look, isLooking } = openPage();
  run(LIVE_BRIDGE_JS);
  for (let count = 1; count < 120; count += 1) look();
  expect(isLooking()).toBe(true);
  look();
  expect([isLooking(), told]).toEqual([false, []]);
});

test.each([
  [
    "the desktop’s own input",
    '<input id="a"><textarea id="noVNC_keyboardinput"></textarea>',
    "noVNC_keyboardinput",
  ],
  ["else the first field", '<canvas id="b" tabindex="0"></canvas><input id="a">', "a"],
  ["else the picture", '<canvas id="b" tabindex="0"></canvas>', "b"],
])("keys go to %s", (_, html, id) => {
  const { page, run } = openPage(html);
  const focused: string[] = [];
  page.document.addEventListener("focusin", ({ target }) => focused.push((target as Element).id));
  expect(run(LIVE_KEYBOARD_JS)).toBe(true);
  // Back has closed the keyboard, and it is asked for again.
  run(LIVE_KEYBOARD_JS);
  expect(focused).toEqual([id, id]);
  run(LIVE_KEYBOARD_CLOSE_JS);
  expect(page.document.activeElement).toBe(page.document.body);
  // It is open for another field, or a low window passes for one with a keyboard.
  run(LIVE_KEYBOARD_CLOSE_JS);
  expect(page.document.activeElement?.id).toBe(id);
});
