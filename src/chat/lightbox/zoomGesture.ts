import type { Scheduler, TimerHandle } from "@/core/ports";
import {
  clampPan,
  distance,
  doubleTapTarget,
  hitImage,
  MIN_SCALE,
  midpoint,
  type Point,
  pinchScale,
  type Size,
  settle,
  UNZOOMED,
  type Zoom,
} from "./zoom";

/** Between the two taps of a double tap; a single one has to wait as long. */
export const DOUBLE_TAP_MS = 280;
/** A touch that moves no further than this is still a tap. */
export const TAP_SLOP = 10;

/** The current sizes and callbacks of the page that is touched. */
export type ZoomStage = {
  box: Size;
  fitted: Size;
  /** With `glide` the fingers have lifted, and the change is animated. */
  show(zoom: Zoom, glide: boolean): void;
  onZoom(zoomed: boolean): void;
  onTap(onImage: boolean): void;
};

type Phase =
  | { mode: "none" }
  | { mode: "tap" | "pan"; from: Zoom; touch: Point }
  | { mode: "pinch"; from: Zoom; distance: number; mid: Point };

/** Recognises taps, drags and pinches on one picture. */
export class ZoomGesture {
  private zoom = UNZOOMED;
  private phase: Phase = { mode: "none" };
  /** A tap that may yet become a double one. */
  private lastTap?: { at: number; point: Point; timer: TimerHandle };

  constructor(
    private readonly scheduler: Scheduler,
    private stage: ZoomStage,
  ) {}

  /** Replaces the stage, as when the picture's size has become known. */
  playOn(stage: ZoomStage): void {
    this.stage = stage;
  }

  claimsMove(fingers: number): boolean {
    return fingers > 1 || this.isZoomed;
  }

  /** Whether the pager may have the touch for a swipe. */
  letsGo(): boolean {
    const { mode } = this.phase;
    return mode === "none" || (mode === "tap" && !this.isZoomed);
  }

  start([first, second]: readonly Point[]): void {
    if (first && second) this.beginPinch(first, second);
    else if (first) this.phase = { mode: "tap", from: this.zoom, touch: first };
  }

  move([first, second]: readonly Point[]): void {
    if (first && second) this.pinch(first, second);
    else if (first) this.drag(first);
  }

  release(point: Point): void {
    if (this.phase.mode === "tap") this.tap(point);
    this.end();
  }

  /** The touch is over, or another view has taken it. */
  end(): void {
    const { mode } = this.phase;
    this.phase = { mode: "none" };
    if (mode !== "pinch" && mode !== "pan") return;
    this.glideTo(settle(this.zoom.scale, this.zoom.pan, this.stage.fitted, this.stage.box));
  }

  /** Unzooms a page that is left and reports that, or the pager would stay locked. */
  reset(): void {
    this.dropTap();
    this.phase = { mode: "none" };
    if (this.zoom.scale === MIN_SCALE) return;
    this.moveTo(UNZOOMED);
    this.stage.onZoom(false);
  }

  private get isZoomed(): boolean {
    return this.zoom.scale > MIN_SCALE;
  }

  private beginPinch(a: Point, b: Point): void {
    this.phase = { mode: "pinch", from: this.zoom, distance: distance(a, b), mid: midpoint(a, b) };
    this.stage.onZoom(true);
  }

  private pinch(a: Point, b: Point): void {
    const { phase } = this;
    if (phase.mode !== "pinch") {
      this.beginPinch(a, b);
      return;
    }
    this.moveTo({
      scale: pinchScale(phase.from.scale, phase.distance, distance(a, b)),
      pan: shifted(phase.from.pan, phase.mid, midpoint(a, b)),
    });
  }

  private drag(finger: Point): void {
    if (this.phase.mode === "pinch") {
      this.phase = { mode: "pan", from: this.zoom, touch: finger };
      return;
    }
    if (this.phase.mode === "tap" && distance(this.phase.touch, finger) > TAP_SLOP) {
      this.phase = this.isZoomed ? { ...this.phase, mode: "pan" } : { mode: "none" };
    }
    if (this.phase.mode !== "pan") return;
    const { scale } = this.zoom;
    const pan = shifted(this.phase.from.pan, this.phase.touch, finger);
    this.moveTo({ scale, pan: clampPan(pan, scale, this.stage.fitted, this.stage.box) });
  }

  private tap(point: Point): void {
    const { fitted, box } = this.stage;
    const at = this.scheduler.now();
    const last = this.lastTap;
    this.dropTap();
    if (last && at - last.at < DOUBLE_TAP_MS && distance(last.point, point) < 3 * TAP_SLOP) {
      this.glideTo(doubleTapTarget(this.zoom.scale, point, fitted, box));
      return;
    }
    const onImage = this.isZoomed || hitImage(point, fitted, box);
    const timer = this.scheduler.setTimeout(() => this.stage.onTap(onImage), DOUBLE_TAP_MS);
    this.lastTap = { at, point, timer };
  }

  private dropTap(): void {
    if (this.lastTap) this.scheduler.clearTimeout(this.lastTap.timer);
    this.lastTap = undefined;
  }

  private moveTo(zoom: Zoom): void {
    this.zoom = zoom;
    this.stage.show(zoom, false);
  }

  private glideTo(zoom: Zoom): void {
    this.zoom = zoom;
    this.stage.onZoom(this.isZoomed);
    this.stage.show(zoom, true);
  }
}

/** A pan, moved as far as the fingers have. */
const shifted = (pan: Point, from: Point, to: Point): Point => ({
  x: pan.x + to.x - from.x,
  y: pan.y + to.y - from.y,
});
