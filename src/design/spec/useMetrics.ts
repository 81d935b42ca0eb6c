import type { Skin } from "../theme/families";
import { metrics as themeMetrics } from "../theme/metrics";
import { useTheme } from "../theme/useTheme";
import { spec } from "./spec";
import type { SpecTree } from "./specNames";
import { pick, side } from "./styles";

/** Measurements for a page's own views, so that they line up with its groups and rows. */
export type PageMetrics = {
  /** From the window's edge to a group's. */
  pageX: number;
  /** Above a group. */
  sectionY: number;
  /** From a row's edge to its text. */
  rowX: number;
  gap: number;
  cardRadius: number;
  cardPad: number;
  chipH: number;
  chipRadius: number;
  meterH: number;
  /** The minimum size of a touch target. */
  hit: number;
};

const number = (value: unknown, fallback: number) => (typeof value === "number" ? value : fallback);

function pageMetrics(spec: SpecTree, hit: number): PageMetrics {
  const card = pick(spec["list-group"], "card");
  const row = pick(spec["list-row"]);
  const approval = pick(spec["inline-card"], "approval");
  const chip = pick(spec.chip, "context").root;
  const dot = pick(spec.status, "live-ok").root;
  return {
    pageX: side(card.root.margin, 1) ?? 16,
    sectionY: side(card.root.padding, 0) ?? 22,
    rowX: side(row.root.padding, 1) ?? 18,
    gap: number(approval.parts.actions?.gap, 8),
    cardRadius: number(card.parts.rows?.radius, 16),
    cardPad: side(approval.root.padding, 1) ?? 14,
    chipH: chip.h ?? 34,
    chipRadius: number(chip.radius, 17),
    meterH: Math.ceil((dot.h ?? 7) / 2),
    hit,
  };
}

const bySkin: Record<Skin, PageMetrics> = {
  ios: pageMetrics(spec.ios, themeMetrics.ios.hit),
  android: pageMetrics(spec.android, themeMetrics.android.hit),
};

/** The same record as long as the skin stays. */
export const useMetrics = (): PageMetrics => bySkin[useTheme().skin];
