/*
 * Holds the text styles of both skins as plain data, with colours still written as references. The
 * ios table is the base: it fixes the set of names, and the android one spreads it and replaces
 * only what differs. `buildTheme` later turns each entry into a style and resolves its colour for
 * the mode, which is why no entry here depends on light or dark.
 */
import type { ColorToken } from "./colors";
import type { Skin } from "./families";

export type TypeEntry = {
  size: number;
  weight: 400 | 500 | 600 | 700;
  /**
   * An absolute height, not a multiple of the size: `rowSub` has 17.5 for 12.5, a ratio of 1.4.
   * Whoever changes a size has to work this out anew.
   */
  lineHeight?: number;
  letterSpacing?: number;
  mono?: true;
  /**
   * Tied to the token names, so a misspelt reference fails to compile instead of resolving to
   * undefined.
   */
  color: `@${ColorToken}`;
  /** The text of the component spec that looks the same: group/variant.part. */
  from: string;
};

/**
 * `satisfies` checks each entry yet keeps the literal keys, from which `TypeName` is derived. A
 * plain `Record<string, TypeEntry>` annotation would widen that type to any string.
 */
const ios = {
  navTitle: { size: 16, weight: 600, color: "@textHeading", from: "nav-bar/page.title" },
  groupLabel: { size: 14, weight: 400, color: "@textTertiary", from: "list-group/card.label" },
  footnote: {
    size: 13,
    weight: 400,
    lineHeight: 18.85,
    color: "@textTertiary",
    from: "list-group/footer.foot",
  },
  rowTitle: { size: 16.5, weight: 400, color: "@textPrimary", from: "list-row/default.title" },
  rowValue: { size: 13.5, weight: 400, color: "@textTertiary", from: "list-row/value.value" },
  rowSub: {
    size: 12.5,
    weight: 400,
    lineHeight: 17.5,
    color: "@textTertiary",
    from: "list-row/subtitle.sub",
  },
  rowTitlePlain: { size: 15.5, weight: 400, color: "@textPrimary", from: "list-row/plain.title" },
  threadTitle: {
    size: 16,
    weight: 400,
    letterSpacing: -0.1,
    color: "@textHeading",
    from: "thread-row/default.title",
  },
  caption: { size: 13, weight: 400, color: "@textTertiary", from: "thread-row/default.time" },
  body: { size: 16, weight: 400, color: "@textPrimary", from: "search-field/default.input" },
  sheetTitle: { size: 16, weight: 600, color: "@textHeading", from: "sheet/large.title" },
  alertTitle: { size: 16.5, weight: 700, color: "@textHeading", from: "alert/destructive.title" },
  alertBody: {
    size: 13.5,
    weight: 400,
    lineHeight: 19.58,
    color: "@textSecondary",
    from: "alert/destructive.body",
  },
  menuItem: { size: 16.5, weight: 400, color: "@textHeading", from: "context-menu/default.label" },
  stateTitle: { size: 16, weight: 600, color: "@textHeading", from: "state-view/empty.title" },
  stateBody: {
    size: 13.5,
    weight: 400,
    lineHeight: 19.58,
    color: "@textTertiary",
    from: "state-view/empty.body",
  },
  message: {
    size: 16,
    weight: 400,
    lineHeight: 22.4,
    color: "@textPrimary",
    from: "message/user.text",
  },
  agentBody: {
    size: 16,
    weight: 400,
    lineHeight: 24,
    color: "@textPrimary",
    from: "message/agent.text",
  },
  code: {
    size: 13.5,
    weight: 400,
    lineHeight: 20.25,
    mono: true,
    color: "@textPrimary",
    from: "message/agent.code",
  },
  chip: { size: 13.5, weight: 400, color: "@textPrimary", from: "chip/context.root" },
} as const satisfies Record<string, TypeEntry>;

export type TypeName = keyof typeof ios;

/**
 * An override must start from its ios entry, because the outer spread replaces whole entries and
 * doesn't merge them. Fields it doesn't name carry over, `from` included. So `rowSub` sets 16.8
 * along with its size of 12, or it would keep 17.5, and `threadTitle` needs its explicit 0 to shed
 * the ios spacing of -0.1. Entries not listed, such as `footnote` and `chip`, are the same in both
 * skins.
 */
export const typography: Record<Skin, Record<TypeName, TypeEntry>> = {
  ios,
  android: {
    ...ios,
    navTitle: { ...ios.navTitle, size: 22, weight: 400 },
    groupLabel: {
      ...ios.groupLabel,
      size: 12,
      weight: 500,
      letterSpacing: 0.4,
      color: "@accentText",
    },
    rowTitle: { ...ios.rowTitle, size: 16 },
    rowValue: { ...ios.rowValue, size: 13 },
    rowSub: { ...ios.rowSub, size: 12, lineHeight: 16.8 },
    rowTitlePlain: { ...ios.rowTitlePlain, size: 16 },
    threadTitle: { ...ios.threadTitle, letterSpacing: 0 },
    caption: { ...ios.caption, size: 12 },
    body: { ...ios.body, lineHeight: 24 },
    sheetTitle: { ...ios.sheetTitle, size: 22, weight: 400, lineHeight: 28 },
    alertTitle: { ...ios.alertTitle, size: 24, weight: 400, lineHeight: 32 },
    alertBody: { ...ios.alertBody, size: 14, lineHeight: 20 },
    menuItem: { ...ios.menuItem, size: 14 },
  },
};
