/*
 * Defines the iOS look of messages, approval cards and the approval content inside a run. Two
 * local text styles feed the specs, and the chat map exports the results under component names.
 */
import type { AnyComponent } from "../specBox";

/**
 * Has no lineHeight on purpose of use: user text adds 22.4 (16 × 1.4) and agent text adds 24 (16 ×
 * 1.5).
 */
const read = { size: 16, weight: 400, color: "@textPrimary" } as const;
/**
 * Shared by agent code and both approval commands, so an edit here changes all three.
 */
const code = {
  size: 13.5,
  weight: 400,
  lineHeight: 20.25,
  mono: true,
  color: "@textPrimary",
} as const;

const message = {
  user: {
    root: {
      margin: [8, 0, 8, 0],
      padding: [10, 16, 10, 16],
      radius: 22,
      background: "@bubble",
      text: { ...read, lineHeight: 22.4 },
    },
    parts: { text: { text: { ...read, lineHeight: 22.4 } } },
  },
  agent: {
    root: { margin: [8, 0, 8, 0], text: { ...read, lineHeight: 24 } },
    parts: { text: { text: { ...read, lineHeight: 24 } }, code: { text: code } },
  },
} satisfies AnyComponent;

/**
 * The border of 1 and the padding of 15 put the content 16 from the outer edge.
 */
const inlineCard = {
  approval: {
    root: {
      margin: [8, 0, 16, 0],
      padding: [15, 15, 15, 15],
      gap: 12,
      radius: 20,
      background: "@surface",
      borderWidth: 1,
      borderColor: "@warningDot",
    },
    parts: {
      command: { padding: [12, 12, 12, 12], radius: 12, background: "@inset", text: code },
      actions: { gap: 8 },
    },
  },
} satisfies AnyComponent;

/**
 * The why lineHeight is 12.5 × 1.4 = 17.5. icon sets a glyph size of 18 but no box.
 */
const runApproval = {
  default: {
    root: {},
    parts: {
      question: {
        margin: [4, 0, 0, 0],
        text: { size: 16, weight: 600, lineHeight: 22.4, color: "@textHeading" },
      },
      why: { text: { size: 12.5, weight: 400, lineHeight: 17.5, color: "@textTertiary" } },
      top: {
        h: 20,
        gap: 8,
        text: { size: 13.5, weight: 500, lineHeight: 19.58, color: "@warningText" },
      },
      icon: { icon: { size: 18, color: "@warningText" } },
      link: {
        h: 32,
        padding: [0, 8, 0, 8],
        radius: 16,
        text: { size: 13, weight: 500, color: "@accentText" },
      },
      actions: { gap: 8 },
      button: { h: 38 },
      foot: { margin: [-4, 0, -8, 0] },
      command: { text: code },
    },
  },
} satisfies AnyComponent;

export const chat = { message, "inline-card": inlineCard, "run-approval": runApproval };
