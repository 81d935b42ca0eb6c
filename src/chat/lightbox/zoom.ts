export type Point = { readonly x: number; readonly y: number };
export type Size = { readonly w: number; readonly h: number };

/** `pan` counts screen points from where the picture is centred. */
export type Zoom = { readonly scale: number; readonly pan: Point };

/** The picture fits the screen. */
export const MIN_SCALE = 1;
export const MAX_SCALE = 4;
/** The smallest scale during a pinch; on release the picture springs back. */
export const PINCH_FLOOR = 0.7;
export const DOUBLE_TAP_SCALE = 2.5;
/** Up to this scale the picture counts as not zoomed. */
const BARELY_ZOOMED = 1.01;

export const UNZOOMED: Zoom = { scale: MIN_SCALE, pan: { x: 0, y: 0 } };

const within = (value: number, least: number, most: number) =>
  Math.min(most, Math.max(least, value));

/** The largest size that fits into `bound`, even if that enlarges the picture. */
export function fitSize(bound: Size, natural?: Size): Size {
  if (!natural || Math.min(bound.w, bound.h, natural.w, natural.h) <= 0) return bound;
  const factor = Math.min(bound.w / natural.w, bound.h / natural.h);
  return { w: natural.w * factor, h: natural.h * factor };
}

export const distance = (a: Point, b: Point): number => Math.hypot(a.x - b.x, a.y - b.y);

export const midpoint = (a: Point, b: Point): Point => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 });

export function pinchScale(startScale: number, startDistance: number, now: number): number {
  if (startDistance <= 0) return startScale;
  return within((startScale * now) / startDistance, PINCH_FLOOR, MAX_SCALE);
}

/** An edge of the picture may come up to the screen's, but not inside it. */
export function panLimit(scale: number, fitted: Size, box: Size): Point {
  return {
    x: Math.max(0, (fitted.w * scale - box.w) / 2),
    y: Math.max(0, (fitted.h * scale - box.h) / 2),
  };
}

export function clampPan(pan: Point, scale: number, fitted: Size, box: Size): Point {
  const { x, y } = panLimit(scale, fitted, box);
  return { x: within(pan.x, -x, x) || 0, y: within(pan.y, -y, y) || 0 };
}

/** Where the picture comes to rest once the fingers are gone. */
export function settle(scale: number, pan: Point, fitted: Size, box: Size): Zoom {
  const rested = within(scale, MIN_SCALE, MAX_SCALE);
  if (rested <= BARELY_ZOOMED) return UNZOOMED;
  return { scale: rested, pan: clampPan(pan, rested, fitted, box) };
}

/** Zooms out if zoomed; otherwise zooms in, keeping the tapped point under the finger. */
export function doubleTapTarget(scale: number, point: Point, fitted: Size, box: Size): Zoom {
  if (scale > BARELY_ZOOMED) return UNZOOMED;
  const factor = MIN_SCALE - DOUBLE_TAP_SCALE;
  const pan = { x: (point.x - box.w / 2) * factor, y: (point.y - box.h / 2) * factor };
  return settle(DOUBLE_TAP_SCALE, pan, fitted, box);
}

/** For a picture that isn't zoomed. */
export function hitImage(point: Point, fitted: Size, box: Size): boolean {
  return (
    Math.abs(point.x - box.w / 2) <= fitted.w / 2 && Math.abs(point.y - box.h / 2) <= fitted.h / 2
  );
}

export const counter = (index: number, count: number): string => `${index + 1} / ${count}`;
