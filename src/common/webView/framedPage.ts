import { createStore, type StoreApi } from "zustand/vanilla";
import type { FrameOrder, FrameReport } from "@/core/contract/previewFrame";
import type { Scheduler } from "@/core/ports";
import { originOf } from "./pageRules";
import type { WebViewProps } from "./webViewProps";

/** A page that has loaded and not reported by then has no script of the service: it never came. */
const SILENT_MS = 500;

export type Frame = {
  /** Rises when the frame has to be made anew, since nothing in it can be ordered on. */
  generation: number;
  src: string;
};

type Events = Pick<WebViewProps, "allows" | Extract<keyof WebViewProps, `on${string}`>>;

/**
 * The page in a browser's frame, and its history. Each link gives the page's place to the next, so
 * that the browser's own Back always leads out of the screen.
 */
export class FramedPage {
  readonly frame: StoreApi<Frame>;
  private readonly history: string[];
  private readonly origin: string;
  private at = 0;
  private answers = false;
  private loaded = false;
  private silence: unknown;

  private events: Events = { allows: () => false };
  private order = (_order: FrameOrder): void => {};

  constructor(
    url: string,
    private readonly scheduler: Pick<Scheduler, "setTimeout" | "clearTimeout">,
  ) {
    this.history = [url];
    this.origin = originOf(url) ?? "";
    this.frame = createStore(() => ({ generation: 0, src: url }));
  }

  /** Whom to tell from now on, and how to reach the page that lies in the frame. */
  use(events: Events, order: (order: FrameOrder) => void): void {
    this.events = events;
    this.order = order;
  }

  /** The first load begins. */
  start = (): (() => void) => {
    this.begin();
    return () => this.scheduler.clearTimeout(this.silence);
  };

  /** A report that came from the page's own origin. Where it says that it is must lie there too. */
  hear(report: FrameReport): void {
    const tellsPlace = report.kind === "status" || report.kind === "location";
    if (tellsPlace && originOf(report.url) !== this.origin) return;
    if (report.kind === "status") {
      this.answers = true;
      this.history[this.at] = report.url;
      this.events.onProgress?.(0.7);
      this.tellLocation();
      if (report.status >= 400) this.events.onHttpError?.(report.status, report.url);
      if (this.loaded) this.end();
    } else if (report.kind === "location") {
      this.push(report.url);
      this.tellLocation();
    } else if (report.kind === "message") {
      this.events.onMessage?.(report.text, this.origin);
    } else if (report.kind === "open_window" && this.events.allows(report.url, true)) {
      this.push(report.url);
      this.load(report.url);
    }
  }

  /** The frame's own load event, which also follows a page that never came. */
  hearLoad = (): void => {
    this.loaded = true;
    if (this.answers) {
      this.end();
      return;
    }
    this.silence = this.scheduler.setTimeout(() => {
      this.events.onLoadError?.();
      this.end();
    }, SILENT_MS);
  };

  back = (): void => this.move(-1);
  forward = (): void => this.move(1);
  run = (script: string): void => this.order({ kind: "run", script });

  private move(step: -1 | 1): void {
    const url = this.history[this.at + step];
    if (url === undefined) return;
    this.at += step;
    this.load(url);
  }

  private push(url: string): void {
    this.at += 1;
    this.history.splice(this.at, Number.POSITIVE_INFINITY, url);
  }

  private load(url: string): void {
    const reachable = this.answers;
    this.begin();
    if (reachable) this.order({ kind: "navigate", url });
    else this.frame.setState(({ generation }) => ({ generation: generation + 1, src: url }));
  }

  private begin(): void {
    this.scheduler.clearTimeout(this.silence);
    this.answers = false;
    this.loaded = false;
    this.events.onStart?.();
    this.events.onProgress?.(0.1);
  }

  private end(): void {
    this.scheduler.clearTimeout(this.silence);
    this.events.onProgress?.(1);
    this.events.onEnd?.();
  }

  private tellLocation(): void {
    this.events.onLocation?.({
      url: this.history[this.at] ?? "",
      canGoBack: this.at > 0,
      canGoForward: this.at < this.history.length - 1,
    });
  }
}
