import { expect, test } from "vitest";
import { dictionary } from "@/i18n/dictionary";
import { cappedOut, localizeWhere, PERMISSION_MODES, PERMISSION_RISKS } from "./permissionModes";

test.each([
  [undefined, ["ask", "auto", "full"]],
  ["full", ["ask", "auto", "full"]],
  ["auto", ["ask", "auto"]],
  ["default", ["ask"]],
  ["something new", ["ask"]],
])("the cap %s leaves %j", (cap, left) => {
  const modes = PERMISSION_MODES.map(({ value }) => value);
  expect(modes.filter((mode) => !cappedOut(mode, cap))).toEqual(left);
});

// The check of the texts can't see these: they are made at run time.
test("on a device no description speaks of the cloud, and each has its Chinese", () => {
  for (const { description } of [...PERMISSION_MODES, ...PERMISSION_RISKS]) {
    const local = localizeWhere(description, true);
    expect(local).not.toContain("cloud");
    expect(dictionary.has(local), local).toBe(true);
  }
});
