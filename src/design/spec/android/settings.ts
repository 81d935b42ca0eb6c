/*
 * Gives the Android settings page its appearance tiles and plan banner as fixed style data,
 * exported in one map; the banner's card background is a light and dark pair, so it follows the
 * theme.
 */
import type { AnyComponent } from "../specBox";
import { card, supporting } from "./shared";

const appearanceTilesSpec = {
  default: {
    root: { padding: [16, 16, 16, 16], gap: 12 },
    parts: {
      tile: { w: 108, h: 72, radius: 12 },
      label: { text: { ...supporting, color: "@textPrimary" } },
    },
  },
} satisfies AnyComponent;

const plusBannerSpec = {
  on: {
    root: {
      margin: [16, 16, 0, 16],
      padding: [16, 16, 16, 16],
      gap: 16,
      radius: 16,
      background: card,
    },
    parts: {},
  },
} satisfies AnyComponent;

export const settings = {
  "appearance-tiles": appearanceTilesSpec,
  "plus-banner": plusBannerSpec,
};
