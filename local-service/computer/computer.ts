import type { DesktopController, DesktopStatus } from "@/core/contract/preview";
import { isoTime, MINUTE, type ServiceClock } from "../clock";
import { ServiceError } from "../serviceError";
import { Desktop } from "./desktop";
import type { Mark } from "./paintDesktop";

/** A control whose page nobody shows ends after this time. */
const ABANDONED_MS = MINUTE;
/** Changes that come together are shown together. */
const PAINT_MS = 30;

/** Why the desktop can't be seen, by what the computer tells of it. */
const REFUSALS = {
  starting: ["ENV_NOT_READY", "desktop_not_ready"],
  failed: ["ENV_NOT_READY", "desktop_failed"],
  unknown: ["ENV_NOT_READY", "runtime_outdated"],
  stopped: ["NOT_FOUND", "desktop_stopped"],
} as const;

type Control = { epoch: number; since: number; deviceId: string | undefined };

/** A page that shows the desktop. */
export type Watcher = {
  /** Of the control with which it was opened. */
  epoch?: number;
  show(picture: readonly Mark[]): void;
  /** Lets the page post a message to its own window. */
  post(message: object): void;
  cut(): void;
};

type Ears = {
  controlChanged(): void;
  controlEnded(seconds: number): void;
  /** What the desktop looks like now. */
  paint(desktop: Desktop): readonly Mark[];
};

/** The screen of one user's cloud computer: who watches it, and which device controls it. */
export class Computer {
  state: "ready" | keyof typeof REFUSALS = "ready";
  readonly desktop = new Desktop();
  private control?: Control;
  private epoch = 0;
  private abandoned: unknown;
  private readonly watchers = new Set<Watcher>();
  private painting: unknown;
  private minute: unknown;

  constructor(
    private readonly clock: ServiceClock,
    private readonly ears: Ears,
  ) {}

  get controller(): DesktopController | undefined {
    return this.control && { kind: "user", since: isoTime(this.control.since) };
  }

  get status(): DesktopStatus {
    const { state, controller, epoch } = this;
    return { state, controller, ...(epoch > 0 ? { control_epoch: epoch } : {}) };
  }

  checkReady(): void {
    if (this.state === "ready") return;
    const [code, reason] = REFUSALS[this.state];
    throw new ServiceError(code, { reason });
  }

  /** Gives control to one more device, and takes it from whichever has it. */
  takeControl(deviceId?: string): number {
    this.epoch += 1;
    this.control = { epoch: this.epoch, since: this.clock.wall(), deviceId };
    this.forgetAbsence();
    this.endUnlessShown();
    this.ears.controlChanged();
    return this.epoch;
  }

  /** A device that has lost control meanwhile ends nobody else's. */
  handBack(deviceId?: string): void {
    if (this.control?.deviceId === deviceId) this.endControl();
  }

  endControl(): void {
    const { control } = this;
    if (!control) return;
    this.control = undefined;
    this.endUnlessShown();
    this.ears.controlChanged();
    this.ears.controlEnded(Math.round((this.clock.wall() - control.since) / 1000));
  }

  /** Whether a link may use mouse and keyboard. */
  obeys(epoch: number | undefined): boolean {
    return this.control !== undefined && this.control.epoch === epoch;
  }

  get picture(): readonly Mark[] {
    return this.ears.paint(this.desktop);
  }

  /** Shows a page the desktop now and after each change. */
  watch(watcher: Watcher): () => void {
    this.watchers.add(watcher);
    this.endUnlessShown();
    watcher.show(this.picture);
    this.showTime();
    return () => {
      this.watchers.delete(watcher);
      this.endUnlessShown();
      this.showTime();
    };
  }

  /** Something on the desktop may look different now. */
  changed(): void {
    if (this.watchers.size === 0 || this.painting !== undefined) return;
    this.painting = this.clock.scheduler.setTimeout(() => {
      this.painting = undefined;
      const { picture } = this;
      for (const { show } of this.watchers) show(picture);
    }, PAINT_MS);
  }

  post(message: object): void {
    for (const watcher of this.watchers) watcher.post(message);
  }

  cut(): void {
    for (const watcher of this.watchers) watcher.cut();
  }

  /** Moves the desktop's clock on while somebody sees it. */
  private showTime(): void {
    const { scheduler, wall } = this.clock;
    scheduler.clearTimeout(this.minute);
    if (this.watchers.size === 0) return;
    this.minute = scheduler.setTimeout(
      () => {
        this.changed();
        this.showTime();
      },
      MINUTE - (wall() % MINUTE),
    );
  }

  /** Control ends by itself unless its page shows the desktop. */
  private endUnlessShown(): void {
    const shown = [...this.watchers].some(({ epoch }) => this.obeys(epoch));
    if (shown || !this.control) this.forgetAbsence();
    else {
      // Others may come and go meanwhile, which gains it no time.
      this.abandoned ??= this.clock.scheduler.setTimeout(() => this.endControl(), ABANDONED_MS);
    }
  }

  private forgetAbsence(): void {
    this.clock.scheduler.clearTimeout(this.abandoned);
    this.abandoned = undefined;
  }
}
