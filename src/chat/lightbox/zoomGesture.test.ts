import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import { fitSize, type Point, UNZOOMED } from "./zoom";
import { ZoomGesture } from "./zoomGesture";

const at = (x: number, y = 400): Point => ({ x, y });

/** A picture of 400 × 400 in the middle of a screen of 400 × 800. */
function page() {
  const clock = createClock();
  const seen = { zoom: UNZOOMED, zoomed: false, taps: [] as boolean[] };
  const box = { w: 400, h: 800 };
  const gesture = new ZoomGesture(clock.scheduler, {
    box,
    fitted: fitSize(box, { w: 50, h: 50 }),
    show: (zoom) => Object.assign(seen, { zoom }),
    onZoom: (zoomed) => Object.assign(seen, { zoomed }),
    onTap: (onImage) => seen.taps.push(onImage),
  });
  const tap = (point: Point) => {
    gesture.start([point]);
    gesture.release(point);
  };
  const doubleTap = (point: Point) => [point, point].forEach(tap);
  return { clock, seen, gesture, tap, doubleTap };
}

test("a tap counts once no second one can follow, and tells the picture from the backdrop", async () => {
  const { clock, seen, gesture, tap } = page();
  tap(at(200, 100));
  await clock.advance(279);
  expect(seen.taps).toEqual([]);
  await clock.advance(1);
  gesture.start([at(200)]);
  gesture.move([at(210)]);
  gesture.release(at(210));
  await clock.advance(280);
  expect(seen.taps).toEqual([false, true]);
});

test("a swipe is the pager’s, and no tap", () => {
  const { clock, seen, gesture } = page();
  gesture.start([at(200)]);
  gesture.move([at(211)]);
  expect(gesture.letsGo()).toBe(true);
  gesture.release(at(211));
  expect([seen.zoom, clock.pending()]).toEqual([UNZOOMED, 0]);
});

test("a double tap zooms in on its point as far as the edges allow, and the next one out", async () => {
  const { clock, seen, doubleTap } = page();
  doubleTap(at(300, 590));
  expect(seen).toMatchObject({ zoom: { scale: 2.5, pan: { x: -150, y: -100 } }, zoomed: true });
  doubleTap(at(10));
  await clock.advance(1000);
  expect(seen).toEqual({ zoom: UNZOOMED, zoomed: false, taps: [] });
});

test("a zoomed picture keeps the finger and follows it up to its edges", () => {
  const { seen, gesture, doubleTap } = page();
  doubleTap(at(200));
  gesture.start([at(20)]);
  expect(gesture.letsGo()).toBe(false);
  gesture.move([at(60, 430)]);
  expect(seen.zoom.pan).toEqual({ x: 40, y: 30 });
  gesture.move([at(390, 700)]);
  expect(seen.zoom.pan).toEqual({ x: 300, y: 100 });
});

test.each([
  [10, 0.7, 1],
  [100.5, 1.005, 1],
  [200, 2, 2],
  [900, 4, 4],
])("fingers going from 100 to %d apart scale by %d, which rests at %d", (apart, held, rested) => {
  const { seen, gesture } = page();
  gesture.start([at(150)]);
  gesture.move([at(150), at(250)]);
  expect([seen.zoomed, gesture.letsGo()]).toEqual([true, false]);
  gesture.move([at(200 - apart / 2), at(200 + apart / 2)]);
  expect(seen.zoom.scale).toBeCloseTo(held, 3);
  gesture.release(at(200));
  expect([seen.zoom.scale, seen.zoomed]).toEqual([rested, rested > 1]);
});

test("the finger that stays of a pinch drags on without a jump", () => {
  const { seen, gesture } = page();
  gesture.start([at(150), at(250)]);
  gesture.move([at(120), at(320)]);
  gesture.move([at(320)]);
  expect(seen.zoom).toEqual({ scale: 2, pan: { x: 20, y: 0 } });
  gesture.move([at(290)]);
  expect(seen.zoom.pan.x).toBe(-10);
});

test("a page that is left zooms out, frees the pager and forgets its tap", () => {
  const { clock, seen, gesture, tap, doubleTap } = page();
  doubleTap(at(200));
  tap(at(200));
  gesture.reset();
  expect([seen.zoom, seen.zoomed, clock.pending()]).toEqual([UNZOOMED, false, 0]);
});
