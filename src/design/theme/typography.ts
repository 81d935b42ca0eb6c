import type { ColorToken } from "./colors";
import type { Skin } from "./families";
import { monoFont } from "./monoFont";

export type TypeEntry = {
  size: number;
  weight: 400 | 500 | 600 | 700;
  lineHeight?: number;
  letterSpacing?: number;
  mono?: true;
  color: `@${ColorToken}`;
};

const ios = {
  navTitle: { size: 16, weight: 600, color: "@textHeading" },
  groupLabel: { size: 14, weight: 400, color: "@textTertiary" },
  footnote: { size: 13, weight: 400, lineHeight: 18.85, color: "@textTertiary" },
  rowTitle: { size: 16.5, weight: 400, color: "@textPrimary" },
  rowValue: { size: 13.5, weight: 400, color: "@textTertiary" },
  rowSub: { size: 12.5, weight: 400, lineHeight: 17.5, color: "@textTertiary" },
  rowTitlePlain: { size: 15.5, weight: 400, color: "@textPrimary" },
  threadTitle: { size: 16, weight: 400, letterSpacing: -0.1, color: "@textHeading" },
  caption: { size: 13, weight: 400, color: "@textTertiary" },
  body: { size: 16, weight: 400, color: "@textPrimary" },
  sheetTitle: { size: 16, weight: 600, color: "@textHeading" },
  alertTitle: { size: 16.5, weight: 700, color: "@textHeading" },
  alertBody: { size: 13.5, weight: 400, lineHeight: 19.58, color: "@textSecondary" },
  menuItem: { size: 16.5, weight: 400, color: "@textHeading" },
  stateTitle: { size: 16, weight: 600, color: "@textHeading" },
  stateBody: { size: 13.5, weight: 400, lineHeight: 19.58, color: "@textTertiary" },
  message: { size: 16, weight: 400, lineHeight: 22.4, color: "@textPrimary" },
  agentBody: { size: 16, weight: 400, lineHeight: 24, color: "@textPrimary" },
  code: { size: 13.5, weight: 400, lineHeight: 20.25, mono: true, color: "@textPrimary" },
  chip: { size: 13.5, weight: 400, color: "@textPrimary" },
} as const satisfies Record<string, TypeEntry>;

export type TypeName = keyof typeof ios;

export const typography: Record<Skin, Record<TypeName, TypeEntry>> = {
  ios,
  android: {
    ...ios,
    navTitle: { size: 22, weight: 400, color: "@textHeading" },
    groupLabel: { size: 12, weight: 500, letterSpacing: 0.4, color: "@accentText" },
    rowTitle: { size: 16, weight: 400, color: "@textPrimary" },
    rowValue: { size: 13, weight: 400, color: "@textTertiary" },
    rowSub: { size: 12, weight: 400, lineHeight: 16.8, color: "@textTertiary" },
    rowTitlePlain: { size: 16, weight: 400, color: "@textPrimary" },
    threadTitle: { size: 16, weight: 400, color: "@textHeading" },
    caption: { size: 12, weight: 400, color: "@textTertiary" },
    body: { size: 16, weight: 400, lineHeight: 24, color: "@textPrimary" },
    sheetTitle: { size: 22, weight: 400, lineHeight: 28, color: "@textHeading" },
    alertTitle: { size: 24, weight: 400, lineHeight: 32, color: "@textHeading" },
    alertBody: { size: 14, weight: 400, lineHeight: 20, color: "@textSecondary" },
    menuItem: { size: 14, weight: 400, color: "@textHeading" },
  },
};

export const fonts: Record<Skin, { mono: string }> = {
  ios: { mono: monoFont.ios },
  android: { mono: monoFont.android },
};
