import type { ApiClient } from "@/core/api/apiClient";
import { isNotFound } from "@/core/api/errors";
import type { Session } from "@/core/contract/session";
import { countsOf } from "@/core/countsOf";
import type { Scheduler } from "@/core/ports";
import type { RealtimeClient } from "@/core/realtime/realtimeClient";
import { isNews, putFetchedSessions } from "@/core/stores/fetchedSessions";
import { resetStore } from "@/core/stores/resetStore";
import type { SessionsStore } from "@/core/stores/sessionsStore";
import { Timer } from "@/core/timer";
import { byActivity } from "@/timeline/labels/sessionOrder";
import { applySessionState, recordIn } from "@/timeline/sync/applySessionState";
import { isVisible, type SessionItem, sessionItems } from "./sessionItems";

/** How many sessions the service lists of each project, the latest first. */
const PER_PROJECT = 20;
/** How many sessions of each project to fetch after a short gap: hardly more have changed. */
const NEWEST = 3;
const SHORT_GAP_MS = 60_000;
/** The least time between two fetches of what the events of open sessions don't tell. */
const RECORD_PAUSE_MS = 10_000;

/** The feed's sessions: writes what is fetched and what happens live into the sessions store. */
export class LiveSessions {
  private disposed = false;
  /** When the latest list was asked for that has come or may still come. */
  private listedAt = Number.NEGATIVE_INFINITY;
  private listed: { byId?: object; items: readonly SessionItem[] } = { items: [] };
  private readonly stopListening: () => void;
  /** Open sessions in which something has changed that their event doesn't tell. */
  private readonly changed = new Set<string>();
  private readonly recordPause: Timer;

  constructor(
    private readonly api: ApiClient,
    realtime: RealtimeClient,
    scheduler: Scheduler,
    private readonly store: SessionsStore,
    /** Wall-clock milliseconds, which also pass while the device sleeps. */
    private readonly now: () => number,
  ) {
    this.recordPause = new Timer(scheduler);
    this.stopListening = realtime.onAnySessionState(({ session_id, type, payload }) => {
      const held = store.getState().byId[session_id];
      applySessionState(store, session_id, type, payload);
      // Of a model that was chosen on another device the service tells no more than the state, which
      // is known. Only an open chat shows the model, and sends its messages by the record.
      const isUntold = type === held?.state && !recordIn(payload, session_id);
      if (!isUntold || realtime.lastSeq(session_id) === undefined) return;
      this.changed.add(session_id);
      this.fetchChanged();
    });
  }

  /** As that of the projects. */
  get ageMs(): number {
    return Math.abs(this.now() - this.listedAt);
  }

  /** The store doesn’t get the sessions yet: they may be wanted only together with other replies. */
  async fetchRecent(perProject = PER_PROJECT): Promise<readonly Session[]> {
    const { listedAt } = this;
    if (perProject === PER_PROJECT) this.listedAt = this.now();
    try {
      const params = { per_project_limit: perProject };
      return (await this.api.call("session.ListRecentSessions", params)).sessions ?? [];
    } catch (error) {
      this.listedAt = listedAt;
      throw error;
    }
  }

  /**
   * Fetches what has changed since the list was fetched, or since the service fell silent if that was
   * later. After a failure the lists stay as they are.
   */
  async catchUp(silentMs = Number.POSITIVE_INFINITY): Promise<void> {
    const isShortGap = Math.min(silentMs, this.ageMs) <= SHORT_GAP_MS;
    if (isShortGap && (await this.putNewest())) return;
    this.putRecent(await this.fetchRecent());
  }

  /** False if more may have changed than that. */
  private async putNewest(): Promise<boolean> {
    const { byId } = this.store.getState();
    const newest = await this.fetchRecent(NEWEST);
    const news = newest.filter((session) => isNews(byId[session.session_id], session));
    const byProject = countsOf(news.map(({ project_id }) => project_id));
    if ([...byProject.values()].some((count) => count >= NEWEST)) return false;
    this.putRecent(newest, NEWEST);
    return true;
  }

  /**
   * Writes what `fetchRecent` gave. A session that it lacks but should hold was archived or deleted
   * meanwhile, or is newer than the list; its own record tells which.
   */
  putRecent(recent: readonly Session[], perProject = PER_PROJECT): void {
    this.putFetched(recent);
    // Also those that no list shows: the row of whoever started them tells how they stand.
    const visible = Object.values(this.store.getState().byId).filter(isVisible);
    for (const { session_id } of missingFrom(recent, visible, perProject))
      this.fetch(session_id).catch(() => {});
  }

  /** Fetches one session's record. A held one that the service doesn't know any more was deleted. */
  async fetch(session_id: string): Promise<void> {
    try {
      this.putFetched([await this.api.call("session.GetSession", { session_id })]);
    } catch (error) {
      const held = this.store.getState().byId[session_id];
      if (held && isNotFound(error)) this.put({ ...held, state: "deleted" });
      throw error;
    }
  }

  /** At once, and what changes in the pause after that only at its end. */
  private fetchChanged(): void {
    if (this.recordPause.waiting || this.changed.size === 0) return;
    this.recordPause.start(RECORD_PAUSE_MS, () => this.fetchChanged());
    for (const sessionId of this.changed) this.fetch(sessionId).catch(() => {});
    this.changed.clear();
  }

  put(session: Session): void {
    if (!this.disposed) this.store.getState().upsertSessions([session]);
  }

  putFetched(sessions: readonly Session[]): void {
    if (!this.disposed) putFetchedSessions(this.store, sessions);
  }

  /** The items are computed once for all lists that are open. */
  items(byId: Readonly<Record<string, Session>>): readonly SessionItem[] {
    if (byId !== this.listed.byId) {
      this.listed = { byId, items: sessionItems(byId, this.listed.items) };
    }
    return this.listed.items;
  }

  dispose(): void {
    this.disposed = true;
    this.stopListening();
    this.recordPause.stop();
    resetStore(this.store);
  }
}

/** The sessions that belong among the recent ones by their time, and aren't there. */
function missingFrom(
  recent: readonly Session[],
  held: readonly Session[],
  perProject: number,
): Session[] {
  const ids = new Set<string>();
  const projects = new Map<string | undefined, { count: number; last: Session }>();
  for (const session of recent) {
    ids.add(session.session_id);
    const { count, last } = projects.get(session.project_id) ?? { count: 0, last: session };
    projects.set(session.project_id, {
      count: count + 1,
      last: byActivity(last, session) < 0 ? session : last,
    });
  }
  return held.filter((session) => {
    if (ids.has(session.session_id)) return false;
    const others = projects.get(session.project_id);
    return !others || others.count < perProject || byActivity(session, others.last) < 0;
  });
}
