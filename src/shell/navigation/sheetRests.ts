import type { RouteOptions } from "@/common/navigation/routeNames";

/** What stays free above a sheet that names no height. */
export const FREE_ABOVE = 24;
/** By what a sheet is taken, from its top: the grabber, and the header below it. */
export const UPPER_EDGE = 72;
/** In a lower sheet there is no room for more than its title and its buttons. */
const LOWEST = 300;
/** Points per millisecond from which a release counts by its direction. */
const FLICK = 0.5;

/** The heights at which a sheet rests, lowest first; none for one that is as high as its content. */
export function sheetRests(
  detents: RouteOptions["sheetAllowedDetents"],
  windowHeight: number,
): number[] {
  if (detents === "fitToContents") return [];
  if (!detents?.length) return [windowHeight - FREE_ABOVE];
  const rests = detents.map((share) => Math.round(share * windowHeight)).sort((a, b) => a - b);
  return rests.filter((height, at) => height >= LOWEST || at === rests.length - 1);
}

/** Where a sheet that is released at this height settles: at one of its rests, or at 0, which closes it. */
export function restAfterDrag(rests: readonly number[], height: number, speedDown: number): number {
  const places = [0, ...rests];
  if (speedDown > FLICK) return places.findLast((place) => place < height) ?? 0;
  if (speedDown < -FLICK) return places.find((place) => place > height) ?? places.at(-1) ?? 0;
  const distance = (place: number) => Math.abs(place - height);
  return places.reduce((best, place) => (distance(place) < distance(best) ? place : best));
}
