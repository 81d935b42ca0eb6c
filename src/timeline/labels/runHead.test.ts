/*
 * Checks the state, the working time and the label of a run's head. The times are counted in
 * seconds from one fixed start, and the clock stands at second 100.
 */
import { expect, test } from "vitest";
import { durLabelMsg, headLabelMsg, headWaitSubagentsMsg, runElapsedMs, runState } from "./runHead";

/**
 * Months count from 0 in Date.UTC, so 2 is March.
 */
const at = (seconds: number) => new Date(Date.UTC(2026, 2, 5, 10) + seconds * 1000).toISOString();
const NOW = Date.parse(at(100));

test.each([
  [true, undefined, [], "run"],
  [true, undefined, [{ resolved: true }, { resolved: false }], "wait"],
  [false, "interrupt", [{ resolved: false }], "stop"],
  [false, "pause", [], "pause"],
  [false, "fail", [], "fail"],
  [false, "steer", [], "done"],
])("live %s, end %s, approvals %j: %s", (live, end, approvals, state) => {
  // An open approval matters only while the run is live; after its end, the end code decides.
  expect(runState(live, end, approvals)).toBe(state);
});

/**
 * Waits from second 10 to 40, which takes 30 seconds off the working time.
 */
const answered = { at: at(10), resolved: true, resolvedAt: at(40) };

test.each([
  ["a running run", { startedAt: at(0), requests: [] }, "run", 100],
  ["a run that waited", { startedAt: at(0), requests: [answered] }, "run", 70],
  [
    "a run that waits",
    { startedAt: at(0), requests: [answered, { at: at(60), resolved: false }] },
    "wait",
    30,
  ],
  [
    "two approvals side by side",
    { startedAt: at(0), requests: [answered, { ...answered, at: at(20) }] },
    "run",
    70,
  ],
  ["a stopped run", { startedAt: at(0), endedAt: at(50), requests: [answered] }, "stop", 20],
  [
    "a stopped run that left a question open",
    { startedAt: at(0), endedAt: at(50), requests: [{ at: at(20), resolved: false }] },
    "stop",
    20,
  ],
  [
    "a finished run that reports its time",
    { startedAt: at(0), endedAt: at(50), durationMs: 7000, requests: [answered] },
    "done",
    7,
  ],
  ["a start to come", { startedAt: at(200), requests: [] }, "run", 0],
] as const)("the working time of %s", (_name, times, state, seconds) => {
  // The waiting run stands still at second 60, when the open question was asked: 60 − 30 = 30.
  // Side by side, the waits 10–40 and 20–40 share their time and cost 30 together, leaving 70. The
  // question left open costs 20 to 50, up to the run's end, leaving 20.
  expect(runElapsedMs(times, state, NOW)).toBe(seconds * 1000);
});

test("a run without a readable start has no working time", () => {
  expect(runElapsedMs({ startedAt: "?", requests: [] }, "run", NOW)).toBeUndefined();
  expect(headLabelMsg("done")).toEqual({ zh: "已处理", en: "Done" });
});

test.each([
  [400, "1 秒", "1s"],
  [1500, "2 秒", "2s"],
  [59_500, "1 分 0 秒", "1m 0s"],
  [3_725_000, "62 分 5 秒", "62m 5s"],
])("%d ms", (ms, zh, en) => {
  // 400 ms are lifted to the minimum of one second. Rounding comes before the split into minutes,
  // so 59.5 seconds give 1m 0s and never 60s. Hours are not split off.
  expect(durLabelMsg(ms)).toEqual({ zh, en });
});

test("heads with a time", () => {
  expect(headLabelMsg("stop", 12_000)).toEqual({
    zh: "已停止 · 处理了 12 秒",
    en: "Stopped · Worked for 12s",
  });
  expect(headWaitSubagentsMsg(1).en).toBe("Waiting on 1 subagent");
  expect(headWaitSubagentsMsg(3, 65_000)).toEqual({
    zh: "等待 3 个子代理 · 已处理 1 分 5 秒",
    en: "Waiting on 3 subagents · 1m 5s",
  });
});
