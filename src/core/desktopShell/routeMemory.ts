/** How long a mark lasts unless the memory was made with another length. */
export const RELAY_DIRECT_TTL_MS = 600_000;

/** Which cloud desktops must be reached by the direct route for a while, since the relay failed them. */
export type DesktopRouteMemory = {
  preference(workspaceId: string): "direct" | undefined;
  /** The parameters of a desktop request, with the direct route while the workspace has a mark. */
  withRoute<Params extends { workspace_id: string }>(
    params: Params,
  ): Params | (Params & { route: "direct" });
  /** False while there is a mark, which then ends no later than before. */
  markDirect(workspaceId: string): boolean;
};

export function createDesktopRouteMemory({
  now,
  ttlMs = RELAY_DIRECT_TTL_MS,
}: {
  now: () => number;
  ttlMs?: number;
}): DesktopRouteMemory {
  const ends = new Map<string, number>();
  const preference = (workspaceId: string) => {
    const end = ends.get(workspaceId);
    if (end !== undefined && now() < end) return "direct";
    ends.delete(workspaceId);
    return undefined;
  };
  return {
    preference,
    withRoute: (params) =>
      preference(params.workspace_id) ? { ...params, route: "direct" } : params,
    markDirect(workspaceId) {
      if (preference(workspaceId)) return false;
      ends.set(workspaceId, now() + ttlMs);
      return true;
    },
  };
}
