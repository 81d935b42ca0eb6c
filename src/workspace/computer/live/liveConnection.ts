import { createStore, type StoreApi } from "zustand/vanilla";
import type { DesktopLink } from "@/core/contract/preview";
import type { Scheduler } from "@/core/ports";
import { type DeskPhase, deskPhase } from "../deskPhase";
import type { DeskState } from "../useDesk";
import {
  LIVE_FAIL_AFTER_MS,
  LIVE_NOT_READY_MS,
  type LiveConn,
  type LiveEvent,
  liveBackoffMs,
  liveLoadTimeoutMs,
  openFailure,
  stepLive,
} from "./liveProtocol";

export type LiveDesk = Pick<
  DeskState,
  "workspaceId" | "env" | "status" | "phase" | "open" | "checkOwn" | "retry"
>;

/** What a screen asks for at the moment. */
export type LiveWish = { desk: LiveDesk; mode: "view" | "control"; active: boolean };

type Held = {
  link: DesktopLink | undefined;
  /** Rises with each link: a web view shows one and no other. */
  nonce: number;
  conn: LiveConn;
};

type Ports = {
  scheduler: Pick<Scheduler, "setTimeout" | "clearTimeout">;
  /** The wall clock. */
  now: () => number;
  /** The relay has failed this workspace: links of the next while go by the direct route. */
  markDirect: (workspaceId: string) => void;
};

/** While the computer starts, the desk asks whether it is there yet. */
const WITHOUT_DESKTOP: readonly DeskPhase[] = ["none", "off", "unsup", "prep"];

/**
 * It isn't worth waiting for the computer's record: mostly it runs. Nor does a refused snapshot count: the
 * desktop may open all the same. But one that the service doesn't find is off, whatever the last status says,
 * and only a view that has stopped begins anew when it is back.
 */
const mayHaveDesktop = ({ workspaceId, env, status, phase }: LiveDesk): boolean =>
  workspaceId !== undefined &&
  phase !== "off" &&
  (env === undefined || !WITHOUT_DESKTOP.includes(deskPhase({ env, status, error: null, now: 0 })));

/** Keeps one working link to the desktop: it opens, watches and replaces links, and knows when to give up. */
export class LiveConnection {
  readonly store: StoreApi<Held> = createStore(() => ({ link: undefined, nonce: 0, conn: "idle" }));
  private wish?: LiveWish;
  private running = false;
  /** An open that is under way counts only as long as this stays as it was. */
  private generation = 0;
  private retryTimer: unknown;
  private loadTimer: unknown;
  /** How many retries the current streak of failures has had, and when it began. */
  private attempts = 0;
  private streakStart: number | undefined;
  /** The current link has failed: whatever else it reports comes too late. */
  private failed = false;

  constructor(private readonly ports: Ports) {}

  /** Takes over what the screen asks for now; links follow from what has changed in it. */
  follow(wish: LiveWish): void {
    const { desk, mode, active } = wish;
    const before = this.running ? this.wish?.mode : undefined;
    this.wish = wish;
    const runs = active && mayHaveDesktop(desk);
    if (this.running && !runs) this.stop();
    this.running = runs;
    if (!runs || before === mode) return;
    const { link, conn } = this.store.getState();
    // The screen may have brought such a link along.
    if (link?.mode === mode && conn !== "idle") return;
    this.startAfresh();
    void this.open();
  }

  /** The user asks for a new connection. */
  retry = (): void => {
    this.wish?.desk.retry();
    if (!this.running) return;
    this.startAfresh();
    void this.open();
  };

  /** Shows a link that the screen itself has opened. */
  adopt = (link: DesktopLink): void => {
    this.interrupt();
    this.startAfresh();
    this.load(link);
  };

  /** Something happened in the web view that shows the link of this number. */
  signal = (nonce: number, event: LiveEvent): void => {
    const { link, nonce: current } = this.store.getState();
    if (nonce !== current || !link) return;
    const { failed, act } = stepLive(this.failed, event);
    this.failed = failed;
    if (act.action === "ignore") return;
    this.clearTimers();
    if (act.action === "ok") {
      this.attempts = 0;
      this.streakStart = undefined;
      this.store.setState({ conn: "ok" });
    } else if (act.action === "limited") {
      this.store.setState({ conn: "limited" });
    } else {
      if (act.action === "retry" && act.relay) this.leaveRelay(link);
      // A link whose time has run out is replaced at once, but only one after another.
      const atOnce = act.action === "reauth" && this.attempts === 0;
      this.schedule(atOnce ? 0 : undefined);
    }
  };

  /** The app is in front again. */
  returned = (): void => {
    const { conn } = this.store.getState();
    if (!this.running || conn === "ok" || conn === "limited") return;
    this.attempts = 0;
    this.streakStart = this.ports.now();
    void this.open();
  };

  /** The service can be reached again. A streak of failures may have been given up for want of only that. */
  reconnected = (): void => {
    if (this.store.getState().conn === "fail" && this.attempts > 0) this.returned();
  };

  /** The screen has gone, or there is no desktop any more. */
  stop = (): void => {
    this.running = false;
    this.interrupt();
    this.store.setState({ link: undefined, conn: "idle" });
  };

  private startAfresh(): void {
    this.attempts = 0;
    this.streakStart = this.ports.now();
    this.store.setState({ conn: "connecting" });
  }

  /** Whatever is under way has no effect any more. */
  private interrupt(): void {
    this.generation += 1;
    this.clearTimers();
  }

  private async open(): Promise<void> {
    const { wish } = this;
    if (!wish) return;
    this.interrupt();
    const { generation } = this;
    const isOver = () => generation !== this.generation;
    let { mode } = wish;
    // Whoever had control and lost it to another device must not take it back by reconnecting.
    if (mode === "control" && this.store.getState().nonce > 0) {
      if (!(await wish.desk.checkOwn())) mode = "view";
      if (isOver()) return;
    }
    const { link, error } = await wish.desk.open(mode);
    if (isOver()) return;
    if (link) {
      this.load(link);
      return;
    }
    const next = openFailure(error?.code ?? "UNKNOWN", error?.reason);
    if (next === "limited") this.store.setState({ conn: "limited" });
    else if (next === "stop") this.store.setState({ link: undefined, conn: "fail" });
    else if (next === "retry") this.schedule();
    else {
      // It may take the desktop minutes to get ready, and that is no failure.
      this.streakStart = undefined;
      this.schedule(LIVE_NOT_READY_MS);
    }
  }

  private load(link: DesktopLink): void {
    this.clearTimers();
    this.failed = false;
    const nonce = this.store.getState().nonce + 1;
    this.store.setState({ link, nonce });
    this.loadTimer = this.ports.scheduler.setTimeout(() => {
      this.leaveRelay(link);
      this.signal(nonce, { kind: "neterror" });
    }, liveLoadTimeoutMs(link.route));
  }

  private schedule(delay = liveBackoffMs(this.attempts)): void {
    const now = this.ports.now();
    this.streakStart ??= now;
    this.clearTimers();
    if (now - this.streakStart > LIVE_FAIL_AFTER_MS) {
      this.store.setState({ conn: "fail" });
      return;
    }
    const { conn } = this.store.getState();
    const isFresh = conn === "connecting" && this.attempts === 0;
    this.store.setState({ conn: isFresh ? "connecting" : "reconn" });
    this.attempts += 1;
    this.retryTimer = this.ports.scheduler.setTimeout(() => void this.open(), delay);
  }

  private leaveRelay({ route }: DesktopLink): void {
    const workspaceId = this.wish?.desk.workspaceId;
    if (route === "relay" && workspaceId !== undefined) this.ports.markDirect(workspaceId);
  }

  private clearTimers(): void {
    this.ports.scheduler.clearTimeout(this.retryTimer);
    this.ports.scheduler.clearTimeout(this.loadTimer);
  }
}
