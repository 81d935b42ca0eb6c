import type { Skin } from "./families";

/** `hit` is the minimum size of a touch target, however small the control is drawn. */
export const metrics: Record<Skin, { hit: number }> = {
  ios: { hit: 44 },
  android: { hit: 48 },
};
