/*
 * Checks the tables of both skins against the theme: each type scale entry must match the spec
 * text that its `from` names, and each "@" reference must resolve in every family and mode.
 */
import { expect, test } from "vitest";
import { FAMILIES } from "../theme/families";
import { buildTheme } from "../theme/theme";
import { typography } from "../theme/typography";
import { spec } from "./spec";
import type { AnyComponent, SpecText } from "./specBox";

test.each(["android", "ios"] as const)(
  "the %s type scale looks like what it was taken from",
  (skin) => {
    // A letter spacing of 0 counts as none, so one side may write it and the other leave it out.
    const look = (text: SpecText | undefined) => [
      text?.size,
      text?.weight,
      text?.lineHeight,
      text?.letterSpacing || undefined,
      text?.color,
    ];
    const tree: Record<string, AnyComponent | undefined> = spec[skin];
    for (const entry of Object.values(typography[skin])) {
      // A `from` of "sheet/large.title" would give "sheet", "large" and "title".
      const [group = "", variant = "", part = ""] = entry.from.split(/[/.]/);
      const found = tree[group]?.[variant];
      const box = part === "root" ? found?.root : found?.parts[part];
      expect(look(box?.text), entry.from).toEqual(look(entry));
    }
  },
);

/** Every text beneath a value that refers to the theme. */
function references(value: unknown): string[] {
  if (typeof value === "string") return value.startsWith("@") ? [value] : [];
  return value && typeof value === "object" ? Object.values(value).flatMap(references) : [];
}

test.each(["android", "ios"] as const)("every reference of the %s spec means something", (skin) => {
  const all = new Set(references(spec[skin]));
  for (const family of FAMILIES) {
    for (const mode of ["light", "dark"] as const) {
      const { resolve } = buildTheme(skin, family, mode);
      // Comparing the unresolved names with an empty list makes a failure print them.
      expect([...all].filter((reference) => !resolve(reference))).toEqual([]);
    }
  }
});
