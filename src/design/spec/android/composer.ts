import type { ComponentSpec, Variant } from "../specBox";
import { body, caption, floating } from "./shared";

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
} satisfies Variant;

const composerSpec = {
  idle: composerIdle,
  running: composerIdle,
} satisfies ComponentSpec;

const composerWrapSpec = {
  default: {
    root: { padding: [0, 16, 16, 16], gap: 8 },
    parts: {
      input: { maxHeight: 144 },
      row: { h: 48, gap: 8 },
    },
  },
} satisfies ComponentSpec;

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
} satisfies ComponentSpec;

export const composer = {
  composer: composerSpec,
  "composer-wrap": composerWrapSpec,
  "title-pill": titlePillSpec,
};
