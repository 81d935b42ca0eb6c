/*
 * Checks that a built theme resolves references by its own skin and mode, that the cache hands
 * back one object for a combination, and that the colour arithmetic rounds and clamps as expected.
 * The reference and token tests call `buildTheme` for fresh objects, while the cache test goes
 * through `themeFor`.
 */
import { expect, test } from "vitest";
import { alpha, mix } from "./colorMath";
import { buildTheme, themeFor } from "./theme";

test("resolves references by the skin's roles and the theme's mode", () => {
  const android = buildTheme("android", "sand", "dark");
  const ios = buildTheme("ios", "sand", "light");
  const tag = { light: "@accentText", dark: "@infoDot" };
  expect(android.resolve(tag)).toBe(android.color.infoDot);
  expect(ios.resolve(tag)).toBe(ios.color.accentText);
  expect(android.resolve("@m3.low")).toBe("#1b2120");
  expect(ios.resolve("@glass.glass")).toBe("#fcfcf9b8");
  // The android theme's glass roles are null, and "constructor" exists on every object only by
  // inheritance, so an own-key check has to turn it away.
  for (const foreign of ["@glass.glass", "@nothing", "@constructor", undefined]) {
    expect(android.resolve(foreign)).toBeUndefined();
  }
  expect(ios.resolve("@m3.low")).toBeUndefined();
  expect(android.resolve("#ffffff")).toBe("#ffffff");
});

test("only four tokens differ between the skins", () => {
  const ios = buildTheme("ios", "midnight", "light").color;
  const android = buildTheme("android", "midnight", "light").color;
  const differing = Object.keys(ios).filter(
    (name) => ios[name as keyof typeof ios] !== android[name as keyof typeof ios],
  );
  expect(differing).toEqual(["drawer", "sheet", "googleButton", "onGoogleButton"]);
});

// `toBe` compares identity, so an equal copy would fail.
test("gives the same theme again for the same settings", () => {
  expect(themeFor("android", "iris", "dark")).toBe(themeFor("android", "iris", "dark"));
});

// The factor multiplies the alpha already there: 0x80 is 128, times 1.5 is 192, or c0.
test.each([
  ["#112233", 0.5, "#11223380"],
  ["#11223380", 0.5, "#11223340"],
  ["#11223380", 1.5, "#112233c0"],
  ["#112233", 1.5, "#112233ff"],
  ["#112233", -1, "#11223300"],
  ["#AABBCC", 0.5, "#AABBCC80"],
])("alpha of %s by %d", (color, factor, result) => {
  expect(alpha(color, factor)).toBe(result);
});

// The weight is the first colour's share: black at 0.88 toward white leaves 255 × 0.12 = 30.6,
// rounded to 1f.
test.each([
  ["#000000", "#ffffff", 0.88, "#1f1f1f"],
  ["#336699", "#000000", 0.74, "#264b71"],
  ["#336699", "#FFFFFF", 0.72, "#25496e"],
  ["#33669980", "#ffffff", 0.5, "#99b3cc"],
])("mix of %s toward %s", (color, target, weight, result) => {
  expect(mix(color, target, weight)).toBe(result);
});
