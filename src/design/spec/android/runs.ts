/*
 * Describes how an agent run is drawn on Android: its heading, steps, plan, result and approval
 * request. Base variants are spread into their states, usually to change a colour, and the specs
 * are exported together in the runs map. Nested content in the thinking and tools blocks is
 * indented by numbers that match the icon column of the action rows. Code text and row sizes are
 * repeated in places, so related specs should be changed together.
 */
import type { AnyComponent, AnyVariant } from "../specBox";
import { action, caption, outline, strong, supporting } from "./shared";

const runHeadLive = {
  root: { h: 40, gap: 8 },
  parts: {
    time: { text: { ...caption, mono: true, numeric: "tabular-nums", color: "@textSecondary" } },
    label: { text: { ...strong, color: "@textPrimary" } },
    chevron: { w: 16, h: 16, icon: { size: 16, color: "@textTertiary" } },
  },
} satisfies AnyVariant;

/**
 * The states differ only in the label's colour. The override replaces the whole label part, which
 * is why strong is spread again: with just a colour, the size, weight and lineHeight would be
 * lost.
 */
const runHeadSpec = {
  live: runHeadLive,
  done: {
    ...runHeadLive,
    parts: { ...runHeadLive.parts, label: { text: { ...strong, color: "@textSecondary" } } },
  },
  wait: {
    ...runHeadLive,
    parts: { ...runHeadLive.parts, label: { text: { ...strong, color: "@warningText" } } },
  },
} satisfies AnyComponent;

/**
 * The label begins at icon 18 + gap 10 = 28. The thinking and tools blocks below rely on that
 * offset for their indent.
 */
const runActionAction = {
  root: { h: 36, gap: 10, radius: 8 },
  parts: {
    icon: { w: 18, h: 18, icon: { size: 18, color: "@textTertiary" } },
    label: { text: { ...supporting, color: "@textTertiary" } },
    chevron: { w: 14, h: 14, icon: { size: 14, color: "@textTertiary" } },
  },
} satisfies AnyVariant;

const runActionSpec = {
  action: runActionAction,
  thinking: runActionAction,
} satisfies AnyComponent;

const runNarrationSpec = {
  default: {
    root: { margin: [4, 0, 8, 0] },
    parts: {
      text: { margin: [0, 0, 8, 0], text: { ...supporting, color: "@textSecondary" } },
    },
  },
} satisfies AnyComponent;

/**
 * Margin 8, border 2 and padding 18 add up to 28, so the text lines up with the run-action label
 * and the rule falls under its icon. Change one of the three and adjust another to keep the sum.
 */
const runThinkingSpec = {
  default: {
    root: {
      margin: [0, 0, 8, 8],
      padding: [0, 0, 0, 18],
      borderWidth: [0, 0, 0, 2],
      borderColor: "@ring",
    },
    parts: {
      line: { margin: [0, 0, 8, 0], text: { ...supporting, color: "@textSecondary" } },
    },
  },
} satisfies AnyComponent;

/**
 * The root repeats run-thinking's indent of 8 + 2 + 18 = 28, so both kinds of block line up.
 * Tabular figures in meta keep the digits the same width, so changing numbers do not shift the
 * text.
 */
const runToolsSpec = {
  default: {
    root: {
      margin: [0, 0, 8, 8],
      padding: [0, 0, 0, 18],
      borderWidth: [0, 0, 0, 2],
      borderColor: "@ring",
    },
    parts: {
      row: { h: 36, gap: 8, text: { ...supporting, color: "@textSecondary" } },
      verb: { text: { ...supporting, color: "@textSecondary" } },
      meta: { text: { ...caption, mono: true, numeric: "tabular-nums", color: "@textSecondary" } },
      chip: {
        padding: [2, 6, 2, 6],
        radius: 6,
        background: "@fill",
        text: { ...caption, mono: true, color: "@textPrimary" },
      },
    },
  },
} satisfies AnyComponent;

/**
 * badgeRun draws its ring as an inset shadow, which takes no layout space, so it keeps the 18 box
 * of the plain badge. Its colours are those of the shared outline, 2px wide instead of 1px, and
 * are written out here, so they do not follow a change to outline. The pill is exactly one line
 * high: 2 + 16 + 2 = 20.
 */
const runPlanSpec = {
  default: {
    root: {
      margin: [8, 0, 16, 0],
      padding: [4, 16, 8, 16],
      radius: 16,
      background: "@surface",
      shadow: outline,
    },
    parts: {
      head: { h: 40, gap: 8 },
      title: { text: { size: 14, weight: 600, lineHeight: 20, color: "@textHeading" } },
      meta: { text: { ...caption, mono: true, color: "@textSecondary" } },
      row: { h: 36, gap: 10 },
      rowNext: { borderWidth: [0, 0, 0, 0] },
      badge: { w: 18, h: 18, radius: 9 },
      badgeRun: {
        w: 18,
        h: 18,
        radius: 9,
        shadow: { light: "0px 0px 0px 2px inset #e3e5e9", dark: "0px 0px 0px 2px inset #30343c" },
      },
      name: { text: { ...supporting, color: "@textPrimary" } },
      pill: {
        h: 20,
        padding: [2, 8, 2, 8],
        radius: 10,
        text: { size: 12, weight: 500, lineHeight: 16, color: "@textSecondary" },
      },
    },
  },
} satisfies AnyComponent;

/**
 * With no fixed height, one line gives 6 + 20 + 6 = 32, and the radius of 16 makes the ends fully
 * round. A wrapped detail grows the box and leaves it a rounded rectangle.
 */
const runResultOk = {
  root: {
    margin: [4, 0, 12, 0],
    padding: [6, 12, 6, 10],
    gap: 8,
    radius: 16,
    maxWidth: 380,
    background: "@successBg",
  },
  parts: {
    icon: { w: 16, h: 16, icon: { size: 16, color: "@successText" } },
    label: { text: { ...strong, color: "@successText" } },
    detail: { opacity: 1, text: { ...supporting, color: "@successText" } },
  },
} satisfies AnyVariant;

/**
 * default keeps ok's spacing and maxWidth of 380 and changes the colours. Each overridden part is
 * written in full, as a part is replaced whole and not merged.
 */
const runResultSpec = {
  ok: runResultOk,
  default: {
    root: { ...runResultOk.root, background: "@fill" },
    parts: {
      ...runResultOk.parts,
      icon: { w: 16, h: 16, icon: { size: 16, color: "@textSecondary" } },
      label: { text: { ...strong, color: "@textSecondary" } },
      detail: { opacity: 1, text: { ...supporting, color: "@textSecondary" } },
    },
  },
} satisfies AnyComponent;

/**
 * The foot's negative margins take 4 + 8 = 12 off its height in the layout, so a 32 high link
 * there would take up only 20 while keeping its full press area. button sets only the height.
 */
const runApprovalSpec = {
  default: {
    root: {},
    parts: {
      question: {
        margin: [4, 0, 0, 0],
        text: { size: 16, weight: 600, lineHeight: 24, color: "@textHeading" },
      },
      why: { text: { ...caption, color: "@textTertiary" } },
      top: { h: 20, gap: 8, text: { ...strong, color: "@warningText" } },
      icon: { w: 18, h: 18, icon: { size: 18, color: "@warningText" } },
      link: { h: 32, padding: [0, 8, 0, 8], radius: 16, text: { ...action, color: "@accentText" } },
      actions: { gap: 8 },
      button: { h: 40 },
      foot: { margin: [-4, 0, -8, 0] },
      command: {
        text: { size: 13.5, weight: 400, lineHeight: 20, mono: true, color: "@textPrimary" },
      },
    },
  },
} satisfies AnyComponent;

/**
 * Padding 15 plus border 1 puts the content 16 from the outer edge. The command text repeats the
 * style in run-approval, so keep the two alike.
 */
const inlineCardSpec = {
  approval: {
    root: {
      margin: [8, 0, 16, 0],
      padding: [15, 15, 15, 15],
      gap: 12,
      radius: 16,
      background: "@surface",
      borderWidth: 1,
      borderColor: "@warningDot",
    },
    parts: {
      command: {
        padding: [12, 12, 12, 12],
        radius: 8,
        background: "@inset",
        text: { size: 13.5, weight: 400, lineHeight: 20, mono: true, color: "@textPrimary" },
      },
      actions: { gap: 8 },
    },
  },
} satisfies AnyComponent;

export const runs = {
  "run-head": runHeadSpec,
  "run-action": runActionSpec,
  "run-narration": runNarrationSpec,
  "run-thinking": runThinkingSpec,
  "run-tools": runToolsSpec,
  "run-plan": runPlanSpec,
  "run-result": runResultSpec,
  "run-approval": runApprovalSpec,
  "inline-card": inlineCardSpec,
};
