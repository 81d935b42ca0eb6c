/*
 * Describes the iOS buttons, chips, switch and segmented control as static style data. Small base
 * objects for the common shapes are spread into variants, where later keys override earlier ones,
 * and the controls map exports the finished specs. Several variants point to the same base or part
 * object, so nothing here should be changed at run time.
 */
import type { AnyComponent, AnyVariant } from "../specBox";
import { outline, soft } from "./shared";

const filled = {
  root: {
    h: 38,
    background: "@accent",
    padding: [0, 16, 0, 16],
    radius: 22,
    shadow: soft,
    gap: 8,
    text: { size: 15, weight: 600, color: "@onAccent" },
  },
  parts: {},
} satisfies AnyVariant;

/**
 * Spreads at three levels because each copy is shallow: the text keeps size 15 and weight 600 and
 * changes only its colour, while the root keeps its height, padding, radius and shadow.
 */
const secondary = {
  ...filled,
  root: {
    ...filled.root,
    background: "@glass.glass",
    text: { ...filled.root.text, color: "@textHeading" },
  },
} satisfies AnyVariant;

/**
 * Root measurements for the two small pills. The radius is half the height, 34 / 2 = 17, which
 * gives fully round ends.
 */
const small = { h: 34, padding: [0, 15, 0, 15], radius: 17, gap: 6 } as const;

/**
 * The pressed variants respread the root of their resting state, so only the background changes
 * and the button does not move. disabled has a margin of 1 around its 32 box, so it takes up 32 +
 * 2 = 34.
 */
const button = {
  filled,
  "filled-pressed": {
    ...filled,
    root: { ...filled.root, background: { light: "#2a4875", dark: "#96a8c5" } },
  },
  secondary,
  "secondary-pressed": { ...secondary, root: { ...secondary.root, background: "@fillHover" } },
  block: {
    root: {
      h: 48,
      background: "@accent",
      padding: [0, 16, 0, 16],
      radius: 24,
      gap: 8,
      text: { size: 15.5, weight: 600, color: "@onAccent" },
    },
    parts: {},
  },
  pill: {
    root: {
      h: 44,
      padding: [0, 10, 0, 10],
      radius: 22,
      gap: 6,
      background: "@accentSubtle",
      text: { size: 14.5, weight: 600, color: "@accentText" },
    },
    parts: {},
  },
  "pill-small": {
    root: {
      ...small,
      background: "@accentSubtle",
      text: { size: 15, weight: 600, color: "@accentText" },
    },
    parts: {},
  },
  "pill-outline": {
    root: { ...small, shadow: outline, text: { size: 15, weight: 600, color: "@textHeading" } },
    parts: {},
  },
  "nav-action": {
    root: {
      h: 40,
      background: "@accent",
      padding: [0, 16, 0, 16],
      radius: 20,
      gap: 8,
      text: { size: 15, weight: 500, color: "@onAccent" },
    },
    parts: {},
  },
  link: {
    root: {
      h: 30,
      padding: [0, 14, 0, 14],
      radius: 20,
      gap: 6,
      text: { size: 13, weight: 500, color: "@textSecondary" },
    },
    parts: {},
  },
  danger: {
    root: {
      h: 46,
      background: "@surface",
      padding: [0, 26, 0, 26],
      radius: 23,
      gap: 8,
      shadow: { light: "0px 0px 0px 0.5px #c6cad2", dark: "0px 0px 0px 0.5px #505663" },
      text: { size: 16.5, weight: 500, color: "@dangerText" },
    },
    parts: {},
  },
  disabled: {
    root: {
      w: 32,
      h: 32,
      background: "@fillStrong",
      margin: 1,
      radius: 16,
      text: { color: "@textTertiary" },
    },
    parts: {},
  },
} satisfies AnyComponent;

/**
 * Serves both as a root and, in the badge variant, as a part, so it carries no gap; the roots that
 * need one add it.
 */
const round = { w: 44, h: 44, background: "@glass.glass", radius: 20, shadow: soft } as const;
const icon = { icon: { size: 20, color: "@textHeading" } } as const;

/**
 * In pressed, background has to come after the spread to win over the one in round. The badge dot
 * ends at 28 + 8 = 36, which leaves 8 to the right edge of the 44 box, equal to its y of 8.
 */
const iconButton = {
  default: { root: { ...round, gap: 8 }, parts: { icon } },
  pressed: { root: { ...round, gap: 8, background: "@fillHover" }, parts: { icon } },
  badge: {
    root: { w: 44, h: 44 },
    parts: {
      icon,
      button: round,
      badge: {
        x: 28,
        y: 8,
        w: 8,
        h: 8,
        background: "@dangerDot",
        radius: 4,
        shadow: { light: "0px 0px 0px 1.5px #ffffff", dark: "0px 0px 0px 1.5px #21242a" },
      },
    },
  },
} satisfies AnyComponent;

const chip = {
  context: {
    root: {
      h: 34,
      padding: [0, 12, 0, 12],
      radius: 17,
      gap: 6,
      background: "@fillHover",
      text: { size: 13.5, weight: 400, color: "@textPrimary" },
    },
    parts: {},
  },
  icon: {
    root: {
      w: 34,
      h: 34,
      radius: 17,
      background: "@fillHover",
      text: { size: 13.5, weight: 400, color: "@textPrimary" },
    },
    parts: {},
  },
} satisfies AnyComponent;

/**
 * A radius far above half the height of 22.4 simply gives round ends.
 */
const thumb = { w: 35.6, h: 22.4, background: "#ffffff", radius: 999 } as const;

/**
 * off keeps the fill at opacity 0 instead of leaving it out, so both states have the same three
 * parts.
 */
const switchSpec = {
  on: {
    root: { w: 60, h: 25.1, radius: 999 },
    parts: { track: { background: "@glass.track" }, fill: { background: "@accent" }, thumb },
  },
  off: {
    root: { w: 60, h: 25.1, radius: 999 },
    parts: {
      track: { background: "@glass.track" },
      fill: { background: "@accent", opacity: 0 },
      thumb,
    },
  },
} satisfies AnyComponent;

/**
 * The thumb sits (32 - 28) / 2 = 2 inside the track, and its radius is smaller by the same amount,
 * 16 - 2 = 14, so the curves stay parallel.
 */
const segmented = {
  default: {
    root: { h: 32, radius: 16 },
    parts: {
      track: { background: "@glass.glass", radius: 16, shadow: soft },
      thumb: { h: 28, background: "@glass.segmentThumb", radius: 14 },
      label: { text: { size: 13, weight: 500, color: "@textHeading" } },
    },
  },
} satisfies AnyComponent;

/**
 * switch is a reserved word, so it works as a key but not as a constant's name; hence switchSpec.
 */
export const controls = { button, "icon-button": iconButton, chip, switch: switchSpec, segmented };
