import type { Session } from "@/core/contract/session";
import type { ShellFeed } from "./shellFeed";

/**
 * When a change shows. A list shows it "atOnce" and takes it back if the service refuses; the chat's
 * menu, which tells of success with a toast, shows it once it is "confirmed". A refusal is thrown.
 */
type Shown = "atOnce" | "confirmed";

type Change<Field extends keyof Session> = {
  operation: "session.Pin" | "session.Unpin" | "session.Archive" | "session.Delete";
  field: Field;
  value: Session[Field];
};

/** Pins the session, or unpins it. Gives whether it is pinned now. */
export async function togglePin(
  feed: ShellFeed,
  session: Session,
  shown: Shown = "atOnce",
): Promise<boolean> {
  const value = session.pinned !== true;
  const operation = value ? "session.Pin" : "session.Unpin";
  await changeSession(feed, session, { operation, field: "pinned", value }, shown);
  return value;
}

export function archiveSession(
  feed: ShellFeed,
  session: Session,
  shown: Shown = "atOnce",
): Promise<void> {
  const change = { operation: "session.Archive", field: "state", value: "archived" } as const;
  return changeSession(feed, session, change, shown);
}

export function deleteSession(feed: ShellFeed, session: Session): Promise<void> {
  const change = { operation: "session.Delete", field: "state", value: "deleted" } as const;
  return changeSession(feed, session, change, "confirmed");
}

/** Shows once it is confirmed. A blank title, or the one that the session has, changes nothing. */
export async function renameSession(
  feed: ShellFeed,
  session: Session,
  typed: string,
): Promise<void> {
  const title = typed.trim();
  if (title === "" || title === session.title) return;
  const params = { session_id: session.session_id, title };
  const renamed = feed.services.api.call("session.Rename", params);
  feed.putFetched([await feed.about(session.session_id, renamed)]);
}

async function changeSession<Field extends keyof Session>(
  feed: ShellFeed,
  session: Session,
  { operation, field, value }: Change<Field>,
  shown: Shown,
): Promise<void> {
  const { api, stores } = feed.services;
  const { session_id } = session;
  const heldNow = () => stores.sessions.getState().byId[session_id];
  const before = heldNow() ?? session;
  if (shown === "atOnce") feed.put({ ...before, [field]: value });
  try {
    await feed.about(session_id, api.call(operation, { session_id }));
  } catch (error) {
    const held = heldNow();
    // A newer record from the service says itself what holds.
    const isOurs = held && held.revision === before.revision && held[field] === value;
    if (shown === "atOnce" && isOurs) feed.put({ ...held, [field]: before[field] });
    // What was asked for has been done elsewhere.
    if (heldNow()?.[field] === value) return;
    throw error;
  }
  const held = heldNow();
  if (shown === "confirmed" && held && held[field] !== value) feed.put({ ...held, [field]: value });
}
