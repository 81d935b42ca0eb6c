import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import type { FrameOrder } from "@/core/contract/previewFrame";
import { FramedPage } from "./framedPage";

const SITE = "http://a.localhost:1";

function start() {
  const clock = createClock();
  const told: unknown[] = [];
  const ordered: string[] = [];
  const tell =
    (name: string) =>
    (...values: unknown[]) =>
      void told.push([name, ...values]);
  const events = {
    allows: (url: string) => url.startsWith(SITE),
    onStart: tell("start"),
    onHttpError: tell("http error"),
    onLoadError: tell("load error"),
    onEnd: tell("end"),
    onLocation: tell("at"),
  };
  const order = (one: FrameOrder) =>
    void ordered.push(one.kind === "navigate" ? one.url : one.script);
  const page = new FramedPage(`${SITE}/`, clock.scheduler);
  page.use(events, order);
  page.start();
  const arrive = (path: string, status = 200) => {
    page.hear({ kind: "status", url: SITE + path, status });
    page.hearLoad();
  };
  const taken = () => told.splice(0);
  return { clock, page, ordered, arrive, taken };
}

const at = (path: string, canGoBack: boolean, canGoForward: boolean) => [
  "at",
  { url: SITE + path, canGoBack, canGoForward },
];

test("links that are allowed replace the page, and the app walks through them", () => {
  const { page, ordered, arrive, taken } = start();
  arrive("/");
  page.hear({ kind: "open_window", url: "https://elsewhere.example/" });
  page.hear({ kind: "open_window", url: `${SITE}/jar` });
  arrive("/jar");
  expect(taken()).toEqual([
    ["start"],
    at("/", false, false),
    ["end"],
    ["start"],
    at("/jar", true, false),
    ["end"],
  ]);
  page.back();
  arrive("/");
  expect(taken()).toContainEqual(at("/", false, true));
  page.hear({ kind: "location", url: `${SITE}/#beans` });
  expect(taken()).toEqual([at("/#beans", true, false)]);
  page.hear({ kind: "location", url: "javascript:alert(1)" });
  expect(taken()).toEqual([]);
  page.forward();
  expect(ordered).toEqual([`${SITE}/jar`, `${SITE}/`]);
});

test("a failure comes between start and end, and a page that never reports is one", async () => {
  const { clock, page, arrive, taken } = start();
  arrive("/gone", 502);
  expect(taken()).toEqual([
    ["start"],
    at("/gone", false, false),
    ["http error", 502, `${SITE}/gone`],
    ["end"],
  ]);
  page.hear({ kind: "open_window", url: `${SITE}/jar` });
  page.hearLoad();
  await clock.advance(499);
  expect(taken()).toEqual([["start"]]);
  await clock.advance(1);
  expect(taken()).toEqual([["load error"], ["end"]]);
  // Nothing in the frame listens any more, so a new one takes its place.
  page.back();
  expect(page.frame.getState()).toEqual({ generation: 1, src: `${SITE}/gone` });
});
