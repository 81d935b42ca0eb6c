import { expect, test } from "vitest";
import { envWaitLeftMsg, envWaitNote } from "./envWait";

test("reads the two states that it knows", () => {
  expect(envWaitNote({ state: "waiting", deadline: "soon" })).toEqual({
    state: "waiting",
    deadline: "soon",
  });
  expect(envWaitNote({ state: "recovered", deadline: "soon" })).toEqual({ state: "recovered" });
  expect(envWaitNote({ state: "lost" })).toBeUndefined();
});

test.each([
  [61_500, "up to 1:02 more"],
  [1, "up to 0:01 more"],
  [0, undefined],
  [-5, undefined],
  [Number.NaN, undefined],
])("%d ms left", (ms, en) => {
  expect(envWaitLeftMsg(ms)?.en).toBe(en);
});
