/*
 * Describes the Android drawer and home screen as data: cards, the composer entry, the floating
 * dock and the summary of today. Variants here are often different pieces of one component, such
 * as a stat, a card and a ring, rather than states of the same piece. Parts that two dock variants
 * need live in one shared constant.
 */
import type { AnyComponent, AnyVariant } from "../specBox";
import { body, elevated, floating, plate } from "./shared";

/**
 * Menu items and recent entries differ in height and icon size but share an icon width of 22.
 * Their labels therefore both start at 16 + 22 + 12 = 50 and line up. Radius 24 is half of an
 * item's 48 and more than half of a recent entry's 44, so both have round ends.
 */
const drawerSpec = {
  default: {
    root: { background: "@m3.low" },
    parts: {
      head: { padding: [12, 28, 16, 28], gap: 10 },
      logo: { w: 28, h: 28 },
      brand: { text: { size: 19, weight: 700, letterSpacing: -0.19, color: "@textHeading" } },
      label: {
        padding: [18, 16, 8, 16],
        text: { size: 12, weight: 500, letterSpacing: 0.4, color: "@textTertiary" },
      },
      footer: { padding: [8, 16, 36, 20], gap: 12 },
      account: { w: 48, h: 48, radius: 24 },
      newButton: {
        h: 56,
        padding: [0, 20, 0, 16],
        radius: 16,
        gap: 12,
        background: "@accent",
        text: { size: 14, weight: 500, color: "@onAccent" },
      },
    },
  },
  item: {
    root: { h: 48, padding: [0, 16, 0, 16], radius: 24, gap: 12 },
    parts: {
      label: { text: { size: 14, weight: 500, color: "@textPrimary" } },
      icon: { w: 22, h: 20, icon: { size: 20, color: "@textSecondary" } },
    },
  },
  recent: {
    root: { h: 44, padding: [0, 16, 0, 16], radius: 24, gap: 12 },
    parts: {
      label: { text: { size: 14, weight: 400, color: "@textSecondary" } },
      icon: { w: 22, h: 18, icon: { size: 18, color: "@textTertiary" } },
    },
  },
} satisfies AnyComponent;

/**
 * A task card is 160 wide with padding 14, which leaves 132 for its content.
 */
const homeCardSpec = {
  section: { root: { h: 48, gap: 8 }, parts: {} },
  task: { root: { w: 160, padding: 14, radius: 16, background: plate }, parts: {} },
} satisfies AnyComponent;

/**
 * The side padding of 14 and 17 repeats that of the composer in the dock, written out separately
 * in both places.
 */
const homeComposerSpec = {
  default: {
    root: { padding: [0, 14, 0, 17] },
    parts: {
      icon: { w: 18, h: 18, icon: { size: 18, color: "@textTertiary" } },
    },
  },
} satisfies AnyComponent;

/**
 * Search is a 56 circle, as tall as the composer beside it. With the dock's gap of 8 it takes 64
 * from the composer's width.
 */
const dockParts = {
  composer: {
    h: 56,
    padding: [0, 14, 0, 17],
    gap: 12,
    radius: 28,
    background: "@surface",
    shadow: floating,
    text: { ...body, color: "@textSecondary" },
  },
  search: { w: 56, h: 56, radius: 28, background: "@surface", shadow: floating },
} satisfies AnyVariant["parts"];

/**
 * Both variants hold the same parts object, so an edit to dockParts reaches the two of them.
 */
const homeDockSpec = {
  default: { root: { h: 56, gap: 8 }, parts: dockParts },
  /** The button that floats over the session lists. */
  sessions: {
    root: {
      h: 56,
      padding: [0, 20, 0, 16],
      gap: 12,
      radius: 16,
      background: "@m3.secondary",
      shadow: elevated,
    },
    parts: dockParts,
  },
} satisfies AnyComponent;

/**
 * The variant called plate and the imported background of that name are separate things; card uses
 * the background too. Tabular figures give digits equal width, so a changing number does not shift
 * its neighbours. In the ring, 100 less the centre's 76 leaves a band of 12 on each side.
 */
const homeTodaySpec = {
  stat: {
    root: { h: 24, gap: 8 },
    parts: {
      icon: { w: 24, h: 24, radius: 8 },
      value: { text: { size: 13, weight: 400, color: "@textSecondary" } },
    },
  },
  plate: {
    root: { margin: [2, 0, 0, 0], padding: [16, 18, 20, 18], radius: 20, background: plate },
    parts: {
      sumValue: { text: { size: 34, weight: 600, letterSpacing: -0.6, color: "@textHeading" } },
      sumUnit: { text: { size: 15, weight: 400, color: "@textSecondary" } },
      stats: { gap: 8, margin: [14, 0, 0, 0] },
    },
  },
  card: {
    root: { padding: 14, radius: 16, background: plate },
    parts: {
      spin: { w: 11, h: 11 },
      name: {
        gap: 6,
        padding: [0, 28, 0, 0],
        margin: [0, 0, 14, 0],
        text: { size: 15, weight: 500, color: "@textHeading" },
      },
      run: {
        gap: 4,
        text: { size: 12.5, weight: 500, numeric: "tabular-nums", color: "@textSecondary" },
      },
      nameIcon: { w: 13, h: 13 },
    },
  },
  ring: {
    root: { w: 100, h: 100 },
    parts: {
      center: { w: 76, h: 76 },
      value: { text: { size: 19, weight: 600, numeric: "tabular-nums", color: "@textHeading" } },
      label: { text: { size: 10.5, weight: 400, color: "@textSecondary" } },
    },
  },
} satisfies AnyComponent;

/**
 * These keys become component names in the merged Android spec, so they must not clash with those
 * of other areas.
 */
export const home = {
  drawer: drawerSpec,
  "home-card": homeCardSpec,
  "home-composer": homeComposerSpec,
  "home-dock": homeDockSpec,
  "home-today": homeTodaySpec,
};
