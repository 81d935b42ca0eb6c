/*
 * Describes Android rows, groups, empty states and status marks as static style data. Base
 * variants are declared first, and the specs below reuse them, either by reference when two states
 * look alike or by spreading them and replacing a root or a part. The lists map at the end gathers
 * the specs under their component names. Because spreads are shallow and references are shared, a
 * change to a base reaches the variants built from it.
 */
import type { AnyComponent, AnyVariant } from "../specBox";
import { caption, card, title } from "./shared";

const listGroupCard = {
  root: { margin: [0, 16, 0, 16], padding: [24, 0, 0, 0] },
  parts: {
    label: {
      padding: [0, 16, 8, 16],
      text: { size: 12, weight: 500, letterSpacing: 0.4, color: "@accentText" },
    },
    rows: { background: card, radius: 16, text: { ...title, color: "@textPrimary" } },
    foot: {
      padding: [8, 16, 0, 16],
      text: { size: 13, weight: 400, lineHeight: 18.85, color: "@textTertiary" },
    },
  },
} satisfies AnyVariant;

/**
 * card and footer are one object. plain is written out by itself, without the side margins and the
 * rows' background and radius, so a change to the label or foot text has to be made in
 * listGroupCard as well.
 */
const listGroupSpec = {
  card: listGroupCard,
  footer: listGroupCard,
  plain: {
    root: { padding: [16, 0, 0, 0] },
    parts: {
      label: {
        padding: [0, 16, 4, 16],
        text: { size: 12, weight: 500, letterSpacing: 0.4, color: "@accentText" },
      },
      rows: { text: { ...title, color: "@textPrimary" } },
      foot: {
        padding: [8, 16, 0, 16],
        text: { size: 13, weight: 400, lineHeight: 18.85, color: "@textTertiary" },
      },
    },
  },
} satisfies AnyComponent;

/**
 * Base for the row variants below. The height of 56 less 12 + 12 padding leaves 32, enough for the
 * 24 icon.
 */
const listRow = {
  root: { h: 56, padding: [12, 16, 12, 16], gap: 16 },
  parts: {
    icon: { w: 24, h: 24, icon: { size: 24, color: "@textSecondary" } },
    title: { text: { ...title, color: "@textPrimary" } },
    chevron: { w: 16, h: 16, icon: { size: 16, color: "@textTertiary" } },
  },
} satisfies AnyVariant;

/**
 * Variants that add parts spread listRow.parts first; without that, the new parts object would
 * replace icon, title and chevron. pressed changes only the root, so it shares the parts object
 * with default. In monoSub, the caption size and lineHeight stay, while mono, letterSpacing and
 * color are added.
 */
const listRowSpec = {
  default: listRow,
  plain: {
    ...listRow,
    parts: {
      ...listRow.parts,
      value: { gap: 8, text: { size: 13, weight: 400, color: "@textTertiary" } },
      sub: { text: { size: 12, weight: 400, lineHeight: 16.8, color: "@textTertiary" } },
    },
  },
  pressed: { ...listRow, root: { ...listRow.root, background: "@m3.high" } },
  value: {
    ...listRow,
    parts: {
      ...listRow.parts,
      value: { gap: 8, text: { size: 13, weight: 400, color: "@textTertiary" } },
    },
  },
  subtitle: {
    ...listRow,
    parts: {
      ...listRow.parts,
      sub: { text: { size: 12, weight: 400, lineHeight: 16.8, color: "@textTertiary" } },
    },
  },
  "sub-mono": {
    ...listRow,
    parts: {
      ...listRow.parts,
      sub: { text: { size: 12, weight: 400, lineHeight: 16.8, color: "@textTertiary" } },
      monoSub: { text: { ...caption, mono: true, letterSpacing: -0.1, color: "@textTertiary" } },
    },
  },
} satisfies AnyComponent;

/**
 * The root has no fixed height, unlike listRow, so the title and sub lines are not held to 56. The
 * sub lineHeight is 12 × 1.4 = 16.8.
 */
const optionListSelected = {
  root: { padding: [12, 16, 12, 16], gap: 16 },
  parts: {
    title: { text: { ...title, color: "@textPrimary" } },
    sub: { text: { size: 12, weight: 400, lineHeight: 16.8, color: "@textTertiary" } },
    check: { w: 20, h: 20, icon: { size: 20, color: "@accentText" } },
  },
} satisfies AnyVariant;

/**
 * The two states are the same object, check part included, so nothing in this data tells them
 * apart.
 */
const optionListSpec = {
  selected: optionListSelected,
  default: optionListSelected,
} satisfies AnyComponent;

const threadRow = {
  root: { h: 52, padding: [8, 24, 8, 24], gap: 12, background: "@canvas" },
  parts: {
    title: { text: { ...title, color: "@textHeading" } },
    time: { text: { size: 12, weight: 400, color: "@textTertiary", numeric: "tabular-nums" } },
    status: { w: 16, h: 16 },
  },
} satisfies AnyVariant;

/**
 * needs looks the same as default here. pressed respreads the root to keep h 52, the padding and
 * the gap while swapping the background.
 */
const threadRowSpec = {
  default: threadRow,
  needs: threadRow,
  pressed: { ...threadRow, root: { ...threadRow.root, background: "@m3.container" } },
} satisfies AnyComponent;

/**
 * The 64 at the end of more's padding lines up with the project name: project's own 24, the 24
 * icon and the gap of 16 add up to 64. Change one of these and the other has to follow.
 */
const sessionListSpec = {
  section: {
    root: { h: 44, padding: [18, 24, 6, 24], gap: 6 },
    parts: {
      label: { text: { size: 16, weight: 600, color: "@textHeading" } },
      chevron: { w: 12, h: 12, icon: { size: 12, color: "@textTertiary" } },
    },
  },
  project: {
    root: { h: 56, padding: [4, 10, 4, 24], gap: 16 },
    parts: {
      name: { text: { size: 16, weight: 500, color: "@textHeading" } },
      icon: { w: 24, h: 24, icon: { size: 24, color: "@textSecondary" } },
      newButton: { w: 36, h: 36, radius: 18 },
    },
  },
  more: { root: { h: 40, padding: [8, 24, 8, 64], gap: 10 }, parts: {} },
  swipe: {
    root: {},
    parts: {
      pin: { w: 64 },
    },
  },
} satisfies AnyComponent;

/**
 * The body lineHeight is 13.5 × 1.45 = 19.575, rounded to 19.58.
 */
const stateViewEmpty = {
  root: { padding: [48, 32, 48, 32], gap: 8 },
  parts: {
    title: { text: { size: 16, weight: 600, color: "@textHeading" } },
    body: { text: { size: 13.5, weight: 400, lineHeight: 19.58, color: "@textTertiary" } },
  },
} satisfies AnyVariant;

const stateViewSpec = {
  empty: stateViewEmpty,
  error: stateViewEmpty,
} satisfies AnyComponent;

/**
 * A dot is round because its radius is half its side, 8 / 2 = 4. Change the size and the radius
 * together.
 */
const statusLiveOk = {
  root: { w: 8, h: 8, radius: 4, background: "@successDot" },
  parts: {},
} satisfies AnyVariant;

/**
 * The live variants and unread are the same dot with another background. needs is a pill, with
 * radius 10 for height 20, and its text colour differs between light and dark. spinner forms a
 * ring from a 2 wide border on a 16 box with radius 8; one side in the accent colour and three in
 * the fill colour make its rotation visible.
 */
const statusSpec = {
  "live-ok": statusLiveOk,
  "live-off": { ...statusLiveOk, root: { ...statusLiveOk.root, background: "@textTertiary" } },
  "live-warn": { ...statusLiveOk, root: { ...statusLiveOk.root, background: "@warningText" } },
  unread: { ...statusLiveOk, root: { ...statusLiveOk.root, background: "@accentText" } },
  needs: {
    root: {
      h: 20,
      padding: [0, 8, 0, 8],
      radius: 10,
      gap: 4,
      background: "@accentSubtle",
      text: {
        size: 12,
        weight: 500,
        lineHeight: 16,
        color: { light: "@accentText", dark: "@infoDot" },
      },
    },
    parts: {},
  },
  diffstat: {
    root: { gap: 8 },
    parts: {
      add: { text: { ...caption, mono: true, color: "@successText" } },
      del: { opacity: 1, text: { ...caption, mono: true, color: "@dangerText" } },
    },
  },
  spinner: {
    root: {
      w: 16,
      h: 16,
      radius: 8,
      borderWidth: 2,
      borderColor: ["@accentText", "@fillStrong", "@fillStrong", "@fillStrong"],
      icon: { size: 16, color: "@accentText" },
    },
    parts: {},
  },
} satisfies AnyComponent;

export const lists = {
  "list-group": listGroupSpec,
  "list-row": listRowSpec,
  "option-list": optionListSpec,
  "thread-row": threadRowSpec,
  "session-list": sessionListSpec,
  "state-view": stateViewSpec,
  status: statusSpec,
};
