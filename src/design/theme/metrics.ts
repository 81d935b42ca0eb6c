import type { Skin } from "./families";

/** `hit` is the least side of whatever can be pressed, however small it is drawn. */
export const metrics: Record<Skin, { hit: number }> = {
  ios: { hit: 44 },
  android: { hit: 48 },
};
