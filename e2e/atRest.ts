import type { Page } from "@playwright/test";

export type Point = [x: number, y: number];

/**
 * Until what shows at a point has stood still for thirty frames, however long the machine takes for
 * them. Playwright waits by itself only before it acts on a locator, not before `page.mouse` does.
 */
export const atRest = (page: Page, point: Point) =>
  page.evaluate(async ([x, y]) => {
    let before: string | undefined;
    for (let still = 0; still < 30; ) {
      await new Promise(requestAnimationFrame);
      const box = document.elementFromPoint(x, y)?.getBoundingClientRect();
      const place = `${box?.left} ${box?.top}`;
      still = place === before ? still + 1 : 0;
      before = place;
    }
  }, point);
