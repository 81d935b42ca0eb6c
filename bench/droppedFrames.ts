import type { Page } from "@playwright/test";

/** Where the mouse stands. */
type Point = [x: number, y: number];

const TURNS = 90;
const TURN_MS = 33;

/** Frames that the page missed while somebody turned the wheel, of those that the screen shows. */
async function droppedFrames(page: Page, turn: number, point: Point): Promise<number> {
  const frames = await page.evaluateHandle(() => {
    const times: number[] = [];
    const note = (time: number) => {
      times.push(time);
      requestAnimationFrame(note);
    };
    requestAnimationFrame(note);
    return times;
  });
  const scrolled = () =>
    page.evaluate(([left, top]) => {
      let all = 0;
      let element = document.elementFromPoint(left, top);
      for (; element; element = element.parentElement) all += element.scrollTop;
      return all;
    }, point);
  const first = await scrolled();
  await page.mouse.move(...point);
  const began = performance.now();
  for (let turned = 1; turned <= TURNS; turned++) {
    await page.mouse.wheel(0, turn);
    await page.waitForTimeout(began + turned * TURN_MS - performance.now());
  }
  if ((await scrolled()) === first) throw new Error("Nothing moved.");
  const times = await frames.jsonValue();
  return times.slice(1).reduce((dropped, time, at) => {
    const passed = Math.round((time - (times[at] ?? time)) / (1000 / 60));
    return dropped + Math.max(0, passed - 1);
  }, 0);
}

/** A pause of the machine hits one round, what is dear about the rows hits them all. */
export async function fewestDropped(
  page: Page,
  turn: number,
  point: Point = [200, 400],
): Promise<number> {
  const rounds: number[] = [];
  for (let round = 0; round < 4; round++) rounds.push(await droppedFrames(page, turn, point));
  return Math.min(...rounds);
}
