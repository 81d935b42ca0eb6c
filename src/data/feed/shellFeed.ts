import { createStore } from "zustand/vanilla";
import { isNotFound } from "@/core/api/errors";
import type { User } from "@/core/contract/account";
import type { SubscriptionDetail } from "@/core/contract/billing";
import { fieldsOf } from "@/core/contract/outsideData";
import type { Project } from "@/core/contract/project";
import type { Session } from "@/core/contract/session";
import { type Services, signedInService } from "@/services/services";
import { Account, userAccount } from "../account/account";
import { type Counters, FeedCounters } from "./feedCounters";
import { FeedProjects } from "./feedProjects";
import { LiveSessions } from "./liveSessions";

/** What a notice is about, if that is a session. */
const SESSION_REF = /^(?:session:|(?=ses_))(.+)$/;

/** In older lists something may have been tidied up elsewhere that a short look after a gap didn't find. */
const OLD_LIST_MS = 10 * 60_000;

export type ShellFeedState = Counters & {
  /** These two stay through a load that fails; absent until one succeeded. */
  projects?: readonly Project[];
  me?: User;
  /** Whatever the last load threw; `errText` says it. */
  error?: unknown;
  loading: boolean;
  /** A load has ended, well or not. */
  loaded: boolean;
};

type Ports = Pick<Services, "api" | "realtime" | "runtime" | "waitingLoads"> & {
  stores: Pick<Services["stores"], "sessions">;
};

/**
 * What home, the drawer, the lists and the search know of the signed-in user, kept live. Sessions,
 * projects and counters each look after themselves; the feed loads them together and holds the one
 * store that views read.
 */
class ShellFeed {
  readonly store = createStore<ShellFeedState>(() => ({ loading: false, loaded: false }));
  private readonly sessions: LiveSessions;
  private readonly projects: FeedProjects;
  private readonly counters: FeedCounters;
  private readonly stopListening: (() => void)[];
  private disposed = false;
  private underWay?: Promise<void>;
  /** Sessions that notices told of and no list held. */
  private readonly soughtSessions = new Set<string>();

  constructor(
    readonly services: Ports,
    private readonly account = new Account(services.api),
    now: () => number = Date.now,
  ) {
    const { api, realtime, runtime, stores } = services;
    this.sessions = new LiveSessions(api, realtime, runtime.scheduler, stores.sessions, now);
    this.projects = new FeedProjects(api, realtime, now);
    this.counters = new FeedCounters(api, (counters) => this.set(counters));
    let { visible } = realtime.clientActivity;
    this.stopListening = [
      realtime.onSilence((silentMs) => this.catchUp(silentMs)),
      realtime.onActivityChange((activity) => {
        const returned = activity.visible && !visible;
        visible = activity.visible;
        if (returned) void this.refreshUntold();
      }),
      realtime.onUserEvent(({ type, payload }) => {
        const { ref } = fieldsOf(payload);
        const [, sessionId] = (type === "notify.created" && SESSION_REF.exec(String(ref))) || [];
        if (sessionId) void this.seekSession(sessionId);
      }),
      // The first record comes with the projects; a later one, such as a new name, at once.
      account.store.subscribe(({ me }) => {
        if (this.store.getState().me) this.set({ me });
      }),
    ];
  }

  /** Loads everything, or joins the load under way. Never fails; what went wrong is in the state. */
  refresh = (): Promise<void> => {
    this.set({ loading: true });
    return this.again();
  };

  /** The same unasked, when the connection may be back: an error stays until there is an answer. */
  again(): Promise<void> {
    if (this.disposed) return Promise.resolve();
    this.underWay ??= this.load().finally(() => {
      this.underWay = undefined;
    });
    return this.underWay;
  }

  /**
   * Fetches the list of projects, unless it is younger than that, and the sessions if it changed or theirs
   * is old: the service doesn't tell of new projects, nor of deleted ones. Never fails: the lists stay then,
   * and the whole feed is loaded once there is a connection.
   */
  refreshProjects = async (olderThanMs = 0): Promise<void> => {
    const { projects: before } = this.store.getState();
    // The first load is still to come, or under way.
    if (!before || this.disposed || this.projects.ageMs < olderThanMs) return;
    await this.orLater(this.projects.fetch());
    if (this.disposed) return;
    const isNew = this.projects.list !== before;
    if (isNew) {
      this.projects.follow();
      this.set({ projects: this.projects.list });
    }
    if (isNew || this.sessions.ageMs > OLD_LIST_MS) await this.orLater(this.sessions.catchUp());
  };

  refreshSchedules = async (): Promise<void> => {
    if (!this.disposed) await this.counters.refreshSchedules();
  };

  /** For whoever has read the plan on their own. */
  putPlan = (subscription: SubscriptionDetail): void => this.counters.putPlan(subscription);

  /** Shows a record as it is, such as one changed before the service confirms it. */
  put = (session: Session): void => this.sessions.put(session);

  /** For records that the service returned: where a live event was faster, the newer one stays. */
  putFetched = (sessions: readonly Session[]): void => this.sessions.putFetched(sessions);

  /** Fetches a session's record into the sessions store. */
  fetchSession = (sessionId: string): Promise<void> => this.sessions.fetch(sessionId);

  /**
   * Ends as a call does that is about this session. If it finds something gone, that may be the session
   * itself, deleted elsewhere and unheard here: its record tells.
   */
  about = async <Reply>(sessionId: string, call: Promise<Reply>): Promise<Reply> => {
    try {
      return await call;
    } catch (error) {
      if (isNotFound(error)) await this.fetchSession(sessionId).catch(() => {});
      throw error;
    }
  };

  /** The listed sessions; the same list and the same items while nothing about them changes. */
  sessionItems = (byId: Readonly<Record<string, Session>>) => this.sessions.items(byId);

  /** Replaces a project in its place, or puts a new one first and follows it. */
  putProject = (project: Project): void => {
    if (this.disposed) return;
    this.projects.put(project);
    this.set({ projects: this.projects.list });
  };

  // What a new session looks up.

  lastChoice = () =>
    this.services.api.call("account.GetModelConfig").then((reply) => reply.last_choice);

  modelChoices = (harness: string) =>
    this.services.api.call("catalog.ListModelChoices", { harness });

  machines = (workspaceId?: string) =>
    this.services.api
      .call("machine.ListMachines", { workspace_id: workspaceId })
      .then(({ machines = [] }) => machines);

  /** The machines that hold a copy of the project. */
  replicaMachines = (projectId: string) =>
    this.services.api
      .call("project.ListReplicas", { project_id: projectId })
      .then(({ replicas = [] }) => new Set(replicas.map((each) => each.machine_id)));

  dispose = (): void => {
    if (this.disposed) return;
    this.disposed = true;
    for (const stop of this.stopListening) stop();
    this.services.waitingLoads.forget(this);
    this.projects.dispose();
    this.sessions.dispose();
  };

  /** Account, projects and sessions show together or not at all; the counters go their own way. */
  private async load(): Promise<void> {
    const { realtime, waitingLoads } = this.services;
    const lists = Promise.all([
      this.account.me(),
      this.projects.fetch(),
      this.sessions.fetchRecent(),
    ]);
    // A phone sends few requests at once, and the lists are what the user waits for.
    this.counters.refresh();
    try {
      const [, , sessions] = await lists;
      if (this.disposed) return;
      // Read now, since the account may have been renamed while the lists were on their way.
      const { me } = this.account.store.getState();
      this.sessions.putRecent(sessions);
      const { projects: before } = this.store.getState();
      const projects = this.projects.list;
      this.projects.follow();
      this.set({ me, projects, error: undefined, loading: false, loaded: true });
      waitingLoads.ended(this);
      // Without any project too: sessions stand alone, and notifications come over the same socket.
      realtime.open();
      // New projects are followed only from now on, so the client has missed what happened in them
      // since it read the sessions.
      if (projects !== before && realtime.connectionStatus === "open") {
        void this.orLater(this.sessions.catchUp());
      }
    } catch (error) {
      if (this.disposed) return;
      this.set({ error, loading: false, loaded: true });
      waitingLoads.ended(this, error);
    }
  }

  /** It may be in a project that was made on another device. */
  private async seekSession(sessionId: string): Promise<void> {
    const isMissing = () => !this.services.stores.sessions.getState().byId[sessionId];
    if (!isMissing() || this.soughtSessions.has(sessionId)) return;
    this.soughtSessions.add(sessionId);
    await this.refreshProjects();
    if (isMissing()) await this.orLater(this.sessions.catchUp());
  }

  /** The service was silent for so long, and doesn't repeat what it would have told. */
  private catchUp(silentMs: number): void {
    // Otherwise the first load is still to come, or under way.
    if (!this.store.getState().projects) return;
    void this.orLater(this.sessions.catchUp(silentMs));
    // Unless it has been asked for since the service fell silent, as at a start or a return.
    if (this.projects.ageMs >= silentMs) void this.refreshUntold();
  }

  /** What changes elsewhere without a word on the socket: projects, schedules and the plan. */
  private async refreshUntold(): Promise<void> {
    if (!this.store.getState().projects) return;
    void this.counters.refreshPlan();
    await this.refreshProjects();
    // A phone sends few requests at once, and nobody waits for these.
    await this.refreshSchedules();
  }

  /** A part that failed for want of a connection comes with the next load, as soon as there is one. */
  private async orLater(part: Promise<void>): Promise<void> {
    try {
      await part;
    } catch (error) {
      if (!this.disposed) this.services.waitingLoads.ended(this, error);
    }
  }

  private set(state: Partial<ShellFeedState>): void {
    if (!this.disposed) this.store.setState(state);
  }
}

export type { ShellFeed };

export const createFeed = (...ports: ConstructorParameters<typeof ShellFeed>) =>
  new ShellFeed(...ports);

/** One feed for each signed-in user. */
export const shellFeed = signedInService({
  create: (services) => createFeed(services, services.scope.get(userAccount)),
  clear: (feed) => feed.dispose(),
});
