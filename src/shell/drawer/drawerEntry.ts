import { textOf } from "@/core/contract/outsideData";
import { ownValue } from "@/core/ownValue";

/** The drawer's entry for the screen on show; a recent session's is "chat:" and its id. */
export type DrawerEntry =
  "home" | "sessions" | "projects" | "schedules" | "notifications" | `chat:${string}`;

const ENTRIES: Readonly<Record<string, DrawerEntry>> = {
  Home: "home",
  Sessions: "sessions",
  Projects: "projects",
  Project: "projects",
  Schedules: "schedules",
  Notifications: "notifications",
};

type Route = { key: string; name: string; params?: object };

/** The entry for the screen over which the drawer was opened, if it has one. */
export function entryBelow(routes: readonly Route[], drawerKey: string): DrawerEntry | undefined {
  const below = routes[routes.findIndex((route) => route.key === drawerKey) - 1];
  if (!below) return undefined;
  if (below.name !== "Chat") return ownValue(ENTRIES, below.name);
  const params: { sessionId?: unknown } = below.params ?? {};
  const id = textOf(params.sessionId);
  return id ? `chat:${id}` : undefined;
}
