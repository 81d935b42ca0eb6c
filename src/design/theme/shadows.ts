import type { Mode, Skin } from "./families";

/** Box shadows by role; `m3` and `m3High` are the elevations of the android skin. */
export type Shadows = {
  glass: string;
  overlay: string;
  composer: string;
  /** On the page that slides aside while the drawer is open. */
  pushed: string;
  m3?: string;
  m3High?: string;
};

const light = {
  glass: "0px 10px 30px 0px #141e1a1a, 0px 1px 2px 0px #141e1a0f",
  overlay: "0px 12px 44px 0px #1b27351a, 0px 2px 6px 0px #1b273508",
  composer: "0px 4px 18px 0px #1b273507, 0px 1px 3px 0px #1b273504",
};

const dark = {
  glass: "0px 10px 30px 0px #00000073, 0px 1px 2px 0px #0000004d",
  overlay: "0px 18px 56px 0px #00000050, 0px 2px 8px 0px #00000020",
  composer: "0px 6px 24px 0px #0000000f",
};

/** Menus, dialogs and whatever else lies over the page in the android skin. */
export const elevationHigh = {
  light: "0px 6px 16px 0px #2428312e, 0px 2px 4px 0px #2428311a",
  dark: "0px 6px 16px 0px #080b1266, 0px 2px 4px 0px #080b1266",
};

export const shadows: Record<Skin, Record<Mode, Shadows>> = {
  ios: {
    light: { ...light, pushed: "0px 0px 0px 1px #e3e5e9, -10px 0px 36px 0px #0a100e1a" },
    dark: { ...dark, pushed: "0px 0px 0px 1px #505663, -10px 0px 36px 0px #00000073" },
  },
  android: {
    light: {
      ...light,
      pushed: `0px 0px 0px 1px #e3e5e9, ${elevationHigh.light}`,
      m3: "0px 2px 6px 0px #24283129, 0px 1px 2px 0px #2428311a",
      m3High: elevationHigh.light,
    },
    dark: {
      ...dark,
      pushed: `0px 0px 0px 1px #30343c, ${elevationHigh.dark}`,
      m3: "0px 2px 6px 0px #080b1266, 0px 1px 2px 0px #080b1266",
      m3High: elevationHigh.dark,
    },
  },
};
