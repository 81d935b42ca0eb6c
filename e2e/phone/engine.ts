import vm from "node:vm";

/** What the bundle's global object holds, as far as the native side touches it. */
export type Globals = Record<string, unknown> & {
  /** Metro's `require`, which in a development bundle knows each module's path. */
  __r: { getModules(): Map<number, { verboseName: string; publicModule: { exports: unknown } }> };
  RN$AppRegistry?: { runApplication(name: string, parameters: object): void };
  RN$stopSurface?: (rootTag: number) => void;
};

type Callback = (...args: unknown[]) => void;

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
  // Its own: it would print past React Native's.
  delete globalThis.console;
`;

/** Runs a bundle in a realm of its own that has only what a phone's engine gives: clock and timers. */
export class Engine {
  readonly globals: Globals;
  private readonly context = vm.createContext({ TextEncoder, atob, btoa });
  private readonly timers = new Map<number, { due: number; stop(): void }>();
  private readonly soon = new Set<number>();
  private lastTimer = 0;
  private closed = false;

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
      nativePerformanceNow: () => performance.now(),
      nativeLoggingHook: (text: string, level: number) => onLog(LOG_LEVELS[level] ?? "error", text),
      setTimeout: (f: Callback, ms?: number, ...args: unknown[]) =>
        this.after(ms, () => f(...args)),
      setInterval: (f: Callback, ms?: number, ...args: unknown[]) =>
        this.every(ms, () => f(...args)),
      requestAnimationFrame: (f: Callback) => this.after(FRAME_MS, () => f(performance.now())),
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
    return this.soon.size > 0;
  }

  close(): void {
    this.closed = true;
    for (const id of this.timers.keys()) this.clear(id);
  }

  /**
   * Phones run timers in the order in which they are due. Node, once it is late, first runs all of the same
   * length.
   */
  after(ms: number | undefined, work: () => void): number {
    this.lastTimer += 1;
    const id = this.lastTimer;
    const delay = Number(ms) || 0;
    if (delay <= SHORT_MS) this.soon.add(id);
    const due = performance.now() + delay;
    const fire = () => {
      if (!this.timers.has(id)) return;
      if ([...this.timers.values()].some((other) => other.due < due)) {
        setImmediate(fire);
        return;
      }
      this.clear(id);
      this.call(work);
    };
    const timer = setTimeout(fire, delay);
    this.timers.set(id, { due, stop: () => clearTimeout(timer) });
    return id;
  }

  private every(ms: number | undefined, work: () => void): number {
    this.lastTimer += 1;
    const timer = setInterval(() => this.call(work), Number(ms) || 0);
    // Nothing waits for it.
    this.timers.set(this.lastTimer, { due: Infinity, stop: () => clearInterval(timer) });
    return this.lastTimer;
  }

  private clear(id: number): void {
    this.timers.get(id)?.stop();
    this.timers.delete(id);
    this.soon.delete(id);
  }
}
