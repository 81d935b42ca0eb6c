import { expect, test } from "vitest";
import { plusSourceStatus } from "./plusSource";

test.each([
  ["pending", { status: "exhausted" }, "Getting Plus ready", false],
  ["active", { status: "exhausted" }, "Quota used up", true],
  ["active", { enabled: true, status: "suspended" }, "Temporarily unavailable", true],
  ["active", undefined, "Included in Plus", false],
  ["a newer word", undefined, "Included in Plus", false],
  ["expired", { enabled: true }, undefined, undefined],
  [undefined, undefined, undefined, undefined],
])("plan %s with quota %o reads “%s”", (state, quota, key, warn) => {
  expect(plusSourceStatus(state ? { state, runnable: true } : undefined, quota)).toEqual(
    key && { key, warn },
  );
});
