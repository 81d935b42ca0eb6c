import { expect, test } from "vitest";
import { mapPermission } from "./pushPermission";

test.each([
  [{ status: "undetermined", canAskAgain: true, ios: { status: 3 } }, "granted", true],
  [{ status: "denied", canAskAgain: false, ios: { status: 4 } }, "granted", true],
  [{ granted: true, canAskAgain: false }, "granted", true],
  [{ status: "denied", canAskAgain: false, ios: { status: 1 } }, "denied", false],
  [{ status: "denied" }, "denied", true],
  [{}, "undetermined", true],
])("%j", (system, status, canAskAgain) => {
  expect(mapPermission(system)).toEqual({ status, canAskAgain });
});
