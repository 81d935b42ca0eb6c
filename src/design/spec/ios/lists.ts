/*
 * Describes the ios lists as plain data: the groups, the rows within them, and the small status
 * marks and notes that go with them. Variants are built by spreading a base row and replacing its
 * root or single parts, so the order of spreads decides which value wins. Insets and radii of rows
 * and groups are separate numbers that have to be changed together.
 */
import type { AnyComponent, AnyVariant } from "../specBox";
import { sub } from "./shared";

/**
 * The separator starts where a row's title does: 18 of padding, 22 of icon and 16 of gap make 56.
 * Its matrix halves the vertical scale, so a height of 1 is drawn as 0.5.
 */
const card = {
  root: { padding: [22, 0, 0, 0], margin: [0, 16, 0, 16] },
  parts: {
    label: {
      padding: [0, 18, 8, 18],
      text: { size: 14, weight: 400, color: "@textTertiary" },
    },
    rows: { background: "@surface", radius: 24, text: { size: 16 } },
    separator: {
      left: 56,
      right: 18,
      height: 1,
      transform: "matrix(1, 0, 0, 0.5, 0, 0)",
      background: "@separator",
    },
    foot: {
      padding: [8, 18, 0, 18],
      text: { size: 13, weight: 400, lineHeight: 18.85, color: "@textTertiary" },
    },
  },
} satisfies AnyVariant;

/**
 * `plain` takes the card's separator but moves its left end to 20, the side padding of the plain
 * rows. `card` and `footer` are one object.
 */
const listGroup = {
  card,
  footer: card,
  plain: {
    root: { margin: [10, 0, 0, 0] },
    parts: {
      label: {
        padding: [18, 20, 6, 20],
        text: { size: 11.5, weight: 400, mono: true, letterSpacing: 0.12, color: "@textTertiary" },
      },
      separator: { ...card.parts.separator, left: 20, right: 0 },
    },
  },
} satisfies AnyComponent;

/**
 * Only the top corners are round, with the 24 of the card around the rows, as for the first row of
 * a group. The `value` variant rounds the bottom corners instead, and `subtitle` rounds all four.
 */
const row = {
  root: { h: 52, padding: [12, 18, 12, 18], radius: [24, 24, 0, 0], gap: 16 },
  parts: {
    icon: { w: 22, h: 20 },
    title: { text: { size: 16.5, weight: 400, color: "@textPrimary" } },
    chevron: { icon: { size: 14, color: "@textQuaternary" } },
  },
} satisfies AnyVariant;

const value = { gap: 6, text: { size: 13.5, weight: 400, color: "@textTertiary" } } as const;
/**
 * Has no height, so each variant that spreads it must add its own.
 */
const plain = { padding: [11, 20, 11, 20], gap: 12 } as const;
const plainTitle = { text: { size: 15.5, weight: 400, color: "@textPrimary" } } as const;

/**
 * The plain variants do not spread `row.root` and so have no radius. They still take the icon and
 * chevron from `row.parts`; `title` comes after that spread because it has to replace the one in
 * it.
 */
const listRow = {
  default: row,
  pressed: { ...row, root: { ...row.root, background: "@fillSubtle" } },
  value: { root: { ...row.root, radius: [0, 0, 24, 24] }, parts: { ...row.parts, value } },
  subtitle: {
    root: { ...row.root, h: 62.5, radius: 24 },
    parts: { ...row.parts, sub: { text: sub } },
  },
  plain: {
    root: { ...plain, h: 50 },
    parts: { ...row.parts, title: plainTitle, value, sub: { text: sub } },
  },
  "sub-mono": {
    root: { ...plain, h: 59.5 },
    parts: {
      ...row.parts,
      title: plainTitle,
      monoSub: {
        text: {
          size: 11.5,
          weight: 400,
          lineHeight: 16.1,
          letterSpacing: -0.11,
          mono: true,
          color: "@textTertiary",
        },
      },
    },
  },
} satisfies AnyComponent;

/**
 * Serves both as a part of a thread row and as the root of a status mark, so an edit here changes
 * the two alike.
 */
const needsTag = {
  h: 20,
  padding: [0, 7, 0, 7],
  radius: 10,
  background: { light: "#31558a1c", dark: "#b1c6e829" },
  text: { size: 11.5, weight: 500, color: { light: "@accentText", dark: "@infoDot" } },
} as const;

/**
 * Tabular figures share one width, which keeps the times of different rows aligned. The status box
 * of 13 by 13 has the size of the spinner below.
 */
const thread = {
  root: { h: 48, background: "@canvas", padding: [12, 20, 12, 20], gap: 10 },
  parts: {
    title: { text: { size: 16, weight: 400, letterSpacing: -0.1, color: "@textHeading" } },
    time: { text: { size: 13, weight: 400, numeric: "tabular-nums", color: "@textTertiary" } },
    status: { w: 13, h: 13 },
  },
} satisfies AnyVariant;

/**
 * `needs` adds a part and leaves the root alone, while `pressed` swaps only the background, so
 * neither changes the row's height.
 */
const threadRow = {
  default: thread,
  needs: { ...thread, parts: { ...thread.parts, tag: needsTag } },
  pressed: { ...thread, root: { ...thread.root, background: "@fillSubtle" } },
} satisfies AnyComponent;

/**
 * The title's style is borrowed from the list row and follows any change made there.
 */
const option = {
  root: { h: 80, padding: [12, 18, 12, 18], gap: 16 },
  parts: { title: row.parts.title, sub: { text: sub } },
} satisfies AnyVariant;

/**
 * Both variants have the same root, so selecting an option adds the check without changing the
 * measured height.
 */
const optionList = {
  selected: {
    ...option,
    parts: { ...option.parts, check: { icon: { size: 20, color: "@accentText" } } },
  },
  default: option,
} satisfies AnyComponent;

const state = {
  root: { padding: [48, 32, 48, 32], gap: 8 },
  parts: {
    title: { text: { size: 16, weight: 600, color: "@textHeading" } },
    body: { text: { size: 13.5, weight: 400, lineHeight: 19.58, color: "@textTertiary" } },
  },
} satisfies AnyVariant;

/**
 * Half of 7 is 3.5, which makes the box a circle.
 */
const dot = { w: 7, h: 7, radius: 3.5 } as const;
/**
 * A text style rather than a box, so it is spread inside `text`, where each count adds its colour.
 */
const count = { size: 11.5, weight: 400, mono: true } as const;

/**
 * The spinner is a circle of 13 with a radius of 6.5. Its four border colours differ on one side
 * only, which makes a turn visible.
 */
const status = {
  "live-ok": { root: { ...dot, background: "@successDot" }, parts: {} },
  "live-off": { root: { ...dot, background: "@textQuaternary" }, parts: {} },
  "live-warn": { root: { ...dot, background: "@warningDot" }, parts: {} },
  unread: { root: { ...dot, background: "@accent" }, parts: {} },
  needs: { root: needsTag, parts: {} },
  diffstat: {
    root: { gap: 6 },
    parts: {
      add: { text: { ...count, color: "@successText" } },
      del: { opacity: 0.85, text: { ...count, color: "@dangerText" } },
    },
  },
  spinner: {
    root: {
      w: 13,
      h: 13,
      radius: 6.5,
      borderWidth: 1,
      borderColor: ["@textSecondary", "@fillStrong", "@fillStrong", "@fillStrong"],
    },
    parts: {},
  },
} satisfies AnyComponent;

export const lists = {
  "list-group": listGroup,
  "list-row": listRow,
  "thread-row": threadRow,
  "option-list": optionList,
  "state-view": { empty: state, error: state },
  status,
};
