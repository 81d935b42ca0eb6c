/*
 * Assembles the complete theme for a skin, family and mode from the separate token tables, and
 * keeps each one it has assembled. `buildTheme` works in order: colours first, then the skin's
 * extra roles, then a resolver over both, and last the text styles, whose colours need that
 * resolver. `themeFor` puts a cache in front, so that repeated calls share one object.
 */
import type { TextStyle } from "react-native";
import { spec } from "../spec/spec";
import type { SpecTree } from "../spec/specNames";
import { type ColorToken, colors, LEGACY_ALIASES, type LegacyAlias } from "./colors";
import type { Family, Mode, Skin } from "./families";
import { metrics } from "./metrics";
import { monoFont } from "./monoFont";
import { type Motion, motion } from "./motion";
import { createResolve, type Resolve } from "./resolve";
import { type GlassRole, glass, type M3Role, m3 } from "./roles";
import { type Shadows, shadows } from "./shadows";
import { type TypeEntry, type TypeName, typography } from "./typography";

/** Everything that a view draws with. One object for each skin, family and mode, never changed. */
export type Theme = {
  skin: Skin;
  family: Family;
  mode: Mode;
  dark: boolean;
  /**
   * Aliases stand beside the tokens as ordinary keys, so "@" references reach either.
   */
  color: Record<ColorToken | LegacyAlias, string>;
  /** Only in the ios skin. */
  glass: Record<GlassRole, string> | null;
  /** Only in the android skin. */
  m3: Record<M3Role, string> | null;
  type: Record<TypeName, TextStyle>;
  shadow: Shadows;
  motion: Motion;
  metrics: { hit: number };
  fonts: { mono: string };
  spec: SpecTree;
  resolve: Resolve;
  /**
   * Four units a step: `space(3)` is 12.
   */
  space: (steps: number) => number;
  radius: { sm: number; md: number; lg: number };
  font: { body: number; small: number; title: number };
};

const space = (steps: number) => steps * 4;
const radius = { sm: 8, md: 12, lg: 18 };
const font = { body: 16, small: 13, title: 17 };

export function buildTheme(skin: Skin, family: Family, mode: Mode): Theme {
  const tokens = colors[skin][family][mode];
  // Each alias takes its token's value from this very skin, family and mode.
  const aliases = Object.entries(LEGACY_ALIASES).map(([alias, token]) => [alias, tokens[token]]);
  const color: Theme["color"] = { ...tokens, ...Object.fromEntries(aliases) };
  const glassRoles = skin === "ios" ? glass[family][mode] : null;
  const m3Roles = skin === "android" ? m3[family][mode] : null;
  const resolve = createResolve(mode, color, glassRoles, m3Roles);

  // Optional measurements are left out when absent or zero, so android's `threadTitle` with a
  // letter spacing of 0 gets no `letterSpacing` key. The weight becomes a string, 600 to "600".
  const textStyle = (entry: TypeEntry): TextStyle => ({
    fontSize: entry.size,
    fontWeight: `${entry.weight}`,
    ...(entry.lineHeight ? { lineHeight: entry.lineHeight } : null),
    ...(entry.letterSpacing ? { letterSpacing: entry.letterSpacing } : null),
    ...(entry.mono ? { fontFamily: monoFont } : null),
    color: resolve(entry.color),
  });
  const type = Object.fromEntries(
    Object.entries(typography[skin]).map(([name, entry]) => [name, textStyle(entry)]),
  ) as Theme["type"];

  return {
    skin,
    family,
    mode,
    dark: mode === "dark",
    color,
    glass: glassRoles,
    m3: m3Roles,
    type,
    shadow: shadows[skin][mode],
    motion: motion[skin],
    metrics: metrics[skin],
    fonts: { mono: monoFont },
    spec: spec[skin],
    resolve,
    space,
    radius,
    font,
  };
}

/**
 * Entries are never removed; the map can't outgrow the number of combinations.
 */
const built = new Map<string, Theme>();

/** The one theme of a combination: views memoise on its identity. */
export function themeFor(skin: Skin, family: Family, mode: Mode): Theme {
  // All three parts belong in the key, as in "ios/sand/dark"; leaving one out would hand a theme
  // to the wrong settings.
  const key = `${skin}/${family}/${mode}`;
  let theme = built.get(key);
  if (!theme) {
    theme = buildTheme(skin, family, mode);
    built.set(key, theme);
  }
  return theme;
}
