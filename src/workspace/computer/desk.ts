import { createStore, type StoreApi } from "zustand/vanilla";
import { dataAddress } from "@/common/format/dataAddress";
import type { ApiClient } from "@/core/api/apiClient";
import { isCode } from "@/core/api/errors";
import type { DesktopLink } from "@/core/contract/preview";
import type { DesktopRouteMemory } from "@/core/desktopShell/routeMemory";
import { isUnreached } from "@/services/waitingLoads";
import type { DeskGrants } from "./deskMemory";
import { type DeskError, type DeskFacts, deskError, deskPhase, mergeEnv } from "./deskPhase";

export type DesktopMode = "view" | "control";

export type Opened =
  { link: DesktopLink; error?: undefined } | { link?: undefined; error: DeskError };

type Held = DeskFacts & {
  /** The last good snapshot, as an address for an image view. */
  frame?: string;
  /** When control was given to this screen. */
  controlStart?: number;
  /** The last grant that this device is known to have handed back. */
  handedBack?: number;
  paused: boolean;
};

type Ports = {
  api: Pick<ApiClient, "call">;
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
      ownEpoch: workspaceId === undefined ? undefined : grants.epochs.get(workspaceId),
    }));
  }

  /** Asks for everything at once. */
  refresh = (): void => {
    void this.readEnvironment();
    void this.readStatus();
    void this.readSnapshot();
  };

  retry = (): void => {
    this.store.setState({ error: null });
    this.refresh();
  };

  /** Never fails. Without an answer the last status stays. */
  readStatus = async (): Promise<void> => {
    const { api, grants, workspaceId } = this.ports;
    if (workspaceId === undefined) return;
    this.statusReads += 1;
    const read = this.statusReads;
    const granted = grants.epochs.get(workspaceId);
    const { ownEpoch } = this.store.getState();
    // The signal keeps it from joining a read that began before whatever made us ask.
    const { signal } = new AbortController();
    const options = { retry: false, signal };
    const status = await api
      .call("preview.GetDesktopStatus", { workspace_id: workspaceId }, options)
      .catch(() => undefined);
    if (!status || read < this.newestStatus) return;
    this.newestStatus = read;
    this.store.setState({ status, now: this.ports.now() });

    const { controller, control_epoch } = status;
    const unheard = grants.unheard.get(workspaceId);
    if (controller && unheard !== undefined && control_epoch === unheard) {
      this.store.setState({ handedBack: unheard });
      void this.releaseUnheard(workspaceId, unheard);
    }
    const isLost = (epoch: number | undefined) =>
      !controller || (control_epoch !== undefined && control_epoch !== epoch);
    if (isLost(granted) && grants.epochs.get(workspaceId) === granted) {
      grants.epochs.delete(workspaceId);
    }
    if (isLost(ownEpoch) && this.store.getState().ownEpoch === ownEpoch) {
      this.store.setState({ ownEpoch: undefined, controlStart: undefined });
    }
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
    const { ownEpoch } = this.store.getState();
    this.letGo(workspaceId);
    try {
      await grants.orders.run(() => {
        this.letGo(workspaceId);
        return this.callRelease(workspaceId, ownEpoch);
      });
    } finally {
      void this.readStatus();
    }
  };

  /** Whether this device still has the control that it was given. */
  checkOwn = async (): Promise<boolean> => {
    const { grants, workspaceId } = this.ports;
    const epoch = workspaceId === undefined ? undefined : grants.epochs.get(workspaceId);
    if (workspaceId === undefined || epoch === undefined) return false;
    await this.readStatus();
    return grants.epochs.get(workspaceId) === epoch;
  };

  /**
   * The screen that controls the desktop is there; the returned function says that it has gone. No
   * control outlasts it, nor comes after it.
   */
  stay = (): (() => void) => {
    this.left = false;
    return () => {
      this.left = true;
      if (this.store.getState().ownEpoch !== undefined) void this.release().catch(() => {});
    };
  };

  private async readEnvironment(): Promise<void> {
    const { api, workspaceId } = this.ports;
    if (workspaceId === undefined) return;
    try {
      const next = await api.call("lifecycle.GetEnvironment", { workspace_id: workspaceId });
      this.store.setState(({ env }) => ({ env: mergeEnv(env, next) }));
    } catch (failure) {
      if (isCode(failure, "NOT_FOUND")) this.store.setState({ env: null });
    }
  }

  private callOpen(workspaceId: string, mode: DesktopMode): Promise<DesktopLink> {
    const { api, routes } = this.ports;
    return api.call("preview.OpenDesktop", routes.withRoute({ workspace_id: workspaceId, mode }));
  }

  private async openControl(workspaceId: string): Promise<DesktopLink> {
    const { grants, now } = this.ports;
    const link = await this.callOpen(workspaceId, "control");
    const epoch = link.control_epoch;
    if (epoch === undefined) return link;
    if (this.left) {
      await this.callRelease(workspaceId, epoch).catch(() => {});
      return link;
    }
    grants.epochs.set(workspaceId, epoch);
    const since = now();
    // The next status says the same; until then the screen need not look as if it only watched.
    const controller = { since: new Date(since).toISOString() };
    this.statusReads += 1;
    this.newestStatus = this.statusReads;
    this.store.setState(({ status }) => ({
      ownEpoch: epoch,
      controlStart: since,
      status: { ...status, controller, control_epoch: epoch },
    }));
    return link;
  }

  /** Remembers a grant whose end doesn't reach the service, for whichever screen reads the next status. */
  private async callRelease(workspaceId: string, epoch: number | undefined): Promise<void> {
    const { api, grants } = this.ports;
    grants.unheard.delete(workspaceId);
    try {
      await api.call("preview.ReleaseDesktopControl", { workspace_id: workspaceId });
    } catch (failure) {
      if (epoch !== undefined && isUnreached(failure)) grants.unheard.set(workspaceId, epoch);
      throw failure;
    }
  }

  /** The agent would else wait for somebody who has long gone back to watching. */
  private async releaseUnheard(workspaceId: string, epoch: number): Promise<void> {
    const { grants } = this.ports;
    await grants.orders
      .run(async () => {
        // Meanwhile it may have been heard, or control taken anew.
        if (grants.unheard.get(workspaceId) !== epoch || grants.epochs.has(workspaceId)) return;
        await this.callRelease(workspaceId, epoch);
      })
      .catch(() => {});
  }

  private letGo(workspaceId: string): void {
    this.ports.grants.epochs.delete(workspaceId);
    this.store.setState(({ ownEpoch, handedBack }) => ({
      ownEpoch: undefined,
      controlStart: undefined,
      handedBack: ownEpoch ?? handedBack,
    }));
  }
}

/** The phase, and whether this screen has mouse and keyboard. */
export function judged({ handedBack, ...held }: Held) {
  const { status, ownEpoch, controlStart } = held;
  const controlling =
    status?.controller !== undefined && ownEpoch !== undefined && status.control_epoch === ownEpoch;
  return {
    // Until the service has noticed, its status still names the grant that was handed back here.
    phase: deskPhase({ ...held, ownEpoch: ownEpoch ?? handedBack }),
    controlling,
    controlSince: controlling
      ? (controlStart ?? (Date.parse(status.controller?.since ?? "") || undefined))
      : undefined,
  };
}
