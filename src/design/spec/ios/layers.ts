/*
 * Describes the ios layers that frame or cover a page, such as bars, sheets, menus and toasts, as
 * plain data. Several variants are the same object under two keys or a spread of another variant,
 * so a change to the base reaches them too. ios.ts spreads the exported table with the others and
 * checks its names.
 */
import type { AnyComponent, AnyVariant } from "../specBox";
import { soft, sub } from "./shared";

/**
 * The top padding of 56 leaves 48 of the height for buttons of 44. The edge reaches 22 below the
 * bar, so its height is 104 + 22 = 126.
 */
const page = {
  root: { h: 104, padding: [56, 12, 0, 12], gap: 8 },
  parts: {
    title: { text: { size: 16, weight: 600, color: "@textHeading" } },
    left: { h: 44, gap: 8 },
    button: { w: 44, h: 44 },
    edge: { top: 0, right: 0, bottom: -22, left: 0, height: 126, opacity: 0 },
  },
} satisfies AnyVariant;

/**
 * Both page states point to one object; measuring `scrolled` apart needs a copy first, or `page`
 * changes with it.
 */
const navBar = {
  page,
  scrolled: page,
  modal: {
    root: { h: 72, padding: [14, 16, 0, 16], gap: 8 },
    parts: { title: { text: { size: 17, weight: 600, color: "@textHeading" } } },
  },
} satisfies AnyComponent;

const large = {
  root: { h: 786, background: "@surface", radius: 44, shadow: "0px -10px 40px 0px #0000001f" },
  parts: {
    grabber: { w: 36, h: 5, y: 7, background: "@fillStrong", radius: 3 },
    header: { h: 56, padding: [0, 12, 0, 12] },
    title: { gap: 8, text: { size: 16, weight: 600, color: "@textHeading" } },
    close: { w: 44, h: 44, background: "@glass.glass", radius: 20 },
  },
} satisfies AnyVariant;

/**
 * The alpha differs by theme: cc is 80 percent, d6 about 84. The alert's dark background uses cc,
 * so this constant cannot stand in for it.
 */
const translucent = { light: "#ffffffcc", dark: "#21242ad6" } as const;

/**
 * A new `root` replaces the old one whole, so the large root is spread inside it to keep radius
 * and shadow. The height and background must follow that spread to win over it.
 */
const sheet = {
  large,
  medium: { ...large, root: { ...large.root, h: 528.2, background: translucent } },
  auto: { ...large, root: { ...large.root, h: 456, background: translucent } },
} satisfies AnyComponent;

/** The phone's own bars and a page over all others, as they were drawn. No view reads them. */
const surroundings = {
  "status-bar": {
    top: {
      root: { h: 54 },
      parts: { time: { text: { size: 16, weight: 600, color: "@textHeading" } } },
    },
    bottom: { root: { h: 34 }, parts: {} },
  },
  modal: { default: { root: { background: "@surface", radius: 44 }, parts: {} } },
} satisfies Record<string, AnyComponent>;

/**
 * The root has no height, so none is fixed for longer text. Its padding leaves 300 - 2 × 20 = 260
 * for the content.
 */
const alert = {
  destructive: {
    root: {
      w: 300,
      padding: 20,
      background: { light: "#ffffffcc", dark: "#21242acc" },
      radius: 32,
      shadow: "0px 20px 60px 0px #00000040",
    },
    parts: {
      title: { text: { size: 16.5, weight: 700, color: "@textHeading" } },
      body: {
        margin: [6, 0, 0, 0],
        text: { size: 13.5, weight: 400, lineHeight: 19.58, color: "@textSecondary" },
      },
      button: {
        h: 46,
        background: "@glass.glass",
        padding: [0, 16, 0, 16],
        radius: 23,
        gap: 8,
        text: { size: 15.5, weight: 500, color: "@textHeading" },
      },
    },
  },
} satisfies AnyComponent;

/**
 * The root has no side padding; the items bring their own 20. `danger` differs from `label` in
 * colour alone, so both kinds of row measure the same.
 */
const contextMenu = {
  default: {
    root: {
      background: { light: "#fffffff5", dark: "#3c3e44f5" },
      padding: [6, 0, 8, 0],
      radius: 24,
    },
    parts: {
      item: {
        h: 46,
        padding: [0, 20, 0, 20],
        gap: 16,
        text: { size: 16.5, weight: 400, color: "@textHeading" },
      },
      label: { text: { size: 16.5, weight: 400, color: "@textHeading" } },
      icon: { icon: { size: 19 } },
      danger: { text: { size: 16.5, weight: 400, color: "@dangerText" } },
    },
  },
} satisfies AnyComponent;

const card = {
  root: { padding: 8, radius: 20 },
  parts: {
    label: { text: { size: 14, weight: 400, color: "@textTertiary" } },
    row: { h: 52, gap: 12, radius: 14 },
    title: { text: { size: 16.5, weight: 400, color: "@textHeading" } },
    sub: { text: sub },
  },
} satisfies AnyVariant;

/**
 * The padding leaves 38 - 2 × 11 = 16 for the line of text. The radius exceeds half the height, so
 * the ends are fully round.
 */
const toast = {
  default: {
    root: {
      h: 38,
      background: "@glass.glassSurface",
      padding: [11, 18, 11, 18],
      radius: 22,
      shadow: soft,
      text: { size: 13.5, weight: 500, color: "@textHeading" },
    },
    parts: {},
  },
} satisfies AnyComponent;

/**
 * The names that `surroundings` adds pass the check in ios.ts only because its `Unread` type lists
 * them.
 */
export const layers = {
  "nav-bar": navBar,
  sheet,
  alert,
  "context-menu": contextMenu,
  picker: { default: card, project: card },
  toast,
  ...surroundings,
};
