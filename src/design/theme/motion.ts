import type { Skin } from "./families";

/** Control points x1, y1, x2, y2 of a timing curve. */
export type Curve = readonly [number, number, number, number];

const shared = {
  easeOut: [0.22, 1, 0.36, 1],
  easeSpring: [0.34, 1.36, 0.64, 1],
  /** The drawer and the page that slides with it. */
  easeControl: [0.23, 1, 0.32, 1],
  durationControl: 220,
  durationModerate: 250,
  durationSlow: 350,
  streamGap: 45,
} as const;

export type Motion = {
  ease: Curve;
  easeOut: Curve;
  easeSpring: Curve;
  easeControl: Curve;
  durationControl: number;
  durationModerate: number;
  durationSlow: number;
  streamGap: number;
};

export const motion: Record<Skin, Motion> = {
  ios: { ease: [0.32, 0.72, 0, 1], ...shared },
  android: { ease: [0.2, 0, 0, 1], ...shared },
};
