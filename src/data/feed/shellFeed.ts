import { createStore } from "zustand/vanilla";
import type { CallArguments } from "@/core/api/apiClient";
import type { Me } from "@/core/contract/account";
import type { CallableId, ReplyOf } from "@/core/contract/calls";
import type { RealtimeEvent } from "@/core/contract/frames";
import type { Project } from "@/core/contract/project";
import type { Session } from "@/core/contract/session";
import { putFetchedSessions } from "@/core/stores/fetchedSessions";
import { resetStore } from "@/core/stores/resetStore";
import { type Services, signedInService } from "@/services/services";
import { applySessionState } from "@/timeline/sync/applySessionState";
import { type SessionItem, sessionItems } from "./sessionItems";

export type ShellFeedState = {
  /** These two stay through a load that fails; absent until one succeeded. */
  projects?: readonly Project[];
  me?: Me;
  /** Whatever the last load threw; `failureText` says it. */
  error?: unknown;
  loading: boolean;
  /** A load has ended, well or not. */
  loaded: boolean;
  /** Enabled schedules, unread notifications and the plan's state; absent while not known. */
  schedulesOn?: number;
  unreadNotes?: number;
  plus?: string;
};

type Reach = Pick<Services, "api" | "realtime"> & { stores: Pick<Services["stores"], "sessions"> };

const RECENT = { per_project_limit: 20 };

/** What home, the drawer, the lists and the search know of the signed-in user, kept live. */
export class ShellFeed {
  readonly store = createStore<ShellFeedState>(() => ({ loading: false, loaded: false }));
  private disposed = false;
  private underWay?: Promise<void>;
  /** Rises with every question for the unread count and every pushed one, so that late answers are dropped. */
  private unreadGeneration = 0;
  private listed: { byId?: object; items: readonly SessionItem[] } = { items: [] };
  private wasConnected: boolean;
  private readonly stopListening: (() => void)[];

  constructor(readonly services: Reach) {
    const { realtime, stores } = services;
    this.wasConnected = realtime.connectionStatus === "open";
    this.stopListening = [
      realtime.onAnySessionState(({ session_id, type, payload }) =>
        applySessionState(stores.sessions, session_id, type, payload),
      ),
      realtime.onUserEvent((event) => this.onUserEvent(event)),
      realtime.onStatusChange((status) => {
        if (status !== "open") return;
        if (this.wasConnected) void this.catchUp();
        this.wasConnected = true;
      }),
    ];
  }

  /** Loads everything, or joins the load under way. Never fails; what went wrong is in the state. */
  refresh = (): Promise<void> => {
    if (this.disposed) return Promise.resolve();
    this.underWay ??= this.load().finally(() => {
      this.underWay = undefined;
    });
    return this.underWay;
  };

  refreshUnread = async (): Promise<void> => {
    if (this.disposed) return;
    this.unreadGeneration += 1;
    const asked = this.unreadGeneration;
    const reply = await this.ask("notify.ListNotifications", {
      limit: 1,
    });
    if (asked === this.unreadGeneration) this.set({ unreadNotes: reply?.unread_count });
  };

  /** Shows a record as it is, such as one changed before the service confirms it. */
  put = (session: Session): void => {
    if (!this.disposed) this.services.stores.sessions.getState().upsertSessions([session]);
  };

  /** For records that the service returned: where a live event was faster, the newer one stays. */
  putFetched = (sessions: readonly Session[]): void => {
    if (!this.disposed) putFetchedSessions(this.services.stores.sessions, sessions);
  };

  /** Replaces a project in its place, or puts a new one first and follows it. */
  putProject = (project: Project): void => {
    if (this.disposed) return;
    const held = this.store.getState().projects ?? [];
    const isSame = (other: Project) => other.project_id === project.project_id;
    if (held.some(isSame)) {
      this.set({ projects: held.map((other) => (isSame(other) ? project : other)) });
      return;
    }
    const projects = [project, ...held];
    this.set({ projects });
    this.follow(projects);
  };

  lastChoice = async () => (await this.ask("account.GetModelConfig"))?.last_choice;

  modelChoices = (harness: string) => this.ask("catalog.ListModelChoices", { harness });

  /** Nothing when they couldn't be asked for, which isn't the same as having none. */
  machines = async (workspaceId?: string) => {
    const params = workspaceId ? { workspace_id: workspaceId } : {};
    const reply = await this.ask("machine.ListMachines", params);
    return reply && (reply.machines ?? []);
  };

  /** The machines that hold a copy of the project. */
  replicaMachines = async (projectId: string) => {
    const params = { project_id: projectId };
    const reply = await this.ask("project.ListReplicas", params);
    return reply && new Set((reply.replicas ?? []).map((replica) => replica.machine_id));
  };

  /** The listed sessions; the same list and the same items while nothing about them changes. */
  sessionItems = (byId: Readonly<Record<string, Session>>): readonly SessionItem[] => {
    if (byId !== this.listed.byId) {
      this.listed = { byId, items: sessionItems(byId, this.listed.items) };
    }
    return this.listed.items;
  };

  dispose = (): void => {
    if (this.disposed) return;
    this.disposed = true;
    for (const stop of this.stopListening) stop();
    this.follow([]);
    resetStore(this.services.stores.sessions);
  };

  private async load(): Promise<void> {
    const { api } = this.services;
    this.loadCounters();
    this.set({ loading: true });
    try {
      const [me, { projects = [] }, { sessions = [] }] = await Promise.all([
        this.store.getState().me ?? api.call("account.GetMe"),
        api.call("project.ListProjects", {
          page: { limit: 200 },
        }),
        api.call("session.ListRecentSessions", RECENT),
      ]);
      if (this.disposed) return;
      this.putFetched(sessions);
      this.set({ me, projects, error: undefined, loading: false, loaded: true });
      this.follow(projects);
      // Without any project too: sessions stand alone, and notifications come over the same socket.
      this.services.realtime.open();
    } catch (error) {
      this.set({ error, loading: false, loaded: true });
    }
  }

  /** The service doesn't repeat what it told while the connection was away. */
  private async catchUp(): Promise<void> {
    void this.refreshUnread();
    const reply = await this.ask("session.ListRecentSessions", RECENT);
    if (reply) this.putFetched(reply.sessions ?? []);
  }

  /** Each shows up when it comes; the rest doesn't wait for them. */
  private loadCounters(): void {
    void this.ask("schedule.ListSchedules", { limit: 200 }).then((reply) =>
      this.set({ schedulesOn: reply && (reply.items ?? []).filter((item) => item.enabled).length }),
    );
    void this.refreshUnread();
    void this.ask("billing.GetSubscription").then((reply) =>
      this.set({ plus: reply?.plus?.state }),
    );
  }

  private onUserEvent({ type, payload }: RealtimeEvent): void {
    if (type !== "notify.read" && type !== "notify.created") return;
    const count = (payload as { unread_count?: unknown } | undefined)?.unread_count;
    if (type === "notify.read" && typeof count === "number") {
      this.unreadGeneration += 1;
      this.set({ unreadNotes: count });
    } else {
      void this.refreshUnread();
    }
  }

  /** The reply, or nothing when the call fails. */
  private ask<Id extends CallableId>(
    operationId: Id,
    ...rest: CallArguments<Id>
  ): Promise<ReplyOf<Id> | undefined> {
    return this.services.api.call(operationId, ...rest).catch(() => undefined);
  }

  private set(state: Partial<ShellFeedState>): void {
    if (!this.disposed) this.store.setState(state);
  }

  /** Live events come for these projects, also for their sessions that no screen has open. */
  private follow(projects: readonly Project[]): void {
    this.services.realtime.subscribeProjects(projects.map((project) => project.project_id));
  }
}

/** One feed for each signed-in user. */
export const shellFeed = signedInService({
  create: (services) => new ShellFeed(services),
  clear: (feed) => feed.dispose(),
});
