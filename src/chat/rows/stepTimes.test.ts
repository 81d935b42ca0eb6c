import { expect, test } from "vitest";
import { fmtTimer, showThought, thoughtSeconds, toolMeta } from "./stepTimes";

test.each([
  [65_000, "1:05"],
  [-5, "0:00"],
  [75 * 60_000, "75:00"],
])("%d ms on the timer are %s", (ms, text) => {
  expect(fmtTimer(ms)).toBe(text);
});

const START = "2026-03-02T09:00:00.000Z";
test.each([
  ["a success", { exit_code: 0 }, START, "exit 0"],
  ["no end", {}, undefined, undefined],
  ["an end before the beginning", {}, "2026-03-02T08:59:59.000Z", undefined],
  ["an instant", {}, START, "0.0s"],
  ["seconds", {}, "2026-03-02T09:00:02.450Z", "2.5s"],
  ["almost a minute", {}, "2026-03-02T09:00:59.990Z", "60.0s"],
  ["minutes", {}, "2026-03-02T09:01:15.000Z", "1:15"],
])("a tool call with %s", (_name, end, endAt, text) => {
  expect(toolMeta({ tool_call_id: "t", ...end }, { t: { at: START, endAt } })).toBe(text);
});

test("thinking shows from three seconds on, in whole seconds", () => {
  expect([undefined, 400, 2500].map(thoughtSeconds)).toEqual([1, 1, 3]);
  expect([showThought("Hm", 2999), showThought(" \n", 9000), showThought("Hm", 3000)]).toEqual([
    false,
    false,
    true,
  ]);
});
