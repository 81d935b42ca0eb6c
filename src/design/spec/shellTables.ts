import type { TextStyle } from "react-native";

/** Top, right, bottom, left. */
export type FourSides = readonly [number, number, number, number];
export type Weight = Extract<TextStyle["fontWeight"], string>;

const sides = (...values: FourSides): FourSides => values;
const weight = (value: 400 | 500 | 600 | 700): Weight => `${value}`;

/** Measurements of the screens around the chat: drawer, home, session lists, new session, sign-in. */
export const SHELL_IOS = {
  /** What stays visible of the page beside the open drawer. */
  drawerPeek: 96,
  /** Corners of the page while it is pushed aside. */
  stageRadius: 55,
  /** Closing; opening takes the theme's control duration. */
  drawerOutMs: 180,
  /** The closed panel stands this share of its width to the left. */
  drawerShift: 0.18,
  drawerFromOpacity: 0.5,
  drawerTopExtra: 0,
  /** App icon and product name. */
  drHead: {
    padding: sides(10, 22, 14, 22),
    gap: 10,
    logo: 28,
    brandSize: 19,
    brandLs: -0.19,
  },
  drItem: {
    h: 46,
    px: 12,
    radius: 12,
    size: 17,
    weight: weight(400),
    icon: 20,
    /** Column that the icon is centred in. */
    iconSlot: 22,
    gap: 14,
  },
  /** Rows of recent sessions in the drawer. */
  drRecent: {
    h: 42,
    size: 15.5,
    weight: weight(400),
    icon: 18,
  },
  drLabel: {
    size: 13,
    weight: weight(500),
    ls: 0,
    padding: sides(22, 12, 6, 12),
  },
  /** Counts beside a drawer item. */
  drMeta: 13,
  drScroll: {
    px: 10,
    bottom: 12,
  },
  badge: {
    /** Also the least width. */
    h: 18,
    px: 5,
    size: 11,
  },
  drFooter: {
    padding: sides(10, 20, 30, 20),
    gap: 12,
    avatar: 40,
    /** Touch box of the account button. */
    hit: 48,
  },
  /** "New session" in the drawer. */
  drNew: {
    h: 48,
    minW: 132,
    padding: sides(0, 22, 0, 18),
    radius: 24,
    gap: 8,
    size: 16,
    weight: weight(600),
    icon: 18,
  },
  home: {
    px: 20,
    top: 14,
    /** Added to the room kept for the dock. */
    bottom: 24,
    secGap: 24,
    headMin: 40,
    asstIcon: 22,
    titleSize: 16.5,
    titleLs: -0.2,
    linkSize: 15,
    linkWeight: weight(400),
    linkPadLeft: 12,
    calmSize: 14,
  },
  dock: {
    side: 14,
    bottom: 25,
    /** Room kept for the dock below the content. */
    bodyBottom: 96,
    composerPad: sides(0, 14, 0, 17),
    mic: 18,
    search: 19,
  },
  /** The running dot on the cloud computer's button. */
  pcDot: {
    size: 8,
    top: 9,
    right: 9,
    ring: 1.5,
  },
  /** The card of today's usage. */
  usage: {
    padding: sides(16, 18, 20, 18),
    headMin: 28,
    /** As high as all figures, which come later than the card. */
    bodyMin: 104,
    chev: 15,
    /** Size and line height of the total. */
    sum: 34,
    sumLs: -0.6,
    unit: 15,
    k: 13,
    stat: 13,
    statIc: 24,
    statIcRadius: 8,
    statIcon: 14,
    statsGap: 8,
    statsTop: 14,
    colGap: 16,
    metaTop: 8,
    ring: 100,
    /** Strokes count in units of a drawing box of 100. */
    ringStroke: 8,
    ringStrokeOn: 10,
    ringInset: 12,
    ringCenter: 19,
    ringPct: 11,
    ringLabel: 10.5,
  },
  /** Project cards. */
  card: {
    gap: 10,
    nameSize: 15,
    nameIcon: 13,
    nameGap: 6,
    namePadRight: 28,
    nameBottom: 14,
    runTop: 15,
    runRight: 14,
    runGap: 4,
    runSize: 12.5,
    spark: 24,
    sparkW: 132,
  },
  /** Heads of the sections in a session list. */
  sec: {
    h: 44,
    padding: sides(16, 20, 4, 20),
    gap: 6,
    size: 16.5,
    weight: weight(600),
    chevron: 12,
  },
  folder: {
    h: 48,
    padding: sides(4, 10, 4, 20),
    gap: 12,
    size: 16.5,
    weight: weight(500),
    icon: 20,
    /** Drawn size; the touch area grows to the theme's. */
    newHit: 36,
    newIcon: 18,
    indent: 32,
  },
  /** "Show more" and "Show less". */
  more: {
    h: 40,
    padding: sides(8, 20, 8, 52),
    gap: 10,
    size: 14.5,
  },
  /** The note of an empty section. */
  empty: {
    padding: sides(4, 20, 10, 52),
    /** Left padding where the rows above are not indented. */
    flatLeft: 20,
    size: 14,
  },
  /** The note of an empty list. */
  emptyLine: {
    py: 24,
    px: 20,
    size: 14,
  },
  swipeAct: 64,
  swipeIcon: 20,
  /** The row that is shown above its own menu. */
  liftRadius: 14,
  /** One segment of the layout switch. */
  viewSegW: 44,
  /** Room below the list for the button that floats there. */
  listBottom: 130,
  /** The sheet for a new session. */
  compose: {
    inputSize: 17,
    inputLh: 24,
    inputLs: -0.1,
    minInput: 92,
    boxed: false,
    /** Vertical, horizontal. */
    boxPad: [0, 0] as [number, number],
    boxRadius: 0,
    chipGap: 6,
    barH: 52,
    barGap: 6,
    sendSize: 36,
    footBottom: 14,
  },
  login: {
    /** The top is at least the safe area plus the third value. */
    hero: sides(72, 28, 28, 28),
    icon: 64,
    iconGap: 20,
    title: 26,
    titleLh: 31,
    titleLs: -0.52,
    titleWeight: weight(700),
    /** 0 sets no limit. */
    maxW: 360,
    px: 24,
    bottom: 36,
    gap: 12,
    formGap: 10,
    alert: {
      py: 10,
      px: 12,
      radius: 14,
      size: 13,
      lh: 18,
      icon: 16,
      gap: 8,
    },
    terms: {
      size: 11,
      lh: 16.5,
      ls: 0,
      top: 4,
    },
    or: {
      size: 12.5,
      ls: 0,
      gap: 12,
      top: 6,
      bottom: 2,
    },
    /** The row of links below a field. */
    under: {
      minH: 20,
      px: 4,
      size: 13,
      lh: 18,
      ls: 0,
      gap: 12,
    },
    /** Between signing in and signing up. */
    switch: {
      size: 14,
      gap: 6,
      top: 6,
    },
    code: {
      gap: 8,
      radius: 14,
      size: 22,
      weight: weight(600),
      /** Outline of the cell that waits for a digit. */
      activeLine: 1.5,
      caretW: 1.5,
      caretH: 22,
    },
    btn: {
      size: 16,
      weight: weight(600),
      ls: 0,
      icon: 20,
    },
  },
};

export type ShellSpec = typeof SHELL_IOS;

/** Where the component spec has a value too, it wins: keep the two equal. */
export const SHELL_ANDROID: ShellSpec = {
  ...SHELL_IOS,
  stageRadius: 34,
  drawerTopExtra: 8,
  drMeta: 12,
  viewSegW: 48,
  drHead: {
    ...SHELL_IOS.drHead,
    padding: sides(12, 28, 16, 28),
  },
  drItem: {
    ...SHELL_IOS.drItem,
    h: 48,
    px: 16,
    radius: 24,
    size: 14,
    weight: weight(500),
    gap: 12,
  },
  drRecent: {
    ...SHELL_IOS.drRecent,
    h: 44,
    size: 14,
  },
  drLabel: {
    ...SHELL_IOS.drLabel,
    size: 12,
    ls: 0.4,
    padding: sides(18, 16, 8, 16),
  },
  drScroll: {
    ...SHELL_IOS.drScroll,
    px: 12,
  },
  drFooter: {
    ...SHELL_IOS.drFooter,
    padding: sides(8, 16, 36, 20),
  },
  drNew: {
    ...SHELL_IOS.drNew,
    h: 56,
    minW: 140,
    padding: sides(0, 20, 0, 16),
    radius: 16,
    gap: 12,
    size: 14,
    weight: weight(500),
  },
  home: {
    ...SHELL_IOS.home,
    linkWeight: weight(500),
  },
  sec: {
    ...SHELL_IOS.sec,
    padding: sides(18, 24, 6, 24),
    size: 16,
  },
  folder: {
    ...SHELL_IOS.folder,
    h: 56,
    padding: sides(4, 10, 4, 24),
    gap: 16,
    size: 16,
    icon: 24,
    indent: 40,
  },
  more: {
    ...SHELL_IOS.more,
    padding: sides(8, 24, 8, 64),
  },
  empty: {
    ...SHELL_IOS.empty,
    padding: sides(4, 24, 10, 64),
    flatLeft: 24,
  },
  compose: {
    ...SHELL_IOS.compose,
    inputSize: 16,
    inputLs: 0.1,
    minInput: 132,
    boxed: true,
    boxPad: [14, 16] as [number, number],
    boxRadius: 20,
    barH: 66,
    sendSize: 40,
    footBottom: 16,
  },
  login: {
    ...SHELL_IOS.login,
    icon: 56,
    iconGap: 24,
    title: 28,
    titleLh: 36,
    titleLs: 0,
    titleWeight: weight(400),
    maxW: 0,
    bottom: 32,
    alert: { ...SHELL_IOS.login.alert, radius: 16 },
    terms: { ...SHELL_IOS.login.terms, size: 12, lh: 16, ls: 0.4 },
    or: { ...SHELL_IOS.login.or, size: 12, ls: 0.4 },
    under: { ...SHELL_IOS.login.under, px: 20, size: 12, lh: 16, ls: 0.4 },
    code: { ...SHELL_IOS.login.code, radius: 4, weight: weight(500), activeLine: 2 },
    btn: { ...SHELL_IOS.login.btn, size: 14, weight: weight(500), ls: 0.1, icon: 24 },
  },
};
