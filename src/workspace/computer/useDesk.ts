import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { usePoll } from "@/common/load/usePoll";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useUserEvent } from "@/common/load/useUserEvent";
import type { Environment } from "@/core/contract/lifecycle";
import type { DesktopStatus } from "@/core/contract/preview";
import { useWorkspaceId } from "@/data/account/useAccount";
import { useServices, useSignedInService } from "@/services/useServices";
import { Desk, judged } from "./desk";
import { deskGrants, deskRouteMemory } from "./deskMemory";
import { type DeskPhase, deskDown } from "./deskPhase";

/** The cloud computer as a screen shows it, and what can be done with it. */
export type DeskState = Pick<
  Desk,
  "take" | "release" | "open" | "checkOwn" | "pauseSnapshots" | "stay"
> & {
  /** Absent until it is known. */
  workspaceId: string | undefined;
  /** Null when there is no computer, absent until that is known. */
  env: Environment | null | undefined;
  status: DesktopStatus | undefined;
  phase: DeskPhase;
  /** The last good snapshot, as an address for an image view. */
  frame: string | undefined;
  /** This screen has mouse and keyboard, since when in milliseconds of the wall clock. */
  controlling: boolean;
  controlSince: number | undefined;
  retry(): void;
};

const SNAPSHOT_MS = 10_000;
const STATUS_MS = 30_000;

/** How often the desk is refreshed in the phases that may pass by themselves. */
const RECHECK_MS: { readonly [Phase in DeskPhase]?: number } = {
  reconn: 5_000,
  prep: 5_000,
  late: 5_000,
  off: 30_000,
  none: 30_000,
  fail: 30_000,
};

/**
 * Keeps one picture of the user's cloud computer fresh while the user is on this screen.
 * `snapshotWidth` is in pixels.
 */
export function useDesk({ snapshotWidth = 720 } = {}): DeskState {
  const { api, runtime } = useServices();
  const workspace = useWorkspaceId();
  const workspaceId = workspace.data;
  const grants = useSignedInService(deskGrants);
  const routes = useSignedInService(deskRouteMemory);
  const [since] = useState(() => Date.now());
  const begin = () => {
    const { scheduler } = runtime;
    const now = Date.now;
    const ports = { api, scheduler, grants, routes, now, workspaceId, snapshotWidth, since };
    return { grants, workspaceId, desk: new Desk(ports) };
  };
  const [held, hold] = useState(begin);
  // Another user, or another computer: nothing of the last one may reach the screen.
  const current = held.grants === grants && held.workspaceId === workspaceId ? held : begin();
  if (current !== held) hold(current);

  const { desk } = current;
  const state = useStore(desk.store);
  const { controlling, controlSince, ...now } = judged(desk, state, useStore(desk.control));
  const phase = workspaceId === undefined && workspace.error ? "fail" : now.phase;
  const recheckMs = RECHECK_MS[phase];

  useEffect(() => void desk.refresh(), [desk]);
  useReloadOnFocus(desk.refresh);
  usePoll(desk.readSnapshot, SNAPSHOT_MS, !deskDown(phase) && !state.paused);
  usePoll(recheckMs ? desk.refresh : desk.readStatus, recheckMs ?? STATUS_MS);
  useUserEvent(["desktop.control_changed"], desk.readStatus);

  return {
    workspaceId,
    env: state.env,
    status: state.status,
    phase,
    frame: state.frame,
    controlling,
    controlSince,
    retry() {
      if (workspaceId === undefined) void workspace.reload();
      desk.retry();
    },
    take: desk.take,
    release: desk.release,
    open: desk.open,
    checkOwn: desk.checkOwn,
    pauseSnapshots: desk.pauseSnapshots,
    stay: desk.stay,
  };
}
