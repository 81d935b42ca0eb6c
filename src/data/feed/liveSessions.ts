import type { ApiClient } from "@/core/api/apiClient";
import type { Session } from "@/core/contract/session";
import type { RealtimeClient } from "@/core/realtime/realtimeClient";
import { putFetchedSessions } from "@/core/stores/fetchedSessions";
import { resetStore } from "@/core/stores/resetStore";
import type { SessionsStore } from "@/core/stores/sessionsStore";
import { applySessionState } from "@/timeline/sync/applySessionState";
import { type SessionItem, sessionItems } from "./sessionItems";

/** The feed's sessions: writes what is fetched and what happens live into the sessions store. */
export class LiveSessions {
  private disposed = false;
  private listed: { byId?: object; items: readonly SessionItem[] } = { items: [] };
  private readonly stopListening: () => void;

  constructor(
    private readonly api: ApiClient,
    realtime: RealtimeClient,
    private readonly store: SessionsStore,
  ) {
    this.stopListening = realtime.onAnySessionState(({ session_id, type, payload }) =>
      applySessionState(store, session_id, type, payload),
    );
  }

  /** Writes nothing: they may be wanted only together with other replies. */
  async fetchRecent(): Promise<readonly Session[]> {
    const reply = await this.api.call("session.ListRecentSessions", { per_project_limit: 20 });
    return reply.sessions ?? [];
  }

  /** Fetches what changed while the connection was away. After a failure the lists stay as they are. */
  catchUp(): Promise<void> {
    return this.fetchRecent().then(
      (sessions) => this.putFetched(sessions),
      () => {},
    );
  }

  put(session: Session): void {
    if (!this.disposed) this.store.getState().upsertSessions([session]);
  }

  putFetched(sessions: readonly Session[]): void {
    if (!this.disposed) putFetchedSessions(this.store, sessions);
  }

  /** Computed once for all lists that are open. */
  items(byId: Readonly<Record<string, Session>>): readonly SessionItem[] {
    if (byId !== this.listed.byId) {
      this.listed = { byId, items: sessionItems(byId, this.listed.items) };
    }
    return this.listed.items;
  }

  dispose(): void {
    this.disposed = true;
    this.stopListening();
    resetStore(this.store);
  }
}
