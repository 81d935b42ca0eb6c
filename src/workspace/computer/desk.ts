import { createStore, type StoreApi } from "zustand/vanilla";
import { dataAddress } from "@/common/format/dataAddress";
import { within } from "@/core/api/abortable";
import type { ApiClient } from "@/core/api/apiClient";
import { isNotFound, NetworkError } from "@/core/api/errors";
import type { DesktopLink } from "@/core/contract/preview";
import type { DesktopRouteMemory } from "@/core/desktopShell/routeMemory";
import type { AbortSignalLike, Scheduler } from "@/core/ports";
import { isUnreached } from "@/services/waitingLoads";
import {
  afterStatus,
  type DeskControl,
  given,
  letGo,
  mustReleaseAgain,
  releaseLost,
  releaseSent,
} from "./deskControl";
import type { DeskGrants } from "./deskMemory";
import {
  type DeskError,
  type DeskFacts,
  deskError,
  deskPhase,
  mayRun,
  mergeEnv,
} from "./deskPhase";

export type DesktopMode = "view" | "control";

export type Opened =
  { link: DesktopLink; error?: undefined } | { link?: undefined; error: DeskError };

type Held = Omit<DeskFacts, "ownEpoch"> & {
  /** The last good snapshot, as an address for an image view. */
  frame?: string;
  paused: boolean;
};

/**
 * On a dead connection Android would wait for ever for the reply, and all that comes after it in the queue of
 * orders with it.
 */
const ANSWER_LIMIT_MS = 60_000;

type Ports = {
  api: Pick<ApiClient, "call">;
  scheduler: Scheduler;
  grants: DeskGrants;
  routes: DesktopRouteMemory;
  /** The wall clock. */
  now: () => number;
  /** Absent until it is known; nothing is read then. */
  workspaceId: string | undefined;
  snapshotWidth: number;
  /** When the screen began to watch. */
  since: number;
};

/**
 * The cloud computer as one screen knows it. It reads when it is told to, and drops what comes too
 * late: a status that was asked for before a newer answer, or before this device took control.
 */
export class Desk {
  readonly store: StoreApi<Held>;
  /** The same for all screens. */
  readonly control: StoreApi<DeskControl>;
  private snapshotUnderWay = false;
  private statusReads = 0;
  /** The last status read whose answer counts. */
  private newestStatus = 0;
  private left = false;

  constructor(private readonly ports: Ports) {
    const { grants, workspaceId, since } = ports;
    this.store = createStore(() => ({
      error: null,
      paused: false,
      prepSince: since,
      now: since,
    }));
    this.control = workspaceId === undefined ? createStore(() => ({})) : grants.of(workspaceId);
  }

  /** Asks for everything at once. Of a computer that didn't run, it first asks whether it does now. */
  refresh = async (): Promise<void> => {
    const { env } = this.store.getState();
    const reading = this.readEnvironment();
    if (!mayRun(env) && !mayRun(await reading)) return;
    void this.readStatus();
    void this.readSnapshot();
  };

  retry = (): void => {
    this.store.setState({ error: null });
    void this.refresh();
  };

  /** Never fails. Without an answer the last status stays. */
  readStatus = async (): Promise<void> => {
    const { api, grants, workspaceId } = this.ports;
    if (workspaceId === undefined) return;
    this.statusReads += 1;
    const read = this.statusReads;
    const whenAsked = this.control.getState();
    // The signal keeps it from joining a read that began before whatever made us ask.
    const { signal } = new AbortController();
    const options = { retry: false, signal };
    const status = await api
      .call("preview.GetDesktopStatus", { workspace_id: workspaceId }, options)
      .catch(() => undefined);
    if (status?.controller && status.control_epoch !== this.control.getState().own) {
      // It may be this device's own: the service tells of a grant before its reply arrives.
      await grants.orders.run(async () => {});
    }
    if (!status || read < this.newestStatus) return;
    this.newestStatus = read;
    this.store.setState({ status, now: this.ports.now() });
    this.step((control) => afterStatus(control, status, whenAsked));
    if (mustReleaseAgain(this.control.getState(), status)) void this.releaseAgain(workspaceId);
  };

  /** One at a time, and none while they are paused. */
  readSnapshot = async (): Promise<void> => {
    const { api, workspaceId, snapshotWidth, now } = this.ports;
    if (workspaceId === undefined || this.snapshotUnderWay || this.store.getState().paused) return;
    this.snapshotUnderWay = true;
    const params = { workspace_id: workspaceId, w: snapshotWidth };
    try {
      const picture = await api.call("preview.GetDesktopSnapshot", params, { retry: false });
      const at = now();
      this.store.setState({ frame: dataAddress(picture), lastOkAt: at, error: null, now: at });
    } catch (failure) {
      // Meanwhile there may be a live picture, which the error would cover for good.
      if (!this.store.getState().paused) {
        this.store.setState({ error: deskError(failure), now: now() });
      }
    }
    this.snapshotUnderWay = false;
  };

  /** Live pictures make snapshots needless. */
  pauseSnapshots = (paused: boolean): void =>
    this.store.setState(paused ? { paused, error: null } : { paused });

  /** Never fails: the error is in the result. */
  open = async (mode: DesktopMode): Promise<Opened> => {
    const { grants, now, workspaceId } = this.ports;
    if (workspaceId === undefined) return { error: { code: "NOT_FOUND" } };
    try {
      const link =
        mode === "control"
          ? await grants.orders.run(() => this.openControl(workspaceId))
          : await this.callOpen(workspaceId, mode);
      this.store.setState({ error: null });
      void this.readStatus();
      return { link };
    } catch (failure) {
      const error = deskError(failure);
      this.store.setState({ error, now: now() });
      return { error };
    }
  };

  take = async (): Promise<DesktopLink | undefined> => (await this.open("control")).link;

  /** Hands control back. Fails when the service refuses; this device has let go of it all the same. */
  release = async (): Promise<void> => {
    const { grants, workspaceId } = this.ports;
    if (workspaceId === undefined) return;
    this.step(letGo);
    try {
      await grants.orders.run(() => {
        // It may have been given control since.
        this.step(letGo);
        return this.callRelease(workspaceId);
      });
    } finally {
      void this.readStatus();
    }
  };

  /** Whether this screen still has control. */
  checkOwn = async (): Promise<boolean> => {
    const isOurs = () => this.control.getState().screen === this;
    if (isOurs()) await this.readStatus();
    return isOurs();
  };

  /**
   * The screen that controls the desktop is there; the returned function says that it has gone. No
   * control outlasts it, nor comes after it.
   */
  stay = (): (() => void) => {
    this.left = false;
    return () => {
      this.left = true;
      if (this.control.getState().screen === this) void this.release().catch(() => {});
    };
  };

  /** Never fails. Without an answer the last record stays, so only the first one is worth repeated tries. */
  private async readEnvironment(): Promise<DeskFacts["env"]> {
    const { api, now, workspaceId } = this.ports;
    if (workspaceId === undefined) return undefined;
    const held = () => this.store.getState().env;
    const options = { retry: held() === undefined };
    const env = await api
      .call("lifecycle.GetEnvironment", { workspace_id: workspaceId }, options)
      .then((next) => mergeEnv(held(), next))
      .catch((failure) => (isNotFound(failure) ? null : held()));
    this.store.setState({ env, now: now() });
    return env;
  }

  private callOpen(workspaceId: string, mode: DesktopMode): Promise<DesktopLink> {
    const { api, routes } = this.ports;
    const params = routes.withRoute({ workspace_id: workspaceId, mode });
    // If only the reply got lost, this device has control, and would take itself for another one.
    const retry = mode === "control";
    return this.inTime((signal) => api.call("preview.OpenDesktop", params, { retry, signal }));
  }

  private async openControl(workspaceId: string): Promise<DesktopLink> {
    const link = await this.callOpen(workspaceId, "control");
    const epoch = link.control_epoch;
    if (epoch === undefined) return link;
    if (this.left) {
      this.step(() => ({ handedBack: epoch }));
      await this.callRelease(workspaceId).catch(() => {});
      return link;
    }
    const since = this.ports.now();
    this.step(() => given(epoch, since, this));
    // The next status says the same; until then the screen need not look as if it only watched.
    const controller = { since: new Date(since).toISOString() };
    this.statusReads += 1;
    this.newestStatus = this.statusReads;
    this.store.setState(({ status }) => ({
      status: { ...status, controller, control_epoch: epoch },
    }));
    return link;
  }

  /** If the service can't be reached, whichever screen reads the next status tells it again. */
  private async callRelease(workspaceId: string): Promise<void> {
    const { api } = this.ports;
    const params = { workspace_id: workspaceId };
    this.step(releaseSent);
    try {
      await this.inTime((signal) => api.call("preview.ReleaseDesktopControl", params, { signal }));
    } catch (failure) {
      if (isUnreached(failure)) this.step(releaseLost);
      throw failure;
    }
  }

  /** The agent would else wait for somebody who has long gone back to watching. */
  private async releaseAgain(workspaceId: string): Promise<void> {
    await this.ports.grants.orders
      .run(async () => {
        // Meanwhile it may have been heard, or control taken anew.
        if (this.control.getState().unheard) await this.callRelease(workspaceId);
      })
      .catch(() => {});
  }

  private inTime<Reply>(call: (signal: AbortSignalLike) => Promise<Reply>): Promise<Reply> {
    return within(this.ports.scheduler, ANSWER_LIMIT_MS, call, () => new NetworkError());
  }

  private step(change: (control: DeskControl) => DeskControl): void {
    this.control.setState(change, true);
  }
}

/** The phase, and whether this desk's screen has mouse and keyboard. */
export function judged(desk: Desk, held: Held, { own, since, screen, handedBack }: DeskControl) {
  const { status } = held;
  const controlling =
    screen === desk && status?.controller !== undefined && status.control_epoch === own;
  return {
    // Until the service has noticed, its status still names the grant that was handed back here.
    phase: deskPhase({ ...held, ownEpoch: own ?? handedBack }),
    controlling,
    controlSince: controlling ? since : undefined,
  };
}
