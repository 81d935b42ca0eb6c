import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { useForeground } from "@/common/load/useForeground";
import { useReconnected } from "@/common/load/useReconnected";
import { useInSight } from "@/common/navigation/useInSight";
import type { DesktopLink } from "@/core/contract/preview";
import { useServices, useSignedInService } from "@/services/useServices";
import { deskRouteMemory } from "../deskMemory";
import type { DeskPhase } from "../deskPhase";
import type { DeskState } from "../useDesk";
import { LiveConnection } from "./liveConnection";
import { type LiveConn, type LiveEvent, livePhase } from "./liveProtocol";

/** The live view of a screen: what its web view shows, and how the connection stands. */
export type LiveViewState = {
  link: DesktopLink | undefined;
  nonce: number;
  conn: LiveConn;
  /** What the screen says of the desktop. */
  phase: DeskPhase;
  /** The user asks for a new connection. */
  retry(): void;
  /** Shows a link that the screen has opened itself. */
  adopt(link: DesktopLink): void;
  /** Tells what happened in the web view of the link with this number. */
  signal(nonce: number, event: LiveEvent): void;
};

type Options = { mode: "view" | "control"; active?: boolean };

/**
 * Keeps one live link to the desktop for as long as the screen is there. While somebody only watches and
 * can't see it, nothing is streamed. Whoever controls the desktop stays connected.
 */
export function useLiveView(desk: DeskState, { mode, active = true }: Options): LiveViewState {
  const { runtime } = useServices();
  const routes = useSignedInService(deskRouteMemory);
  const [connection] = useState(
    () =>
      new LiveConnection({
        scheduler: runtime.scheduler,
        now: Date.now,
        markDirect: (workspaceId) => void routes.markDirect(workspaceId),
      }),
  );
  const { link, nonce, conn } = useStore(connection.store);
  const { pauseSnapshots } = desk;
  const inSight = useInSight();
  const rests = mode === "view" && !inSight;

  useEffect(() => connection.follow({ desk, mode, active: active && !rests }));
  useEffect(() => connection.stop, [connection]);
  useForeground(connection.returned);
  useReconnected(connection.reconnected);
  useEffect(() => {
    pauseSnapshots(rests || conn === "ok");
    return () => pauseSnapshots(false);
  }, [rests, conn, pauseSnapshots]);

  const { retry, adopt, signal } = connection;
  // Without a computer to ask, there is no live view that could fail.
  const phase = desk.workspaceId === undefined ? desk.phase : livePhase(desk.phase, conn);
  return { link, nonce, conn, phase, retry, adopt, signal };
}
