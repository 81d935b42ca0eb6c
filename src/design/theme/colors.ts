/*
 * Holds the colour tables of the theme and turns them into flat records, from token name to hex
 * string, for each skin, family and mode. A row lists six colours, and `column` takes the one at
 * twice the family's index, plus one for dark. The ios records come from the shared table alone,
 * while the android ones lay a few rows of their own over it. All of them are built once, when the
 * module loads, so a later read is a plain property access. The alias table only maps older names
 * to tokens and holds no colours itself.
 */
import { byFamily, column, type Skin } from "./families";

/** Columns: midnight, sand and iris, each light and dark. Digits seven and eight are the alpha. */
// biome-ignore format: one token a row
const TOKENS = {
  // Layers, from the page up to what floats over it
  canvas: ["#ffffff", "#191b20", "#fcfcf9", "#141918", "#fdfcfe", "#1c1a21"],
  window: ["#fcfcfd", "#191b20", "#f6f6f1", "#141918", "#f8f7f9", "#1c1a21"],
  sidebar: ["#f1f2f4", "#14161a", "#eeeee7", "#101413", "#eeedf1", "#17151b"],
  surface: ["#ffffff", "#21242a", "#fcfcf9", "#1b2120", "#fdfcfe", "#25222c"],
  raised: ["#ffffff", "#21242a", "#fcfcf9f5", "#1e2523f5", "#fdfcfe", "#25222c"],
  inset: ["#f5f6f8", "#1d2026", "#f1f1eb", "#121716", "#f2f0f5", "#201d26"],
  bubble: ["#f5f6f8", "#1d2026", "#ebece5", "#252d2b", "#f2f0f5", "#201d26"],
  inverse: ["#242831", "#eceef2", "#18201eeb", "#36403dfa", "#2d2935", "#efecf3"],
  onInverse: ["#fcfcfd", "#191b20", "#f7f8f4", "#f4f7f4", "#f8f7f9", "#1c1a21"],
  scrim: ["#171c2d38", "#080b1266", "#141a1852", "#00000080", "#221c3038", "#0d091466"],
  thumb: ["#ffffff", "#192a46", "#ffffff", "#5e6a66", "#ffffff", "#2c2038"],
  drawer: ["#fcfcfd", "#14161a", "#f6f6f1", "#101413", "#f8f7f9", "#17151b"],
  sheet: ["#ffffff", "#21242a", "#fcfcf9", "#1b2120", "#fdfcfe", "#25222c"],
  tooltip: ["#242831eb", "#2c3039eb", "#101715eb", "#d6e8e021", "#2d2935eb", "#393240eb"],
  onTooltip: ["#ffffff", "#eceef2", "#fcfcf9", "#e7ebe8", "#fdfcfe", "#efecf3"],
  // Fills
  fill: ["#f5f6f8", "#1d2026", "#242e2a0e", "#d6e8e012", "#f2f0f5", "#201d26"],
  fillSubtle: ["#f5f6f8", "#1d2026", "#242e2a09", "#d6e8e00b", "#f2f0f5", "#201d26"],
  fillHover: ["#e8eaee", "#282c34", "#242e2a16", "#d6e8e01a", "#e8e5ed", "#302b38"],
  fillStrong: ["#e4e7ed", "#2c3039", "#242e2a1f", "#d6e8e024", "#e0dce8", "#393240"],
  // Text
  textPrimary: ["#242831", "#eceef2", "#1b2220", "#e7ebe8", "#2d2935", "#efecf3"],
  textHeading: ["#242831", "#eceef2", "#101715", "#f2f5f2", "#2d2935", "#efecf3"],
  textSecondary: ["#626976", "#a3aab7", "#58605c", "#aeb7b2", "#686171", "#b3aaba"],
  textTertiary: ["#656e7b", "#939ba9", "#7b827e", "#8e9893", "#716778", "#a59aad"],
  textQuaternary: ["#656e7b", "#939ba9", "#a3a8a4", "#6d7772", "#716778", "#a59aad"],
  onAccent: ["#ffffff", "#192a46", "#f7f8f4", "#f4f7f4", "#ffffff", "#2c2038"],
  // Lines
  separator: ["#e3e5e9", "#30343c", "#1c282414", "#d6e8e017", "#dfdbe5", "#38313f"],
  hairline: ["#e3e5e9", "#30343c", "#1c282411", "#d6e8e013", "#dfdbe5", "#38313f"],
  ring: ["#e3e5e9", "#30343c", "#1c28241c", "#d6e8e01a", "#dfdbe5", "#38313f"],
  borderStrong: ["#c6cad2", "#505663", "#1c282429", "#d6e8e029", "#bdb6c8", "#5f536b"],
  // Accent
  accent: ["#31558a", "#b1c6e8", "#24403b", "#3e6a62", "#67517d", "#c3b1d7"],
  accentHover: ["#274774", "#c1d2ee", "#1a302c", "#4a786f", "#574369", "#d1c0e2"],
  accentInk: ["#31558a", "#b1c6e8", "#1d3443", "#35596b", "#67517d", "#c3b1d7"],
  accentText: ["#355b93", "#b1c6e8", "#2b5a52", "#93c2b5", "#6c5285", "#c8b5dd"],
  accentSubtle: ["#edf1f8", "#283347", "#2448401a", "#78b4a329", "#eee8f4", "#352c40"],
  // States
  soonText: ["#626976", "#a3aab7", "#4f5d7a", "#b3bed8", "#686171", "#b3aaba"],
  soonBg: ["#f5f6f8", "#1d2026", "#4f5d7a1a", "#8c9bc329", "#f2f0f5", "#201d26"],
  successText: ["#38745b", "#9dbdab", "#2f6b4a", "#9fd3b2", "#486a5c", "#a5beae"],
  successBg: ["#edf4f0", "#25332d", "#4a8c6221", "#5aaa7829", "#edf3ef", "#29352e"],
  successDot: ["#38745b", "#9dbdab", "#4e9a6c", "#5faf7f", "#486a5c", "#a5beae"],
  warningText: ["#786538", "#d1c8a7", "#965a1e", "#e2b07a", "#796643", "#cec09d"],
  warningBg: ["#f5f2e8", "#353229", "#c98a3e26", "#d6964829", "#f3efe5", "#363126"],
  warningDot: ["#786538", "#d1c8a7", "#c98a3e", "#d69648", "#796643", "#cec09d"],
  dangerText: ["#a34c58", "#d4a1a7", "#a63a32", "#f09a90", "#a04d61", "#d8a3b2"],
  dangerBg: ["#f8eff0", "#392a2f", "#b5483e1a", "#d6605429", "#f7edf1", "#3d2a34"],
  dangerFill: ["#a34c58", "#d4a1a7", "#a63a32", "#b4483e", "#a04d61", "#d8a3b2"],
  dangerDot: ["#a34c58", "#d4a1a7", "#c2564b", "#d9675c", "#a04d61", "#d8a3b2"],
  infoText: ["#355b93", "#b1c6e8", "#2e5b78", "#9dc0da", "#6c5285", "#c8b5dd"],
  infoDot: ["#355b93", "#b1c6e8", "#3d86c6", "#6aaee0", "#6c5285", "#c8b5dd"],
  // The same in every family
  permissionWarning: ["#a64b10", "#f5a15d", "#a64b10", "#f5a15d", "#a64b10", "#f5a15d"],
  permissionWarningBg: ["#b653121c", "#f5a15d1c", "#b653121c", "#f5a15d1c", "#b653121c", "#f5a15d1c"],
  plusBlue: ["#1d9bf0", "#3aa6f5", "#1d9bf0", "#3aa6f5", "#1d9bf0", "#3aa6f5"],
  plusBlueText: ["#1a8cd8", "#5cb8ff", "#1a8cd8", "#5cb8ff", "#1a8cd8", "#5cb8ff"],
  plusBlueBg: ["#e8f5fe", "#1d9bf021", "#e8f5fe", "#1d9bf021", "#e8f5fe", "#1d9bf021"],
  homeDone: ["#9aae9f", "#8fa595", "#9aae9f", "#8fa595", "#9aae9f", "#8fa595"],
  homeRunning: ["#94a3b8", "#8b9bb2", "#94a3b8", "#8b9bb2", "#94a3b8", "#8b9bb2"],
  homeNeeds: ["#c7a98c", "#c2a487", "#c7a98c", "#c2a487", "#c7a98c", "#c2a487"],
  // The Google sign-in button
  googleButton: ["#ffffffb8", "#21242ab8", "#fcfcf9b8", "#1b2120b8", "#fdfcfeb8", "#25222cb8"],
  onGoogleButton: ["#242831", "#eceef2", "#101715", "#f2f5f2", "#2d2935", "#efecf3"],
} as const;

/** Google prescribes its own two colours for the button; the ios skin draws it as glass. */
// biome-ignore format: one token a row
const ANDROID_TOKENS = {
  drawer: ["#f8f9f9", "#21242a", "#f5f5f2", "#1b2120", "#f7f6f8", "#25222c"],
  sheet: ["#f8f9f9", "#21242a", "#f5f5f2", "#1b2120", "#f7f6f8", "#25222c"],
  googleButton: ["#ffffff", "#131314", "#ffffff", "#131314", "#ffffff", "#131314"],
  onGoogleButton: ["#1f1f1f", "#e3e3e3", "#1f1f1f", "#e3e3e3", "#1f1f1f", "#e3e3e3"],
} as const;

/**
 * The names come from the shared table alone, so a new row there is a new token at once. Renaming
 * or removing a row turns aliases that point to it, and spec colours typed as "@" plus the old
 * name, into type errors. A row added only to the android table would not become a token, so it
 * needs a shared row too.
 */
export type ColorToken = keyof typeof TOKENS;

/**
 * The order of the two spreads decides: the android rows come last and replace shared ones of the
 * same name. For sand in dark mode the index is 1 * 2 + 1 = 3, so `drawer` is "#101413" on ios,
 * while on android that value is overwritten by "#1b2120". A token without an android row, such as
 * `canvas`, is the same in both skins. `satisfies` demands an entry for each skin yet keeps the
 * precise type of the records, which an annotation with `unknown` would lose.
 */
export const colors = {
  ios: byFamily((family, mode): Record<ColorToken, string> => column(TOKENS, family, mode)),
  android: byFamily(
    (family, mode): Record<ColorToken, string> => ({
      ...column(TOKENS, family, mode),
      ...column(ANDROID_TOKENS, family, mode),
    }),
  ),
} satisfies Record<Skin, unknown>;

/** Older names and the tokens that they stand for. */
export const LEGACY_ALIASES = {
  text: "textPrimary",
  textMuted: "textTertiary",
  selected: "fillStrong",
  border: "separator",
  accentBg: "accentSubtle",
  link: "accentText",
  success: "successText",
  danger: "dangerText",
} as const satisfies Record<string, ColorToken>;

export type LegacyAlias = keyof typeof LEGACY_ALIASES;
