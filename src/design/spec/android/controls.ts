/*
 * Describes the Android buttons, chips, switch and segmented control, variant by variant. Three
 * base buttons carry the measures, and most button variants spread one of them and replace what
 * differs. Spreads copy one level only, so a variant that changes root or parts has to spread that
 * level again or lose the rest. Exported keys are the group names that the showcase sections refer
 * to.
 */
import type { AnyComponent, AnyVariant } from "../specBox";
import { action } from "./shared";

const buttonFilled = {
  root: {
    h: 40,
    padding: [0, 24, 0, 24],
    radius: 20,
    background: "@m3.primary",
    gap: 8,
    text: { ...action, color: "@m3.onPrimary" },
  },
  parts: {},
} satisfies AnyVariant;

/**
 * No background is set here, so the one-point outline alone marks the edge. The measures repeat
 * those of the filled button.
 */
const buttonSecondary = {
  root: {
    h: 40,
    padding: [0, 24, 0, 24],
    radius: 20,
    borderWidth: 1,
    borderColor: "@m3.outline",
    gap: 8,
    text: { ...action, color: "@m3.primary" },
  },
  parts: {},
} satisfies AnyVariant;

/**
 * Side padding is 12 against 24 for the filled button, as there is no filled or outlined edge to
 * keep clear of.
 */
const buttonLink = {
  root: {
    h: 40,
    padding: [0, 12, 0, 12],
    radius: 20,
    gap: 8,
    text: { ...action, color: "@m3.primary" },
  },
  parts: {},
} satisfies AnyVariant;

/**
 * A replaced text drops the inherited one entirely, which is why action is spread each time. Take
 * pill: height 40, padding 24, radius 20 and gap 8 come from buttonFilled, and just the colours
 * change. Block is the very same object as filled. Disabled starts from the link, which has no
 * background, and widens its padding to 24. The 32-high variants take radius 16 to stay fully
 * rounded.
 */
const buttonSpec = {
  filled: buttonFilled,
  "filled-pressed": {
    ...buttonFilled,
    root: {
      ...buttonFilled.root,
      background: "@accentHover",
      text: { ...action, color: "@onAccent" },
    },
  },
  secondary: buttonSecondary,
  "secondary-pressed": {
    ...buttonSecondary,
    root: { ...buttonSecondary.root, background: "@fillSubtle" },
  },
  block: buttonFilled,
  pill: {
    ...buttonFilled,
    root: {
      ...buttonFilled.root,
      background: "@m3.secondary",
      text: { ...action, color: "@m3.primary" },
    },
  },
  "pill-small": {
    root: {
      h: 32,
      padding: [0, 16, 0, 16],
      radius: 16,
      background: "@m3.secondary",
      gap: 8,
      text: { ...action, color: "@m3.primary" },
    },
    parts: {},
  },
  "pill-outline": {
    ...buttonSecondary,
    root: { ...buttonSecondary.root, h: 32, padding: [0, 16, 0, 16], radius: 16 },
  },
  "nav-action": { ...buttonFilled, root: { ...buttonFilled.root, padding: [0, 20, 0, 20] } },
  link: buttonLink,
  danger: {
    ...buttonFilled,
    root: {
      ...buttonFilled.root,
      background: "@dangerBg",
      text: { ...action, color: "@dangerText" },
    },
  },
  disabled: {
    ...buttonLink,
    root: {
      ...buttonLink.root,
      padding: [0, 24, 0, 24],
      text: { ...action, color: "@textTertiary" },
    },
  },
} satisfies AnyComponent;

const iconButton = {
  root: { w: 48, h: 48, radius: 24 },
  parts: {
    icon: { w: 22, h: 22, icon: { size: 22, color: "@textHeading" } },
  },
} satisfies AnyVariant;

/**
 * The badge variant spreads parts first so that the icon survives. Measured from the box's corner,
 * the dot covers 31 to 39 across and 9 to 17 down. A centred 22 glyph in a 48 box covers 13 to 35,
 * so the dot overlaps its upper right corner.
 */
const iconButtonSpec = {
  default: iconButton,
  pressed: { ...iconButton, root: { ...iconButton.root, background: "@fillHover" } },
  badge: {
    ...iconButton,
    parts: {
      ...iconButton.parts,
      badge: { x: 31, y: 9, w: 8, h: 8, radius: 4, background: "@dangerDot" },
    },
  },
} satisfies AnyComponent;

/**
 * The icon chip fixes its width at 36 and drops the padding and gap, which makes it a circle of
 * the same height as the text chip.
 */
const chipSpec = {
  context: {
    root: {
      h: 36,
      padding: [0, 12, 0, 12],
      radius: 18,
      gap: 6,
      background: "@fillHover",
      text: { size: 13.5, weight: 400, color: "@textPrimary" },
    },
    parts: {},
  },
  icon: {
    root: {
      w: 36,
      h: 36,
      radius: 18,
      background: "@fillHover",
      text: { size: 13.5, weight: 400, color: "@textPrimary" },
    },
    parts: {},
  },
} satisfies AnyComponent;

/**
 * The handle grows from 16 when off to 24 when on, leaving 8 or 4 above and below it in the
 * 32-high track. The fill keeps its colour when off and goes to opacity 0 instead. Root and track
 * share a colour, as do thumb and handle, so change each pair together.
 */
const switchSpec = {
  on: {
    root: { w: 52, h: 32, radius: 16, background: "@m3.primary" },
    parts: {
      track: { background: "@m3.primary" },
      fill: { background: "@m3.primary" },
      thumb: { background: "@m3.onPrimary" },
      handle: { w: 24, h: 24, radius: 12, background: "@m3.onPrimary" },
    },
  },
  off: {
    root: { w: 52, h: 32, radius: 16, background: "@m3.highest" },
    parts: {
      track: { background: "@m3.highest" },
      fill: { background: "@m3.primary", opacity: 0 },
      thumb: { background: "@textSecondary" },
      handle: { w: 16, h: 16, radius: 8, background: "@textSecondary" },
    },
  },
} satisfies AnyComponent;

/**
 * The thumb is as tall as the control, and its colour is repeated in selected.
 */
const segmentedSpec = {
  default: {
    root: { h: 40, radius: 20, borderWidth: 1, borderColor: "@m3.outline" },
    parts: {
      track: { radius: 20 },
      thumb: { h: 40, background: "@m3.secondary" },
      selected: { background: "@m3.secondary" },
      item: { padding: [0, 12, 0, 12] },
      label: { text: { ...action, color: "@textHeading" } },
    },
  },
} satisfies AnyComponent;

export const controls = {
  button: buttonSpec,
  "icon-button": iconButtonSpec,
  chip: chipSpec,
  switch: switchSpec,
  segmented: segmentedSpec,
};
