import vm from "node:vm";

/** What the bundle's global object holds, as far as the native side touches it. */
export type Globals = Record<string, unknown> & {
  /** Metro's `require`, which in a development bundle knows each module's path. */
  __r: { getModules(): Map<number, { verboseName: string; publicModule: { exports: unknown } }> };
  RN$AppRegistry?: { runApplication(name: string, parameters: object): void };
  RN$stopSurface?: (rootTag: number) => void;
};

type Callback = (...args: unknown[]) => void;

type Timer = { due: number; start(): void; stop(): void };

const FRAME_MS = 16;
/** Up to here a timer is a step of what goes on; beyond, it is a time-out or a poll. */
const SHORT_MS = 500;
const LOG_LEVELS = ["debug", "log", "warning", "error"] as const;
export type LogLevel = (typeof LOG_LEVELS)[number];

/**
 * What V8 has and Hermes hasn't. The realm loses it before the bundle runs, so that using it fails
 * here as on a phone.
 */
const UNKNOWN_TO_HERMES = `
  delete Array.prototype.toSorted;
  delete Array.fromAsync;
  delete Object.groupBy;
  delete Map.groupBy;
  delete RegExp.escape;
  delete globalThis.Iterator;
  {
    const iterator = Object.getPrototypeOf(Object.getPrototypeOf([].values()));
    for (const name of Object.getOwnPropertyNames(iterator))
      if (name !== "constructor") delete iterator[name];
    for (const name of Object.getOwnPropertyNames(Intl))
      if (!["Collator", "NumberFormat", "DateTimeFormat"].includes(name)) delete Intl[name];
  }
  // One that can be put forward, as by a phone that has slept.
  globalThis.Date = class Clock extends Date {
    static aheadMs = 0;
    static now() {
      return super.now() + Clock.aheadMs;
    }
    constructor(...args) {
      super(...(args.length > 0 ? args : [Clock.now()]));
    }
  };
  // Its own: it would print past React Native's.
  delete globalThis.console;
`;

/** Runs a bundle in a realm of its own that has only what a phone's engine gives: clock and timers. */
export class Engine {
  readonly globals: Globals;
  private readonly context = vm.createContext({ TextEncoder, atob, btoa });
  private readonly timers = new Map<number, Timer>();
  private readonly soon = new Set<number>();
  private lastTimer = 0;
  private closed = false;
  /** How long the phone has slept, if its timers count that. */
  private sleptMs = 0;
  private isResting = false;

  constructor(
    private readonly onThrow: (error: unknown) => void,
    onLog: (level: LogLevel, text: string) => void,
  ) {
    vm.runInContext(UNKNOWN_TO_HERMES, this.context);
    // Not the context's own object, which lacks what the language brings.
    this.globals = vm.runInContext("globalThis", this.context);
    const clear = (id: number) => this.clear(id);
    Object.assign(this.globals, {
      global: this.globals,
      HermesInternal: {
        hasPromise: () => true,
        // The test runner fails on a rejection that nobody handles.
        enablePromiseRejectionTracker() {},
        getRuntimeProperties: () => ({}),
      },
      RN$Bridgeless: true,
      nativePerformanceNow: () => this.now(),
      nativeLoggingHook: (text: string, level: number) => onLog(LOG_LEVELS[level] ?? "error", text),
      setTimeout: (f: Callback, ms?: number, ...args: unknown[]) =>
        this.after(ms, () => f(...args)),
      setInterval: (f: Callback, ms?: number, ...args: unknown[]) =>
        this.begin(ms, () => f(...args), true),
      requestAnimationFrame: (f: Callback) => this.after(FRAME_MS, () => f(this.now())),
      clearTimeout: clear,
      clearInterval: clear,
      cancelAnimationFrame: clear,
    });
  }

  run(script: vm.Script): void {
    script.runInContext(this.context);
  }

  /** Calls into the bundle. What it throws there ends no more than this one call. */
  call<T>(work: () => T): T | undefined {
    if (this.closed) return undefined;
    try {
      return work();
    } catch (error) {
      this.onThrow(error);
      return undefined;
    }
  }

  /** Whether something is due within a moment, such as a frame or a short delay. */
  get expectsTimer(): boolean {
    return !this.isResting && this.soon.size > 0;
  }

  /** Lets timers rest, as Android does while the app is behind. Those that are due by its return fire then. */
  rest(isResting: boolean): void {
    this.isResting = isResting;
    for (const timer of this.timers.values()) timer.start();
  }

  /** The phone has slept for so long. Some phones' timers count that time, the others' go on where they were. */
  slept(ms: number, timersCount: boolean): void {
    const clock = this.globals.Date as { aheadMs: number };
    clock.aheadMs += ms;
    if (!timersCount) return;
    this.sleptMs += ms;
    for (const timer of this.timers.values()) timer.start();
  }

  close(): void {
    this.closed = true;
    for (const id of this.timers.keys()) this.clear(id);
  }

  /** Runs something once, after so long. */
  after(ms: number | undefined, work: () => void): number {
    const id = this.begin(ms, work, false);
    if ((Number(ms) || 0) <= SHORT_MS) this.soon.add(id);
    return id;
  }

  /**
   * Phones run timers in the order in which they are due. Node, once it is late, first runs all of the same
   * length.
   */
  private begin(ms: number | undefined, work: () => void, repeats: boolean): number {
    this.lastTimer += 1;
    const id = this.lastTimer;
    const length = Number(ms) || 0;
    let handle: NodeJS.Timeout | undefined;
    const timer: Timer = {
      due: this.now() + length,
      start: () => {
        clearTimeout(handle);
        handle = setTimeout(fire, timer.due - this.now());
      },
      stop: () => clearTimeout(handle),
    };
    const fire = () => {
      if (this.isResting || !this.timers.has(id)) return;
      if ([...this.timers.values()].some(({ due }) => due < timer.due)) {
        setImmediate(fire);
        return;
      }
      if (repeats) {
        timer.due = this.now() + length;
        timer.start();
      } else this.clear(id);
      this.call(work);
    };
    this.timers.set(id, timer);
    timer.start();
    return id;
  }

  /** What timers go by. */
  private now(): number {
    return performance.now() + this.sleptMs;
  }

  private clear(id: number): void {
    this.timers.get(id)?.stop();
    this.timers.delete(id);
    this.soon.delete(id);
  }
}
