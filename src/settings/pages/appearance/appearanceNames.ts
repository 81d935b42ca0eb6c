import type { ZhEnMsg } from "@/core/pair";
import type { Family, ThemeSettings } from "@/design";
import type { Locale } from "@/i18n/locale";
import { textKey } from "@/i18n/textKey";

/** Each in its own language, so that whoever can't read the present one finds the way. */
export const LOCALE_NAMES: Readonly<Record<Locale, string>> = {
  "zh-CN": "简体中文",
  en: "English",
};

type FamilyNames = { name: ZhEnMsg; light: ZhEnMsg; dark: ZhEnMsg };

/** The families are brands of their own in each language, not translations. */
export const FAMILY_NAMES: Readonly<Record<Family, FamilyNames>> = {
  midnight: {
    name: { en: "Midnight", zh: "午夜蓝" },
    light: { en: "Soft White", zh: "柔白" },
    dark: { en: "Graphite", zh: "石墨" },
  },
  sand: {
    name: { en: "Warm Sand", zh: "暖砂" },
    light: { en: "Limestone", zh: "米黄" },
    dark: { en: "Ink Green", zh: "墨绿" },
  },
  iris: {
    name: { en: "Iris Slate", zh: "鸢石" },
    light: { en: "Chalk", zh: "岩白" },
    dark: { en: "Smoky Violet", zh: "烟紫" },
  },
};

/** For `t`. */
export const MODE_LABELS: Readonly<Record<ThemeSettings["mode"], string>> = {
  light: textKey("Light"),
  dark: textKey("Dark"),
  system: textKey("System"),
};
