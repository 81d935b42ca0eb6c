/*
 * Pins down how boxes, texts and variants of the spec become React Native styles. Small
 * hand-written boxes go through `boxStyle`, `textStyle`, `pick` and `side`, and the results are
 * compared whole, so an extra key with a value fails as well as a missing one. Colours are
 * resolved by one real theme that the cases share.
 */
import { expect, test } from "vitest";
import { buildTheme } from "../theme/theme";
import type { AnyComponent, SpecBox } from "./specBox";
import { type BoxOptions, boxStyle, pick, side, textStyle } from "./styles";

/**
 * The mode matters: the row with a shadow by mode expects the light value.
 */
const theme = buildTheme("android", "midnight", "light");

// Each row holds a title, a box, the options and the expected style. A height of 0 yields no
// height, while an opacity of 0 is kept, because only the lengths are tested for being truthy.
test.each<[string, SpecBox | undefined, BoxOptions, object]>([
  ["nothing", undefined, {}, {}],
  ["one padding", { padding: 6 }, {}, { padding: 6 }],
  ["two paddings are top and right", { padding: [1, 2] }, {}, { paddingTop: 1, paddingRight: 2 }],
  ["padding left out", { padding: 6 }, { padding: false }, {}],
  ["margin only when asked for", { margin: 4 }, {}, {}],
  [
    "margin by side",
    { margin: [0, 16, 0, 16] },
    { margin: true },
    { marginTop: 0, marginRight: 16, marginBottom: 0, marginLeft: 16 },
  ],
  [
    "corners",
    { radius: [24, 24, 0, 0] },
    {},
    {
      borderTopLeftRadius: 24,
      borderTopRightRadius: 24,
      borderBottomRightRadius: 0,
      borderBottomLeftRadius: 0,
    },
  ],
  ["a border colour without width", { borderColor: "@accent" }, {}, {}],
  [
    "a border by side",
    { borderWidth: [0, 0, 0, 2], borderColor: ["@accent", "@ring", "@ring", "#ffffff"] },
    {},
    {
      borderTopWidth: 0,
      borderRightWidth: 0,
      borderBottomWidth: 0,
      borderLeftWidth: 2,
      borderTopColor: theme.color.accent,
      borderRightColor: theme.color.ring,
      borderBottomColor: theme.color.ring,
      borderLeftColor: "#ffffff",
    },
  ],
  ["no opacity at all", { opacity: 0 }, {}, { opacity: 0 }],
  ["two gaps", { gap: [4, 8] }, {}, { rowGap: 4, columnGap: 8 }],
  ["height alone", { w: 90.5, h: 34 }, { size: "h" }, { minHeight: 34 }],
  ["a height of 0", { w: 90, h: 0 }, { size: true }, { width: 90 }],
  [
    "a leading scale",
    { transform: "scale(0.96) translate(-95px, 0px)" },
    { transform: true },
    { transform: [{ scale: 0.96 }] },
  ],
  ["another transform", { transform: "matrix(1, 0, 0, 0.5, 0, 0)" }, { transform: true }, {}],
  [
    "a shadow by mode",
    { shadow: { light: "0px 1px 3px 0px #0000000f", dark: "none" } },
    {},
    { boxShadow: "0px 1px 3px 0px #0000000f" },
  ],
])("boxStyle: %s", (_, box, options, style) => {
  expect(boxStyle(box, theme, options)).toEqual(style);
});

test("textStyle writes what is there", () => {
  const text = { size: 12, weight: 500, letterSpacing: 0, mono: true, numeric: "tabular-nums" };
  // The cast is needed because `text` is inferred with a plain number and string where SpecText
  // wants literals. The letter spacing of 0 is falsy, so no key is expected for it.
  expect(textStyle({ ...text, color: "@m3.primary" } as SpecBox["text"], theme)).toEqual({
    fontSize: 12,
    fontWeight: "500",
    fontFamily: "monospace",
    fontVariant: ["tabular-nums"],
    color: theme.m3?.primary,
  });
});

test("pick falls back to the named variant, then to an empty one", () => {
  const spec: AnyComponent = {
    default: { root: { h: 1 }, parts: {} },
    large: { root: { h: 2 }, parts: {} },
  };
  expect(pick(spec, "auto", "large").root.h).toBe(2);
  expect(pick(spec).root.h).toBe(1);
  // Every plain object inherits `toString`, so a lookup that did not ask for own properties would
  // return a function here.
  expect(pick(spec, "toString", "none")).toEqual({ root: {}, parts: {} });
  // Null switches the fallback off, even though this spec has a "default".
  expect(pick(spec, "auto", null)).toEqual({ root: {}, parts: {} });
  expect(pick(undefined)).toEqual({ root: {}, parts: {} });
});

test("side reads a value that may be one or many", () => {
  // A single 6 serves any side. [22] has no fourth entry, so the left side is undefined, whereas
  // the bottom of [56, 12, 0, 12] is a real 0.
  expect([side(6, 3), side([22], 3), side([56, 12, 0, 12], 2), side(undefined, 0)]).toEqual([
    6,
    undefined,
    0,
    undefined,
  ]);
});
