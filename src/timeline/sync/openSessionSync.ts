import { SessionSync, type SessionSyncCallbacks, type SessionSyncOptions } from "./sessionSync";

const running = new WeakMap<SessionSyncOptions["client"], Map<string, SessionSync>>();

/**
 * Keeps a session live until the returned function is called. Openers of the same session share
 * one sync, since the client follows each session only once; the last to close ends it.
 */
export function openSessionSync(
  options: SessionSyncOptions,
  sessionId: string,
  lastSeq: number,
  callbacks: SessionSyncCallbacks = {},
): () => void {
  const sessions = running.get(options.client) ?? new Map<string, SessionSync>();
  running.set(options.client, sessions);
  const sync = sessions.get(sessionId) ?? new SessionSync({ ...options }, sessionId, lastSeq);
  sessions.set(sessionId, sync);
  const leave = sync.join(options, callbacks);

  let closed = false;
  return () => {
    if (closed) return;
    closed = true;
    if (leave() > 0) return;
    sessions.delete(sessionId);
    sync.close();
  };
}
