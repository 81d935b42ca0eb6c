/*
 * Describes the Android message composer, its wrapper, the attachment tray and the title pill as
 * data. Names starting with @ stand for theme colours, and text styles come from the shared
 * module. The satisfies checks verify the shape and still keep the exact keys.
 */
import type { AnyComponent, AnyVariant, SpecColor } from "../specBox";
import { body, caption, floating, outline, supporting } from "./shared";

/**
 * The radius of 20 is half of 40, which makes send and chip round. The chip's background has zero
 * alpha, so it keeps its size but paints nothing.
 */
const composerIdle = {
  root: { padding: [8, 12, 8, 12], gap: 0, radius: 28, background: "@surface", shadow: floating },
  parts: {
    input: {
      h: 24,
      padding: [8, 8, 8, 8],
      text: { ...body, placeholder: "@textSecondary", color: "@textPrimary" },
    },
    send: { w: 40, h: 40, radius: 20, margin: 0, background: "@m3.primary" },
    chip: { w: 40, h: 40, radius: 20, background: "#00000000" },
  },
} satisfies AnyVariant;

/**
 * Both states point to the same object, so an edit to composerIdle changes the running look as
 * well.
 */
const composerSpec = {
  idle: composerIdle,
  running: composerIdle,
} satisfies AnyComponent;

const composerWrapSpec = {
  default: {
    root: { padding: [0, 16, 16, 16], gap: 8 },
    parts: {
      input: { maxHeight: 144 },
      row: { h: 48, gap: 8 },
    },
  },
} satisfies AnyComponent;

/**
 * The side margins of -16 widen the strip past its container and the padding of 16 moves the
 * content back, so tiles start at the old edge but have the wider strip to run into.
 */
const trayStrip = { margin: [0, -16, 0, -16], padding: [0, 16, 0, 16], gap: 8 };

/** The parts of a tile: its name in `strong`, everything else in `quiet`. */
const trayTile = (strong: SpecColor, quiet: SpecColor) => ({
  tile: { maxWidth: 220, padding: [0, 2, 0, 0], radius: 16 },
  body: { padding: [8, 0, 8, 8], gap: 8, radius: 16 },
  thumb: { w: 36, h: 36, radius: 8, icon: { size: 18, color: quiet } },
  name: { text: { ...supporting, color: strong } },
  caption: { text: { ...caption, numeric: "tabular-nums" as const, color: quiet } },
  remove: { w: 24, h: 24, radius: 12, icon: { size: 16, color: quiet } },
});

/**
 * In both tiles the thumb's radius of 8 is the body's 16 less its padding of 8, which keeps the
 * corners concentric.
 */
const plainTile = trayTile("@textPrimary", "@textSecondary");
const failedTile = trayTile("@dangerText", "@dangerText");

/**
 * Replacing tile or thumb replaces the whole part, so its sizes are spread in again before the
 * colour is added. Failed tiles swap the surface and outline for a danger background.
 */
const attachmentTraySpec = {
  default: {
    root: trayStrip,
    parts: {
      ...plainTile,
      tile: { ...plainTile.tile, background: "@surface", shadow: outline },
      thumb: { ...plainTile.thumb, background: "@fill" },
    },
  },
  failed: {
    root: trayStrip,
    parts: { ...failedTile, tile: { ...failedTile.tile, background: "@dangerBg" } },
  },
} satisfies AnyComponent;

/**
 * The root and the button repeat the same height, padding and radius, so change them together.
 */
const titlePillSpec = {
  default: {
    root: { h: 48, padding: [0, 12, 0, 12], radius: 12 },
    parts: {
      button: { h: 48, padding: [0, 12, 0, 12], radius: 12 },
      title: { text: { size: 16, weight: 500, lineHeight: 20, color: "@textHeading" } },
      where: { gap: 4, text: { ...caption, color: "@textSecondary" } },
      whereIcon: { w: 12, h: 12, icon: { size: 12, color: "@textSecondary" } },
    },
  },
} satisfies AnyComponent;

export const composer = {
  "attachment-tray": attachmentTraySpec,
  composer: composerSpec,
  "composer-wrap": composerWrapSpec,
  "title-pill": titlePillSpec,
};
