/*
 * Checks how a component spec is laid over a shell table: once with the real android pair, then
 * with small specs that isolate single conversions.
 */
import { expect, test } from "vitest";
import { android } from "./android/android";
import { withSpec } from "./shellSpec";
import { SHELL_ANDROID, SHELL_IOS } from "./shellTables";

// Fails as soon as a value is changed in only one of the two places.
test("the android spec and the table agree wherever both have a value", () => {
  expect(withSpec(SHELL_ANDROID, android)).toEqual(SHELL_ANDROID);
});

test("takes a spec's value over the table's, each in its own form", () => {
  const shell = withSpec(SHELL_IOS, {
    drawer: {
      default: {
        root: {},
        parts: {
          head: { padding: 5, gap: [6, 9] },
          label: { padding: [1, 2, 3], text: { weight: 600 } },
        },
      },
    },
    "home-today": { ring: { root: { w: 120 }, parts: { center: { w: 80 } } } },
    login: { default: { root: {}, parts: { actions: { h: 10, padding: [0, 30, 40, 0] } } } },
  });
  expect(shell.drHead).toMatchObject({
    padding: [5, 5, 5, 5],
    gap: 6,
    logo: SHELL_IOS.drHead.logo,
  });
  // Three lengths are not a full padding, so the table's stays.
  expect(shell.drLabel).toMatchObject({ padding: SHELL_IOS.drLabel.padding, weight: "600" });
  // The inset is half the difference: (120 - 80) / 2 = 20.
  expect(shell.usage).toMatchObject({ ring: 120, ringInset: 20 });
  // A height without a `maxWidth` lifts the width limit.
  expect(shell.login).toMatchObject({ maxW: 0, px: 30, bottom: 40 });
});

test("a ring without a measured centre keeps the table's inset", () => {
  const shell = withSpec(SHELL_IOS, { "home-today": { ring: { root: { w: 120 }, parts: {} } } });
  expect(shell.usage).toMatchObject({ ring: 120, ringInset: 12 });
});
