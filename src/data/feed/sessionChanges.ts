import type { Session } from "@/core/contract/session";
import type { ShellFeed } from "./shellFeed";

/** Pins the session, or unpins it. Like the other changes it shows at once and throws when refused. */
export function togglePin(feed: ShellFeed, session: Session): Promise<void> {
  const pinned = session.pinned !== true;
  return changeSession(feed, session, "pinned", pinned, pinned ? "session.Pin" : "session.Unpin");
}

export function archiveSession(feed: ShellFeed, session: Session): Promise<void> {
  return changeSession(feed, session, "state", "archived", "session.Archive");
}

/** A blank title, or the one that the session has, changes nothing. */
export async function renameSession(
  feed: ShellFeed,
  session: Session,
  typed: string,
): Promise<void> {
  const title = typed.trim();
  if (title === "" || title === session.title) return;
  const params = { session_id: session.session_id, title };
  feed.putFetched([await feed.services.api.call("session.Rename", params)]);
}

async function changeSession<Field extends keyof Session>(
  feed: ShellFeed,
  session: Session,
  field: Field,
  value: Session[Field],
  operation: "session.Pin" | "session.Unpin" | "session.Archive",
): Promise<void> {
  const { api, stores } = feed.services;
  const { session_id } = session;
  const heldNow = () => stores.sessions.getState().byId[session_id];
  const before = heldNow() ?? session;
  const changed = { ...before, [field]: value };
  feed.put(changed);
  try {
    await api.call(operation, { session_id });
  } catch (error) {
    const held = heldNow();
    // A newer record from the service says itself what holds.
    if (held && held.revision === changed.revision && held[field] === value) {
      feed.put({ ...held, [field]: before[field] });
    }
    throw error;
  }
}
