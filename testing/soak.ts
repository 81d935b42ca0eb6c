/*
 * Drives the real client core against the local service through 60 seeded random actions, then
 * compares what the client holds with the service's logs. One generator picks the actions, their
 * details and the waits between them, during which the test clock is advanced. `World` keeps the
 * service, the storage and the list of sent messages across restarts of the app, whereas each
 * start makes the client core, the timeline stores and the subscriptions anew. Whatever goes wrong
 * is gathered in one list, also while events arrive, and the checks at the end throw it together
 * with the history.
 */
import { createRandom, type Random } from "@local-service/random";
import type { ServiceSession } from "@local-service/sessions/serviceSession";
import { sparse } from "@local-service/sparse";
import type { EventTrouble } from "@local-service/trouble";
import { createApiClient } from "@/core/api/apiClient";
import { type ClientCore, createClientCore } from "@/core/clientCore";
import type { WakeReason } from "@/core/realtime/wakeProbe";
import { sortedEvents } from "@/core/stores/eventsStore";
import { createRowsStore } from "@/timeline/rows/rowsStore";
import { sameData } from "@/timeline/rows/sameData";
import { createSubagentsStore } from "@/timeline/subagents/subagentsStore";
import { openSessionSync } from "@/timeline/sync/openSessionSync";
import type { SessionSyncOptions } from "@/timeline/sync/sessionSync";
import type { TimelineStores } from "@/timeline/sync/sessionViews";
import { LOCAL_BASE_URL, startLocalService, type TestService } from "./localService";
import { createMemoryStorage } from "./memoryStorage";
import { createMortalApp, type MortalApp } from "./mortalApp";

const STEPS = 60;
const SESSIONS = 2;
const LONGEST_OUTAGE_MS = 40_000;
/** One more, without a stable connection in between, and the client would close for good. */
const MOST_STALE_EPOCHS = 4;

export type SoakResult = { events: number; messages: number };

/**
 * Lets the real client talk to the local service through trouble that the seed chooses. In the end
 * its logs must equal the service's, each message must stand there once, and the rows must be those
 * of a fresh opening; otherwise this throws, with everything that happened on the way.
 */
export async function soak(seed: number): Promise<SoakResult> {
  const world = new World(seed);
  await world.start();
  for (let step = 0; step < STEPS; step += 1) await world.step();
  await world.calmDown();
  const result = world.check();
  // This has to come after `check`, because it restarts the app and so replaces the core whose
  // stores and outbox `check` reads.
  await world.compareRows();
  return result;
}

class World {
  private readonly random: Random;
  private readonly test: TestService;
  private readonly storage = createMemoryStorage();
  private readonly sessions: ServiceSession[] = [];
  /**
   * The ids of the messages handed to an outbox, kept across restarts, so that `check` can count
   * each of them in the service's log.
   */
  private readonly sent: { sessionId: string; clientMsgId: string }[] = [];
  private readonly history: string[] = [];
  private readonly problems: string[] = [];
  private staleEpochs = 0;
  /**
   * These three are set by `startApp`, not by the constructor, so `start` must have run before the
   * first step.
   */
  private app!: MortalApp;
  private core!: ClientCore;
  private timeline!: TimelineStores;
  private follows: (() => void)[] = [];

  constructor(private readonly seed: number) {
    this.random = createRandom(seed);
    this.test = startLocalService({ seed });
  }

  async start(): Promise<void> {
    const { service } = this.test;
    const [owner] = service.accounts.all;
    if (!owner) throw new Error("The local service has no account.");
    for (let index = 0; index < SESSIONS; index += 1) {
      const fields = { session_id: `ses_${index}`, state: "idle", control_epoch: 1 };
      this.sessions.push(service.sessions.add(owner.user_id, fields));
    }
    this.startApp();
    await this.test.clock.settle();
  }

  /**
   * The action itself isn't awaited; its effects unfold while the clock advances. The fourth power
   * makes short waits common: a draw of 0.5 gives 5625 ms, one of 0.9 gives 59049 ms.
   */
  async step(): Promise<void> {
    const [name, act] = this.random.pick(ACTIONS);
    // Mostly a moment; now and then long enough for every timer to have its say.
    const ms = Math.floor(this.random.next() ** 4 * 90_000);
    this.history.push(`${name}, then ${ms} ms`);
    act(this);
    await this.test.clock.advance(ms);
  }

  /** Ends all trouble and does what a user would: presses Retry for what failed. */
  async calmDown(): Promise<void> {
    const { clock, service } = this.test;
    service.trouble.clear();
    this.show(true);
    // Every outage ends by a timer of at most 40000 ms, so these 220000 ms bring the site and the
    // network back and leave the client at least three minutes to recover.
    await clock.advance(LONGEST_OUTAGE_MS + 180_000);
    // One last trouble meets a client that is well again, so nothing but the client can mend it.
    this.history.push("all is well, then one last trouble");
    this.random.pick<() => void>([
      () => service.trouble.event({ action: "omit", times: 3 }),
      () => service.hub.silence(),
      () => service.hub.closeAll(1011),
    ])();
    for (const session of this.sessions) this.write(session, 2);
    await clock.advance(60_000);
    service.trouble.clear();
    // A retried message can fail anew, so up to five rounds are played, each with 70 seconds to
    // finish; a round that finds nothing failed ends the loop without waiting.
    for (let tries = 0; tries < 5 && this.retryFailed() > 0; tries += 1)
      await clock.advance(70_000);
    // An event that the socket swallowed shows when the next one comes.
    for (const session of this.sessions) this.write(session);
    await clock.advance(5000);
  }

  check(): SoakResult {
    const { stores, outbox } = this.core;
    let events = 0;
    for (const session of this.sessions) {
      const held = sortedEvents(stores.events.getState().bySession[session.id]);
      const log = session.log.after(0);
      events += log.length;
      // Both comparisons are needed: the search below walks the service's log, so surplus events
      // at the end of the client's list show only in the length.
      if (held.length !== log.length) {
        this.problems.push(`${session.id}: ${held.length} events instead of ${log.length}`);
      }
      const wrong = log.find((event, index) => !isSame(event, held[index]));
      if (wrong) this.problems.push(`${session.id}: event ${wrong.seq} differs`);
      const left = outbox.list(session.id);
      if (left.length > 0) this.problems.push(`${session.id}: ${left.length} messages unconfirmed`);
      for (const { sessionId, clientMsgId } of this.sent) {
        if (sessionId !== session.id) continue;
        // Counted in the service's log rather than in the client's stores: 0 means that the
        // message got lost, 2 that a repeated send was taken for a new message.
        const count = log.filter((event) => event.clientMsgId === clientMsgId).length;
        if (count !== 1)
          this.problems.push(`${session.id}: ${clientMsgId} stands there ${count} times`);
      }
    }
    this.failOnProblems();
    return { events, messages: this.sent.length };
  }

  /** What was put together through all the trouble must read like what the next start shows. */
  async compareRows(): Promise<void> {
    // Must be read before the restart, which replaces `timeline` with new stores.
    const before = this.timeline.rows.getState().bySession;
    this.restartApp();
    await this.test.clock.advance(10_000);
    const after = this.timeline.rows.getState().bySession;
    for (const { id } of this.sessions) {
      const fresh = after[id] ?? [];
      const wrong = fresh.findIndex((row, index) => !sameData(row, before[id]?.[index]));
      // The search walks only the fresh rows, so surplus old rows show in the lengths; `wrong` is
      // then -1 and the report has no row contents to show. An empty fresh list counts as a
      // problem too, as two empty lists would otherwise agree.
      if (wrong >= 0 || fresh.length === 0 || before[id]?.length !== fresh.length) {
        const [was, is] = [before[id]?.[wrong], fresh[wrong]].map((row) => JSON.stringify(row));
        this.problems.push(`${id}: row ${wrong} of ${fresh.length} was ${was}, is ${is}`);
      }
    }
    this.failOnProblems();
  }

  private failOnProblems(): void {
    if (this.problems.length === 0) return;
    const lines = [`Seed ${this.seed}:`, ...this.problems, "What happened:", ...this.history];
    throw new Error(lines.join("\n  "));
  }

  get service() {
    return this.test.service;
  }

  /**
   * Read through `core` at each use, so a timer that outlives a restart reaches the client of that
   * moment, not the one that was running when it was set.
   */
  get realtime() {
    return this.core.realtime;
  }

  /**
   * Notes the message before handing it over, so that one which the outbox loses is still looked
   * for. Two of the four choices leave the delivery undefined. The promise isn't awaited, as it
   * may need the clock to advance first.
   */
  send(): void {
    const { id: sessionId } = this.session();
    const clientMsgId = `msg_${this.sent.length}`;
    this.sent.push({ sessionId, clientMsgId });
    const delivery = this.random.pick([undefined, undefined, "queue", "steer"]);
    void this.core.outbox.send(sessionId, clientMsgId, "Hello", { delivery });
  }

  retryFailed(): number {
    let failed = 0;
    for (const { id } of this.sessions) {
      for (const { clientMsgId, status } of this.core.outbox.list(id)) {
        if (status !== "failed") continue;
        failed += 1;
        void this.core.outbox.retry(id, clientMsgId);
      }
    }
    return failed;
  }

  /** Something happens in a session without this client. */
  write(session = this.session(), count = 1): void {
    for (let index = 0; index < count; index += 1) {
      const text = `note ${session.log.lastSeq + 1}`;
      this.service.sessions.append(session, "message", { role: "assistant", text });
    }
  }

  edit(): void {
    const session = this.session();
    // Read before the write, since the numbers are reckoned from it: with a `lastSeq` of 10 the
    // new message becomes event 11, and the status then carries a `from_seq` of 9 and a `new_seq`
    // of 11.
    const { lastSeq } = session.log;
    if (lastSeq < 3) return;
    this.write(session);
    const superseded = { from_seq: lastSeq - 1, new_seq: lastSeq + 1, count: 1 };
    const payload = { status: "messages_superseded", superseded };
    this.service.sessions.append(session, "status", payload);
  }

  troubleCall(): void {
    const operation = this.random.pick([
      "messaging.FetchMessages",
      "session.SendMessage",
      "session.SendMessage",
    ]);
    const trouble = this.random.pick([
      { status: 502 },
      { status: 503 },
      { code: "INTERNAL" },
      { code: "RATE_LIMITED", retryAfter: 3 },
      { cut: true },
      { cut: true, afterEffect: true },
      { status: 502, afterEffect: true },
      { delayMs: 4000 },
      { delayMs: 45_000 },
      { hold: true },
    ]);
    this.service.trouble.call({ operation, times: this.upTo(5), ...trouble });
  }

  troubleEvent(): void {
    const action = this.random.pick<EventTrouble["action"]>(["omit", "repeat", "late"]);
    this.service.trouble.event({ action, times: this.upTo(4) });
    this.write(this.session(), this.upTo(4));
  }

  staleEpoch(): void {
    // Past the limit the action does nothing, though the history still names it.
    if (this.staleEpochs >= MOST_STALE_EPOCHS) return;
    this.staleEpochs += 1;
    this.service.hub.fail({ code: "STALE_EPOCH" });
  }

  /** Nothing of the service answers for a while. */
  siteOutage(): void {
    const { primary } = this.service.sites;
    // Outages aren't counted: if a second one begins while the first lasts, the earlier of the two
    // timers ends both.
    primary.down = true;
    this.later(() => {
      primary.down = false;
    });
  }

  /** The device is cut off for a while, and may know it. */
  networkOutage(noticed: boolean): void {
    this.test.network.online = false;
    // An unnoticed outage skips only this notice; its end is announced to the client in both
    // cases.
    if (noticed) this.realtime.setNetwork("offline");
    this.later(() => {
      this.test.network.online = true;
      this.realtime.setNetwork("online");
    });
  }

  wake(): void {
    const reasons: [WakeReason, ...WakeReason[]] = [
      "foreground",
      "foreground-long",
      "network-changed",
      "retry",
    ];
    this.realtime.checkAlive(this.random.pick(reasons));
  }

  /** In the background the client takes its time to reconnect. */
  show(visible: boolean): void {
    const appState = visible ? "active" : "background";
    this.realtime.setActivity({ visible, focused: visible, appState });
  }

  /** What happens to the connection when the user changes. */
  reconnect(): void {
    this.realtime.close();
    this.realtime.open();
  }

  reopenChat(): void {
    const index = this.upTo(SESSIONS) - 1;
    // The old sync is closed before the new one opens, which starts again from 0 while the core
    // and its event store stay the same.
    this.follows[index]?.();
    this.follow(index);
  }

  restartApp(): void {
    this.app.kill();
    this.startApp();
  }

  failSession(): void {
    this.service.hub.fail({ code: "STALE_EPOCH", session_id: this.session().id });
  }

  private startApp(): void {
    const { runtime, auth, clock } = this.test;
    this.app = createMortalApp(runtime, this.storage);
    const api = createApiClient({ runtime: this.app.runtime, auth, baseUrl: LOCAL_BASE_URL });
    // The client draws from the same generator as the test, so a change in how often it draws also
    // changes which actions a seed leads to.
    this.core = createClientCore({
      runtime: this.app.runtime,
      api,
      storage: this.app.storage,
      apiBase: LOCAL_BASE_URL,
      deviceId: "soak",
      clientVersion: "mobile/1.0.0",
      auth,
      // Goes through the test's runtime instead of the app's. An answer below 500 counts as
      // reachable, even a 404.
      checkHost: async () => {
        const url = `${LOCAL_BASE_URL}/healthz`;
        const { status } = await runtime.http.send({ method: "GET", url, headers: {} });
        return status < 500;
      },
      random: this.random.next,
      wallNow: clock.wall,
    });
    void this.core.outbox.restore();
    this.timeline = { rows: createRowsStore(), subagents: createSubagentsStore() };
    this.follows = [];
    for (let index = 0; index < SESSIONS; index += 1) this.follow(index);
  }

  private follow(index: number): void {
    const id = this.sessions[index]?.id ?? "";
    const { realtime, stores, outbox } = this.core;
    // Lives outside `subscribeSession`, so it goes on counting when the same sync subscribes
    // again; a fresh follow starts at 0.
    let reached = 0;
    const client: SessionSyncOptions["client"] = {
      subscribeSession: (sessionId, lastSeq, handlers, options) =>
        realtime.subscribeSession(
          sessionId,
          lastSeq,
          {
            ...handlers,
            onPersistent: (event, meta) => {
              // Events must come without gaps or repeats: 6 after 4 is reported. `reached` then
              // moves on to 6, so that 7 isn't reported as well.
              if (event.seq !== reached + 1) {
                this.problems.push(`${id}: event ${event.seq} came after ${reached}`);
              }
              reached = event.seq;
              handlers.onPersistent(event, meta);
            },
          },
          options,
        ),
    };
    const { scheduler } = this.app.runtime;
    const wallNow = this.test.clock.wall;
    this.follows[index] = openSessionSync(
      { client, stores: { ...stores, ...this.timeline }, outbox, scheduler, wallNow },
      id,
      0,
      {
        onError: (error) => {
          // Trouble makes other errors expected, so they are ignored; only a message saying that
          // something was skipped counts.
          if (error.message.includes("已跳过")) this.problems.push(`${id}: ${error.message}`);
        },
      },
    );
  }

  private later(run: () => void): void {
    // Set on the test's clock and not through the app's runtime, so that killing the app doesn't
    // leave an outage without an end.
    this.test.clock.scheduler.setTimeout(run, this.random.next() * LONGEST_OUTAGE_MS);
  }

  private session(): ServiceSession {
    const session = this.sessions[this.upTo(SESSIONS) - 1];
    if (!session) throw new Error("No session was made.");
    return session;
  }

  /**
   * A whole number from 1 to `most`: a draw of 0.5 with a `most` of 5 gives 3. For an index,
   * callers subtract 1.
   */
  private upTo(most: number): number {
    return 1 + Math.floor(this.random.next() * most);
  }
}

type Action = readonly [name: string, act: (world: World) => void];

/** What is listed twice happens twice as often. */
const ACTIONS: readonly [Action, ...Action[]] = [
  ["a message is sent", (world) => world.send()],
  ["a message is sent", (world) => world.send()],
  ["a message is sent", (world) => world.send()],
  ["failed messages are sent again", (world) => world.retryFailed()],
  ["events come", (world) => world.write(undefined, 7)],
  ["events come", (world) => world.write(undefined, 2)],
  ["a message is edited", (world) => world.edit()],
  ["calls will fail", (world) => world.troubleCall()],
  ["calls will fail", (world) => world.troubleCall()],
  ["held replies go out", (world) => world.service.trouble.release()],
  ["events get lost, doubled or late", (world) => world.troubleEvent()],
  ["events get lost, doubled or late", (world) => world.troubleEvent()],
  ["sockets drop", (world) => world.service.hub.closeAll(1011)],
  ["sockets fall silent", (world) => world.service.hub.silence()],
  ["the service restarts", (world) => world.service.hub.closeAll(1012, '{"retry_after_ms":4000}')],
  ["the site goes down", (world) => world.siteOutage()],
  ["the network goes", (world) => world.networkOutage(true)],
  ["the network goes unnoticed", (world) => world.networkOutage(false)],
  ["the app wakes", (world) => world.wake()],
  ["the connection is refused", (world) => world.staleEpoch()],
  ["a session is refused", (world) => world.failSession()],
  ["tokens are rejected", (world) => world.service.tokens.rejectAll()],
  ["the app goes to the background", (world) => world.show(false)],
  ["the client is closed and opened", (world) => world.reconnect()],
  ["the chat is opened again", (world) => world.reopenChat()],
  ["the app restarts", (world) => world.restartApp()],
];

/** HTTP adds to an event which one replaced it; the rest is the same on both ways. */
function isSame(event: object, held: object | undefined): boolean {
  if (!held) return false;
  const { edited_from_seq, superseded_by_seq, ...rest } = held as Record<string, unknown>;
  return JSON.stringify(sorted(sparse(event) as object)) === JSON.stringify(sorted(rest));
}

/**
 * Key order would show in the JSON, so the top-level keys are sorted; nested objects are left
 * alone and must agree in order too.
 */
const sorted = (record: object) =>
  Object.fromEntries(Object.entries(record).sort(([a], [b]) => a.localeCompare(b)));
