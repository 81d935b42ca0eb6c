/*
 * Holds the measured boxes, text styles and icons of the ios skin's input components, as plain
 * data keyed by component, variant and then root or part. Constants shared by several variants are
 * declared once, so editing one changes each variant built on it. `satisfies` checks the shape yet
 * keeps the exact keys, which ios.ts needs to refuse names the spec tree lacks.
 */
import type { AnyComponent } from "../specBox";
import { outline, soft } from "./shared";

const searchField = {
  default: {
    root: {
      h: 40,
      background: "@glass.glass",
      padding: [0, 14, 0, 14],
      radius: 20,
      shadow: soft,
      gap: 10,
    },
    parts: {
      input: {
        text: { size: 16, weight: 400, color: "@textPrimary", placeholder: "@textTertiary" },
      },
      icon: { icon: { size: 16, color: "@textTertiary" } },
    },
  },
} satisfies AnyComponent;

/**
 * Shared by the resting and the focused row, so focus changes no size. Without `as const` the
 * padding would widen from four numbers to `number[]`.
 */
const line = { h: 52, padding: [12, 18, 12, 18], gap: 16 } as const;
const label = { text: { size: 16.5, weight: 400, color: "@textPrimary" } } as const;

/**
 * Focus changes only the input's colour, from tertiary to primary. The area's height is its
 * padding plus four lines: 14 + 14 + 4 × 23.2 = 120.8.
 */
const textField = {
  default: {
    root: line,
    parts: {
      label,
      input: {
        text: { size: 16.5, weight: 400, color: "@textTertiary", placeholder: "@textTertiary" },
      },
    },
  },
  focused: {
    root: line,
    parts: {
      label,
      input: {
        text: { size: 16.5, weight: 400, color: "@textPrimary", placeholder: "@textTertiary" },
      },
    },
  },
  area: {
    root: {
      h: 120.8,
      padding: [14, 18, 14, 18],
      radius: 24,
      text: {
        size: 16,
        weight: 400,
        lineHeight: 23.2,
        color: "@textPrimary",
        placeholder: "@textQuaternary",
      },
    },
    parts: {},
  },
} satisfies AnyComponent;

/**
 * The label's left inset of 18 is matched on the right by 10 of the row's padding plus 8 of the
 * trigger's.
 */
const selectRow = {
  default: {
    root: { h: 52, padding: [4, 10, 4, 18], gap: 12 },
    parts: {
      label,
      value: { text: { size: 16, weight: 400, color: "@textTertiary" } },
      trigger: { h: 40, padding: [0, 8, 0, 8], radius: 10, gap: 6 },
    },
  },
  open: {
    root: {
      background: { light: "#fffffff2", dark: "#3c3e44f5" },
      padding: 6,
      radius: 22,
      shadow: {
        light: "0px 10px 40px 0px #0000001f, 0px 0px 0px 0.5px #c6cad2",
        dark: "0px 10px 40px 0px #00000061, 0px 0px 0px 0.5px #505663",
      },
    },
    parts: {
      option: {
        h: 44,
        padding: [10, 14, 10, 8],
        radius: 14,
        gap: 6,
        text: { size: 17, weight: 400, color: "@textHeading" },
      },
      check: { icon: { size: 18, color: "@textHeading" } },
    },
  },
} satisfies AnyComponent;

/**
 * A radius of half the height, 25 of 50, makes the ends fully round.
 */
const provider = { h: 50, padding: [0, 16, 0, 16], radius: 25, gap: 10 } as const;

const loginField = {
  field: {
    root: {
      h: 50,
      background: "@surface",
      padding: [0, 16, 0, 16],
      radius: 16,
      shadow: outline,
    },
    parts: {
      input: {
        h: 50,
        text: { size: 16, weight: 400, color: "@textPrimary", placeholder: "@textQuaternary" },
      },
    },
  },
  provider: { root: { ...provider, background: "@glass.glass" }, parts: {} },
  primary: { root: { ...provider, background: "@accent" }, parts: {} },
} satisfies AnyComponent;

/**
 * ios.ts spreads its tables one after another, so a name repeated in a later table would replace
 * the whole component here, not merge with it.
 */
export const fields = {
  "search-field": searchField,
  "text-field": textField,
  "select-row": selectRow,
  "login-field": loginField,
};
