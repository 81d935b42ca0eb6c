/*
 * Describes the Android form fields, select rows and login screen as data. Rows inside cards keep
 * their label and input as parts, while boxes with a single text, such as the text area and the
 * login buttons, put the text style on the root. Colours are theme names, and the type roles,
 * outline and elevation come from the shared module, so a change there reaches several specs at
 * once.
 */
import type { AnyComponent, AnyVariant } from "../specBox";
import { action, body, caption, card, elevated, fieldOutline, supporting, title } from "./shared";

const textField = {
  root: { h: 56, padding: [8, 16, 8, 16], gap: 16 },
  parts: {
    label: { text: { ...title, color: "@textPrimary" } },
    input: { text: { ...title, placeholder: "@textSecondary", color: "@textSecondary" } },
  },
} satisfies AnyVariant;

/**
 * Focus changes just the input's text colour, from secondary to primary; parts is spread again so
 * that the label is kept. The area variant stands on its own, with a fixed height of 128 and no
 * parts.
 */
const textFieldSpec = {
  default: textField,
  focused: {
    ...textField,
    parts: {
      ...textField.parts,
      input: { text: { ...title, placeholder: "@textSecondary", color: "@textPrimary" } },
    },
  },
  area: {
    root: {
      h: 128,
      padding: [16, 16, 16, 16],
      text: { ...body, placeholder: "@textSecondary", color: "@textPrimary" },
    },
    parts: {},
  },
} satisfies AnyComponent;

/**
 * Radius 24 is half the height of 48, so the two must change together for the ends to stay round.
 */
const searchFieldSpec = {
  default: {
    root: { h: 48, padding: [0, 16, 0, 16], radius: 24, gap: 12, background: "@fillHover" },
    parts: {
      input: { text: { ...body, color: "@textPrimary", placeholder: "@textSecondary" } },
      icon: { w: 20, h: 20, icon: { size: 20, color: "@textSecondary" } },
    },
  },
} satisfies AnyComponent;

/**
 * On the value's side the row has padding 8 and the trigger adds 8 more, which gives the 16 of the
 * opposite side. In the open menu, padding 8 inside radius 16 leaves 8, the radius of an option,
 * so the corners run parallel; options are 256 - 16 = 240 wide.
 */
const selectRowSpec = {
  default: {
    root: { h: 56, padding: [4, 8, 4, 16], gap: 12 },
    parts: {
      label: { text: { ...title, color: "@textPrimary" } },
      value: { text: { ...supporting, color: "@textSecondary" } },
      trigger: { h: 40, padding: [0, 8, 0, 8], radius: 12, gap: 4 },
    },
  },
  open: {
    root: { w: 256, padding: 8, radius: 16, background: card, shadow: elevated },
    parts: {
      option: {
        h: 48,
        padding: [0, 12, 0, 12],
        gap: 12,
        radius: 8,
        background: "@m3.secondary",
        text: { size: 14, weight: 400, color: "@textHeading" },
      },
      check: { w: 20, h: 20, icon: { size: 20, color: "@textHeading" } },
    },
  },
} satisfies AnyComponent;

/**
 * The label has the field's own background, so it hides the outline where it crosses it; change
 * both colours together. Its offset of 12 plus padding 4 puts its text at 16, in line with the
 * field's side padding. Provider and primary share their measures, and provider adds an outline.
 */
const loginFieldSpec = {
  field: {
    root: {
      h: 56,
      padding: [0, 16, 0, 16],
      radius: 4,
      background: "@m3.background",
      shadow: fieldOutline,
    },
    parts: {
      label: {
        x: 12,
        padding: [0, 4, 0, 4],
        background: "@m3.background",
        text: { ...body, color: "@textSecondary" },
      },
      input: { h: 56, text: { ...title, placeholder: "@textSecondary", color: "@textPrimary" } },
    },
  },
  provider: {
    root: {
      h: 48,
      padding: [0, 24, 0, 24],
      radius: 24,
      gap: 12,
      background: "@googleButton",
      shadow: fieldOutline,
      text: { ...action, color: "@onGoogleButton" },
    },
    parts: {},
  },
  primary: {
    root: {
      h: 48,
      padding: [0, 24, 0, 24],
      radius: 24,
      gap: 12,
      background: "@m3.primary",
      text: { ...action, color: "@m3.onPrimary" },
    },
    parts: {},
  },
} satisfies AnyComponent;

/**
 * The root is empty because the screen is described through its parts. In terms, the letter
 * spacing comes after the caption spread so that it overrides a value from there.
 */
const loginSpec = {
  default: {
    root: {},
    parts: {
      title: {
        text: { size: 28, weight: 400, lineHeight: 36, letterSpacing: 0, color: "@textHeading" },
      },
      icon: { w: 56, h: 56, margin: [0, 0, 24, 0] },
      actions: { padding: [0, 24, 32, 24], gap: 12 },
      or: {
        gap: 12,
        margin: [6, 0, 2, 0],
        text: { size: 12, weight: 400, letterSpacing: 0.4, color: "@textTertiary" },
      },
      terms: {
        margin: [4, 0, 0, 0],
        text: { ...caption, letterSpacing: 0.4, color: "@textTertiary" },
      },
      hero: { padding: [72, 28, 28, 28] },
    },
  },
} satisfies AnyComponent;

export const fields = {
  "text-field": textFieldSpec,
  "search-field": searchFieldSpec,
  "select-row": selectRowSpec,
  "login-field": loginFieldSpec,
  login: loginSpec,
};
