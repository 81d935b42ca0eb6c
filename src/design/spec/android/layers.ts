/*
 * Sets the sizes, spacing, text styles and colours of the Android surfaces that sit over or frame
 * a page. A variant is a root box plus named parts, variants are grouped into one spec per
 * component, and the specs leave through the layers map. Text metrics and shadows come from the
 * shared constants, with the colour added at the point of use. It is plain data built once at
 * module load, and several variants share the same object, so treat it as read-only.
 */
import type { AnyComponent, AnyVariant } from "../specBox";
import { action, caption, card, elevated, supporting } from "./shared";

const navBarPage = {
  root: { h: 64, padding: [0, 4, 0, 4], gap: 8, background: "@canvas" },
  parts: {
    title: { text: { size: 22, weight: 400, color: "@textHeading" } },
  },
} satisfies AnyVariant;

/**
 * Spread copies one level only, so root is spread again: modal keeps h 64, the padding and gap 8,
 * and changes just the background. Writing root with a background alone would drop the other
 * three.
 */
const navBarSpec = {
  page: navBarPage,
  modal: { ...navBarPage, root: { ...navBarPage.root, background: "@sidebar" } },
} satisfies AnyComponent;

const sheetLarge = {
  root: { background: "@m3.low", radius: [28, 28, 0, 0] },
  parts: {
    grabber: { w: 32, h: 4, y: 12, radius: 2, background: "@borderStrong" },
    header: { h: 56, padding: [0, 16, 0, 16], gap: 8 },
    title: { gap: 8, text: { size: 22, weight: 400, lineHeight: 28, color: "@textHeading" } },
    close: { w: 40, h: 40, radius: 20 },
  },
} satisfies AnyVariant;

/**
 * Both names hold the same object, so an edit to sheetLarge changes both.
 */
const sheetSpec = {
  large: sheetLarge,
  auto: sheetLarge,
} satisfies AnyComponent;

const alertSpec = {
  destructive: {
    root: {
      w: 312,
      padding: 24,
      radius: 28,
      background: { light: "@surface", dark: "@m3.high" },
      shadow: elevated,
    },
    parts: {
      title: { text: { size: 24, weight: 400, lineHeight: 32, color: "@textHeading" } },
      body: { margin: [16, 0, 0, 0], text: { ...supporting, color: "@textSecondary" } },
      button: {
        h: 40,
        padding: [0, 12, 0, 12],
        radius: 20,
        gap: 8,
        text: { ...action, color: "@m3.primary" },
      },
    },
  },
} satisfies AnyComponent;

const contextMenuSpec = {
  default: {
    root: { w: 256, padding: [8, 0, 8, 0], radius: 16, background: card, shadow: elevated },
    parts: {
      item: {
        h: 48,
        padding: [0, 16, 0, 16],
        gap: 12,
        text: { size: 14, weight: 400, color: "@textHeading" },
      },
      label: { text: { size: 14, weight: 400, color: "@textHeading" } },
      icon: { w: 20, h: 20, icon: { size: 20, color: "@textSecondary" } },
      danger: { text: { size: 14, weight: 400, color: "@dangerText" } },
    },
  },
} satisfies AnyComponent;

/**
 * The row radius follows from the root: 16 less the padding of 8 gives 8, which keeps the inner
 * and outer corners concentric.
 */
const picker = {
  root: { padding: 8, radius: 16 },
  parts: {
    label: {
      text: { size: 12, weight: 500, lineHeight: 16, letterSpacing: 0.4, color: "@textSecondary" },
    },
    row: { h: 56, gap: 12, radius: 8 },
    title: { text: { size: 16, weight: 400, lineHeight: 20, color: "@textHeading" } },
    sub: { text: { ...caption, color: "@textSecondary" } },
  },
} satisfies AnyVariant;

const pickerSpec = {
  default: picker,
  project: picker,
} satisfies AnyComponent;

/**
 * One supporting line fits exactly: 48 less 14 + 14 padding leaves its lineHeight of 20.
 */
const toastSpec = {
  default: {
    root: {
      h: 48,
      padding: [14, 16, 14, 16],
      radius: 12,
      background: "@inverse",
      shadow: elevated,
      text: { ...supporting, color: "@onInverse" },
    },
    parts: {},
  },
} satisfies AnyComponent;

export const layers = {
  "nav-bar": navBarSpec,
  sheet: sheetSpec,
  alert: alertSpec,
  "context-menu": contextMenuSpec,
  picker: pickerSpec,
  toast: toastSpec,
};
