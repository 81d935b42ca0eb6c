/*
 * Holds the Android look of the conversation: messages, their action rows, cards, notices and
 * smaller inserts. The specs are independent constants that draw on shared text styles and
 * outlines, add a colour where they use them, and are collected in the messages map. Some
 * measurements are repeated between specs instead of being shared, so bubbles, code text and the
 * editing box need to be changed together. Negative margins and paddings that allow for a border
 * depend on sizes given nearby.
 */
import type { AnyComponent } from "../specBox";
import { action, body, caption, floating, outline, strong, supporting } from "./shared";

const chatStreamSpec = {
  default: { root: { padding: [8, 16, 8, 16] }, parts: {} },
} satisfies AnyComponent;

/**
 * The text style sits on both the root and the text part, so keep the two equal. User text uses a
 * lineHeight of 16 × 1.4 = 22.4, while agent text takes 24 from body. Code is 13.5 × 1.5 = 20.25,
 * the same style as the code part in markdownSpec.
 */
const messageSpec = {
  user: {
    root: {
      margin: [8, 0, 8, 0],
      padding: [10, 16, 10, 16],
      radius: 20,
      background: "@fillHover",
      text: { size: 16, weight: 400, lineHeight: 22.4, color: "@textPrimary" },
    },
    parts: {
      text: { text: { size: 16, weight: 400, lineHeight: 22.4, color: "@textPrimary" } },
    },
  },
  agent: {
    root: { margin: [8, 0, 8, 0], text: { ...body, color: "@textPrimary" } },
    parts: {
      text: { text: { ...body, color: "@textPrimary" } },
      code: {
        text: { size: 13.5, weight: 400, lineHeight: 20.25, mono: true, color: "@textPrimary" },
      },
    },
  },
} satisfies AnyComponent;

/**
 * The bubble repeats the padding, radius, background and text of messageSpec.user, so a change
 * there belongs here too. The other variants leave the root empty and describe only the parts they
 * add. In acts, an 18 icon centred in a 36 button sits 9 in from the button's edge; the margin of
 * -5 takes that back to 4.
 */
const userMessageSpec = {
  default: {
    root: { margin: [16, 0, 12, 0], maxWidth: 304 },
    parts: {
      bubble: {
        padding: [10, 16, 10, 16],
        radius: 20,
        background: "@fillHover",
        text: { size: 16, weight: 400, lineHeight: 22.4, color: "@textPrimary" },
      },
    },
  },
  actions: {
    root: {},
    parts: {
      acts: { h: 36, gap: 4, margin: [0, -5, 0, 0] },
      time: { margin: [4, 4, 0, 0], text: { ...caption, color: "@textTertiary" } },
      button: { w: 36, h: 36, radius: 18 },
      icon: { w: 18, h: 18, icon: { size: 18, color: "@textTertiary" } },
    },
  },
  edited: {
    root: {},
    parts: {
      tag: { margin: [0, 4, 4, 0], text: { ...caption, mono: true, color: "@textTertiary" } },
    },
  },
  more: {
    root: {},
    parts: {
      button: {
        h: 36,
        padding: [0, 12, 0, 12],
        radius: 18,
        text: { ...strong, color: "@textTertiary" },
      },
    },
  },
} satisfies AnyComponent;

/**
 * item has the same maxWidth of 304 as the root of user-message, so a queued bubble wraps at the
 * same width as a sent one. The bubble part sets only its opacity; its fill and padding are not
 * given here.
 */
const queuedSpec = {
  default: {
    root: {},
    parts: {
      bubble: { opacity: 0.7 },
      caption: {
        h: 32,
        gap: 6,
        margin: [0, -4, 0, 0],
        text: { ...caption, color: "@textTertiary" },
      },
      captionIcon: { w: 14, h: 14, icon: { size: 14, color: "@textTertiary" } },
      item: { margin: [8, 0, 8, 0], maxWidth: 304 },
      menu: { h: 32, margin: [0, 0, 0, 4], radius: 16 },
    },
  },
} satisfies AnyComponent;

/**
 * The root uses the same margin, radius and background as the user message bubble and its wrapper,
 * so switching a message to editing keeps its outer spacing and fill. It sets no maxWidth, though,
 * so the 304 limit does not apply to it.
 */
const editBoxSpec = {
  default: {
    root: { margin: [16, 0, 12, 0], padding: 12, radius: 20, gap: 8, background: "@fillHover" },
    parts: {
      input: { h: 168, padding: [4, 4, 4, 4], text: { ...body, color: "@textPrimary" } },
      button: { h: 40, padding: [0, 20, 0, 20] },
      note: { gap: 8, margin: [0, 4, 4, 4], text: { ...caption, color: "@textSecondary" } },
      noteIcon: { margin: 0, icon: { size: 16, color: "@textSecondary" } },
      actions: { gap: 8 },
    },
  },
} satisfies AnyComponent;

/**
 * Paragraphs carry their spacing below, 12, and items carry 4 above and below. The list's 24 of
 * padding is on one side only, which leaves room for the markers.
 */
const markdownSpec = {
  default: {
    root: {},
    parts: {
      paragraph: { margin: [0, 0, 12, 0], text: { ...body, color: "@textPrimary" } },
      code: {
        padding: [0, 4, 0, 4],
        radius: 12,
        text: { size: 13.5, weight: 400, lineHeight: 20.25, mono: true, color: "@textPrimary" },
      },
      list: { padding: [0, 0, 0, 24] },
      item: { margin: [4, 0, 4, 0] },
    },
  },
} satisfies AnyComponent;

/**
 * The -9 margin cancels the blank space inside the first button: (36 - 18) / 2 = 9, so the icon,
 * not the button's edge, lines up with the text above. Recompute it if either the button or the
 * icon changes size.
 */
const replyActionsSpec = {
  default: {
    root: { h: 36, margin: [4, 0, 8, -9] },
    parts: {
      button: { w: 36, h: 36, radius: 18 },
      icon: { w: 18, h: 18, icon: { size: 18, color: "@textTertiary" } },
    },
  },
} satisfies AnyComponent;

/**
 * default is a single chip. list is the container around several of them and carries only the gap
 * and outer margin.
 */
const diffChipSpec = {
  default: {
    root: { h: 32, padding: [0, 12, 0, 12], gap: 6, radius: 8, background: "@fillHover" },
    parts: {
      name: { text: { ...caption, mono: true, color: "@textPrimary" } },
    },
  },
  list: { root: { gap: 8, margin: [12, 0, 4, 0] }, parts: {} },
} satisfies AnyComponent;

/**
 * The label starts at icon 18 + gap 10 = 28, the same offset as in the run-action rows.
 */
const changesRowSpec = {
  default: {
    root: { h: 48, padding: [0, 0, 0, 0], gap: 10, borderWidth: [0, 0, 0, 0] },
    parts: {
      icon: { w: 18, h: 18, icon: { size: 18, color: "@textSecondary" } },
      label: { text: { ...supporting, color: "@textPrimary" } },
      chevron: { w: 16, h: 16, icon: { size: 16, color: "@textTertiary" } },
    },
  },
} satisfies AnyComponent;

/**
 * The height of 64 less 8 + 8 padding leaves 48. The title line of 20 and the sub line of 16 take
 * 36 of it, with no gap between them, so a third line would not fit.
 */
const previewCardSpec = {
  default: {
    root: {
      h: 64,
      margin: [8, 0, 12, 0],
      padding: [8, 8, 8, 16],
      gap: 12,
      radius: 16,
      background: "@surface",
      shadow: outline,
    },
    parts: {
      icon: { w: 20, h: 20, icon: { size: 20, color: "@textSecondary" } },
      text: { gap: 0 },
      title: { text: { ...strong, color: "@textHeading" } },
      sub: { text: { ...caption, mono: true, color: "@textSecondary" } },
      button: { h: 36, padding: [0, 16, 0, 12], gap: 6, text: { ...action, color: "@m3.primary" } },
      close: { h: 36, radius: 18 },
      closeIcon: { w: 18, h: 18, icon: { size: 18, color: "@textTertiary" } },
    },
  },
} satisfies AnyComponent;

/**
 * The error padding allows for its 1 wide border: 11, 7, 11 and 15 become 12, 8, 12 and 16 when
 * measured from the outer edge. If the border goes, add 1 to each. deck only spaces what it holds,
 * and intervention styles an input whose placeholder has its own colour beside the text colour.
 */
const chatNoticeSpec = {
  error: {
    root: {
      padding: [11, 7, 11, 15],
      gap: 12,
      radius: 16,
      borderWidth: 1,
      borderColor: "@separator",
      background: "@dangerBg",
    },
    parts: {
      icon: { w: 20, h: 20, icon: { size: 20, color: "@textSecondary" } },
      text: { gap: 2 },
      title: { text: { ...strong, color: "@textHeading" } },
      body: { text: { ...supporting, color: "@textSecondary" } },
      dismiss: { w: 32, h: 32, radius: 16 },
      action: { h: 32, text: { ...action, color: "@accentText" } },
    },
  },
  deck: { root: { gap: 8 }, parts: {} },
  intervention: {
    root: { gap: 12 },
    parts: {
      input: {
        h: 48,
        padding: [12, 16, 12, 16],
        radius: 12,
        background: "@inset",
        borderWidth: 1,
        borderColor: "@borderStrong",
        text: { ...body, placeholder: "@textSecondary", color: "@textPrimary" },
      },
    },
  },
} satisfies AnyComponent;

/**
 * The margins of 8 above and below bring the 32 high line to 48 of vertical space. maxWidth stops
 * a long label at 332.
 */
const sysLineSpec = {
  default: {
    root: { h: 32, margin: [8, 0, 8, 0], gap: 12 },
    parts: {
      label: { gap: 6, maxWidth: 332, text: { ...caption, mono: true, color: "@textTertiary" } },
      rule: { height: 1, background: "@separator" },
    },
  },
} satisfies AnyComponent;

/**
 * Variants for unrelated inserts, so they share no base object. rt-note and rt-note-warn repeat
 * the same margin, padding, gap and radius; the warning has a tinted background in place of the
 * outline and adds its own parts. needs-card subtracts its 1 wide border from the padding, so 15,
 * 15, 7 and 15 measure 16, 16, 8 and 16 from the outer edge. In source-chip, the 16 letter in a 28
 * chip leaves (28 - 16) / 2 = 6 above and below, matching the 6 of padding beside it.
 */
const chatExtrasSpec = {
  "map-trigger": {
    root: {
      w: 48,
      h: 48,
      padding: [0, 12, 0, 12],
      radius: 24,
      gap: 4,
      background: "@surface",
      shadow: floating,
      text: {
        size: 12,
        weight: 500,
        lineHeight: 16,
        numeric: "tabular-nums",
        color: "@textSecondary",
      },
    },
    parts: {},
  },
  "diff-lines": {
    root: {
      margin: [4, 0, 8, 0],
      padding: [8, 12, 8, 12],
      gap: 8,
      radius: 8,
      background: "@inset",
      shadow: outline,
    },
    parts: {
      command: {
        padding: [0, 0, 8, 0],
        borderWidth: [0, 0, 0.5, 0],
        text: { ...caption, mono: true, color: "@textPrimary" },
      },
      line: { text: { ...caption, mono: true, color: "@textSecondary" } },
    },
  },
  "rt-note": {
    root: {
      margin: [8, 0, 12, 0],
      padding: [12, 12, 12, 16],
      gap: 12,
      radius: 16,
      background: "@surface",
      shadow: outline,
    },
    parts: {},
  },
  "rt-note-warn": {
    root: {
      margin: [8, 0, 12, 0],
      padding: [12, 12, 12, 16],
      gap: 12,
      radius: 16,
      background: "@warningBg",
    },
    parts: {
      title: { text: { ...strong, color: "@textHeading" } },
      text: { gap: 2, text: { ...supporting, color: "@textSecondary" } },
      icon: { w: 20, h: 20, icon: { size: 20, color: "@warningText" } },
    },
  },
  "mail-meta": {
    root: { gap: 8, margin: [0, 0, 8, 0], text: { ...supporting, color: "@textPrimary" } },
    parts: {
      key: { w: 56, text: { ...supporting, color: "@textSecondary" } },
    },
  },
  "mail-body": {
    root: {
      padding: [12, 12, 12, 12],
      radius: 8,
      background: "@inset",
      text: { ...supporting, color: "@textPrimary" },
    },
    parts: {},
  },
  "needs-card": {
    root: {
      margin: [8, 0, 16, 0],
      padding: [15, 15, 7, 15],
      gap: 4,
      radius: 16,
      background: "@surface",
      borderWidth: 1,
      borderColor: "@warningDot",
      text: { ...supporting, color: "@textSecondary" },
    },
    parts: {},
  },
  attachment: {
    root: {
      h: 36,
      padding: [0, 12, 0, 10],
      gap: 8,
      radius: 12,
      background: "@fillHover",
      text: { ...supporting, color: "@textPrimary" },
    },
    parts: {
      icon: { w: 18, h: 18, icon: { size: 18, color: "@textSecondary" } },
    },
  },
  sources: {
    root: {
      h: 32,
      padding: [0, 12, 0, 8],
      gap: 8,
      radius: 8,
      background: "@fillHover",
      text: { ...caption, color: "@textSecondary" },
    },
    parts: {
      avatar: {
        w: 18,
        h: 18,
        radius: 9,
        background: "@surface",
        text: { size: 10, weight: 600, color: "@textSecondary" },
      },
    },
  },
  shots: {
    root: { margin: [4, 0, 12, 0], gap: 8 },
    parts: {
      shot: { radius: 12 },
    },
  },
  "source-chip": {
    root: {
      h: 28,
      padding: [0, 10, 0, 6],
      gap: 6,
      radius: 14,
      background: "@fill",
      text: { ...caption, color: "@textTertiary" },
    },
    parts: {
      letter: {
        w: 16,
        h: 16,
        radius: 8,
        background: "@fillHover",
        text: { size: 10, weight: 600, color: "@textSecondary" },
      },
    },
  },
  discarded: {
    root: { padding: [12, 12, 12, 12], gap: 8, radius: 16, background: "@fillSubtle" },
    parts: {
      head: { h: 36, gap: 8, text: { ...caption, color: "@textSecondary" } },
    },
  },
} satisfies AnyComponent;

/**
 * The keys are the component names importers see, while the constants stay private to this module.
 * A new spec has no effect until it is listed here.
 */
export const messages = {
  "chat-stream": chatStreamSpec,
  message: messageSpec,
  "user-message": userMessageSpec,
  queued: queuedSpec,
  "edit-box": editBoxSpec,
  markdown: markdownSpec,
  "reply-actions": replyActionsSpec,
  "diff-chip": diffChipSpec,
  "changes-row": changesRowSpec,
  "preview-card": previewCardSpec,
  "chat-notice": chatNoticeSpec,
  "sys-line": sysLineSpec,
  "chat-extras": chatExtrasSpec,
};
