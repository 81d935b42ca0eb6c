import { createClock } from "@testing/clock";
import { createMemoryStorage } from "@testing/memoryStorage";
import { createDice, disorderedLog, eventsOf, sessionLog } from "@testing/sessionLog";
import { describe, expect, it, vi } from "vitest";
import type { RealtimeEvent } from "@/core/contract/frames";
import type { Session, SessionEvent } from "@/core/contract/session";
import { keyed } from "@/core/keyed";
import { Outbox } from "@/core/outbox/outbox";
import type { SessionSubscriptionHandlers } from "@/core/realtime/sessionSubscription";
import { createCoreStores } from "@/core/stores/coreStores";
import { appendEvents } from "@/core/stores/eventsStore";
import { resetStore } from "@/core/stores/resetStore";
import { createRowsStore } from "../rows/rowsStore";
import { createSubagentsStore } from "../subagents/subagentsStore";
import { openSessionSync } from "./openSessionSync";
import type { SessionSyncCallbacks, SessionSyncOptions } from "./sessionSync";

const ID = "s1";

/** A realtime client that delivers what the test says. */
function scriptedSync(record?: Partial<Session>) {
  const clock = createClock();
  const stores = {
    ...createCoreStores(),
    rows: createRowsStore(),
    subagents: createSubagentsStore(),
  };
  if (record) {
    stores.sessions.getState().upsertSessions([{ session_id: ID, state: "running", ...record }]);
  }
  let handlers: SessionSubscriptionHandlers | undefined;
  let subscriptions = 0;
  const client: SessionSyncOptions["client"] = {
    subscribeSession(_id, _lastSeq, given) {
      subscriptions += 1;
      handlers = given;
      return () => {
        handlers = undefined;
      };
    },
  };
  return {
    stores,
    clock,
    open: (options: Partial<SessionSyncOptions> = {}, callbacks?: SessionSyncCallbacks) =>
      openSessionSync(
        { stores, client, scheduler: clock.scheduler, wallNow: clock.wall, ...options },
        ID,
        0,
        callbacks,
      ),
    frame: () => clock.advance(16),
    get handlers() {
      if (!handlers) throw new Error("Nothing is subscribed.");
      return handlers;
    },
    subscribed: () => handlers !== undefined,
    subscriptions: () => subscriptions,
    deliver(events: readonly SessionEvent[], backfill = false) {
      for (const event of events) handlers?.onPersistent(event, { backfill });
    },
    rows: () => stores.rows.getState().bySession[ID] ?? [],
    texts: () => stores.streaming.getState().bySession[ID]?.answers ?? keyed(),
  };
}

function partial(messageId: string, text: string): RealtimeEvent {
  const payload = { role: "assistant", message_id: messageId, text, delta: true };
  return { stream: "ephemeral", session_id: ID, type: "message", payload };
}

function fail(): never {
  throw new Error("Unreadable.");
}

function contents(sync: ReturnType<typeof scriptedSync>) {
  return {
    rows: sync.rows(),
    subagents: sync.stores.subagents.getState().bySession[ID],
    approvals: sync.stores.approvals.getState().pendingBySession[ID],
  };
}

describe("an open session", () => {
  it.each([1, 2, 3, 4, 5, 6, 7, 8])(
    "ends up like a fresh opening, whatever comes late or twice, seed %i",
    async (seed) => {
      const log = disorderedLog({ seed, events: 300 });
      const dice = createDice(seed);
      const live = scriptedSync();
      live.open();
      const late: SessionEvent[] = [];
      for (const event of log) {
        if (dice.chance(0.03)) late.push(event);
        else live.deliver(dice.chance(0.1) ? [event, event] : [event]);
        if (dice.chance(0.05)) live.deliver(late.splice(0));
        if (dice.chance(0.3)) await live.frame();
      }
      live.deliver(late);
      await live.frame();

      const fresh = scriptedSync();
      fresh.open();
      fresh.deliver(log, true);
      await fresh.frame();
      expect(contents(live)).toEqual(contents(fresh));
    },
  );

  it.each([0, 1500])("swaps live text for its row at once, if rows wait %i ms", async (ms) => {
    const sync = scriptedSync();
    sync.open({ holdBackfillRowsMs: ms });
    const log = sessionLog({ events: 400 });
    const answer = log.findIndex(({ payload }) => payload.message_id === "m1");
    sync.deliver(log.slice(0, answer));
    sync.handlers.onEphemeral?.(partial("m1", "The agent"));
    await sync.frame();
    expect(sync.texts().m1?.text).toBe("The agent");

    const rowsWhenTextGoes: boolean[] = [];
    sync.stores.streaming.subscribe(() => {
      rowsWhenTextGoes.push(sync.rows().some(({ key }) => key.includes("m1#0")));
    });
    sync.handlers.onMoreToCome?.();
    sync.deliver(log.slice(answer, answer + 1), true);
    await sync.clock.advance(ms + 16);
    expect(rowsWhenTextGoes).toEqual([true]);
  });

  it.each([0, 1500])("drops only text from before a turn's end, if rows wait %i ms", async (ms) => {
    const sync = scriptedSync();
    sync.open({ holdBackfillRowsMs: ms });
    const [end] = sessionLog({ events: 1 }).map((event) => ({
      ...event,
      type: "status",
      payload: { status: "turn_completed" },
    }));
    sync.handlers.onEphemeral?.(partial("old", "x"));
    await sync.frame();
    sync.handlers.onMoreToCome?.();
    sync.deliver(end ? [end] : [], true);
    sync.handlers.onEphemeral?.(partial("new", "y"));
    // What the agent writes now shows at once, also while rows wait.
    await sync.frame();
    expect(Object.keys(sync.texts())).toEqual(["new"]);
    await sync.clock.advance(ms);
    expect(Object.keys(sync.texts())).toEqual(["new"]);
  });

  it.each([
    ["once, at the first live event at the latest, if they may wait", 1500, 1],
    ["with each page if they may not", undefined, 3],
  ])("writes rows of what was missed %s", async (_, holdBackfillRowsMs, writes) => {
    const sync = scriptedSync();
    sync.open({ holdBackfillRowsMs });
    sync.handlers.onMoreToCome?.();
    const log = sessionLog({ events: 90 });
    const write = vi.fn();
    sync.stores.rows.subscribe(write);
    sync.deliver(log.slice(0, 40), true);
    await sync.frame();
    sync.deliver(log.slice(40, 80), true);
    await sync.frame();
    expect(write).toHaveBeenCalledTimes(writes - 1);
    sync.deliver(log.slice(80));
    await sync.frame();
    expect(write).toHaveBeenCalledTimes(writes);
    expect(sync.clock.pending()).toBe(0);
  });

  it("is followed once for all its openers, until the last one closes", async () => {
    const sync = scriptedSync();
    const confirmEcho = vi.fn();
    const closeAssistant = sync.open();
    const closeChat = sync.open({ outbox: { confirmEcho } });
    expect(sync.subscriptions()).toBe(1);

    closeAssistant();
    closeAssistant();
    const log = sessionLog({ events: 20 });
    sync.deliver(log);
    await sync.frame();
    expect(sync.rows().length).toBeGreaterThan(0);
    expect(confirmEcho).toHaveBeenLastCalledWith(ID, log);

    closeChat();
    expect(sync.subscribed()).toBe(false);
    sync.open();
    expect(sync.subscriptions()).toBe(2);
  });

  it("lets a restored message go whose echo is in the log that it finds", async () => {
    const sync = scriptedSync();
    const storage = createMemoryStorage();
    const unsent = (clientMsgId: string) => ({ clientMsgId, text: "Hello" });
    await storage.set("outbox", ID, [unsent("c1"), unsent("c2")]);
    const outbox = new Outbox({ api: { call: vi.fn() }, scheduler: sync.clock.scheduler, storage });
    await outbox.restore();
    const waiting = () => outbox.list(ID).map(({ clientMsgId }) => clientMsgId);
    expect(waiting()).toEqual(["c1", "c2"]);

    appendEvents(
      sync.stores.events,
      ID,
      eventsOf([["message", { role: "user", clientMsgId: "c1" }]]),
    );
    sync.open({ outbox });
    expect(waiting()).toEqual(["c2"]);
  });

  it("goes on behind events that throw in its approvals and live text, and reports each once", async () => {
    // No JSON throws there today, so these events fail on whatever is read of their payload.
    const throwing = (event: SessionEvent): SessionEvent => ({
      ...event,
      payload: Object.defineProperties(
        {},
        { approval_id: { get: fail }, message_id: { get: fail } },
      ),
    });
    const log = eventsOf([
      ["approval", {}],
      ["approval", { approval_id: "a2" }],
      ["message", { role: "assistant", message_id: "m1", text: "Done." }],
    ]).map((event) => (event.seq === 1 ? throwing(event) : event));
    const sync = scriptedSync();
    const thrown = vi.fn();
    const close = sync.open({ report: { thrown } });
    sync.handlers.onEphemeral?.(partial("m1", "Do"));
    await sync.frame();
    for (const event of log) {
      sync.deliver([event]);
      await sync.frame();
    }
    const live = contents(sync);
    expect(live.rows.map((row) => row.kind)).toEqual(["approval", "answerChunk"]);
    expect([live.approvals, sync.texts()]).toEqual([["a2"], {}]);
    expect(thrown.mock.calls.map(([where]) => where)).toEqual([
      "session s1, approvals at event 1",
      "session s1, indexing event 1",
      "session s1, live text at event 1",
    ]);

    close();
    sync.open();
    expect(contents(sync)).toEqual(live);
  });

  it("tells a later opener how the fetch of the history went, since none is made for it", () => {
    const sync = scriptedSync();
    const heard = () => {
      const told: unknown[] = [];
      const tell = (what: unknown) => told.push(what);
      sync.open({}, { onBackfillDone: tell, onError: tell })();
      return told;
    };
    sync.open();
    expect(heard()).toEqual([]);
    const refused = new Error("Not yours.");
    sync.handlers.onError?.(refused);
    expect(heard()).toEqual([refused]);
    sync.handlers.onBackfillDone?.({ delivered: 3 });
    expect(heard()).toEqual([{ delivered: 0 }]);
  });

  it("has no rows until an opener wants them", async () => {
    const sync = scriptedSync();
    sync.open({ deriveRows: false });
    const log = sessionLog({ events: 400 });
    sync.deliver(log.slice(0, 200));
    await sync.frame();
    expect(sync.stores.events.getState().bySession[ID]?.maxSeq).toBe(200);
    expect(sync.rows()).toEqual([]);
    sync.open();
    const { length } = sync.rows();
    expect(length).toBeGreaterThan(0);
    sync.deliver(log.slice(200));
    await sync.frame();
    expect(sync.rows().length).toBeGreaterThan(length);
  });

  it.each(["events", "rows", "streaming"] as const)(
    "derives everything anew in the frame after a listener of the store of %s failed",
    async (name) => {
      const onError = vi.fn();
      const confirmEcho = vi.fn();
      const sync = scriptedSync();
      sync.open({ outbox: { confirmEcho } }, { onError });
      const log = sessionLog({ events: 60 });
      sync.deliver(log.slice(0, 30));
      sync.handlers.onEphemeral?.(partial("m1", "x"));
      await sync.frame();
      const stop = sync.stores[name].subscribe(() => {
        stop();
        throw new Error("A listener failed.");
      });
      sync.deliver(log.slice(30));
      sync.handlers.onEphemeral?.(partial("m1", "y"));
      await sync.clock.advance(100);
      expect(onError).toHaveBeenCalledOnce();

      const fresh = scriptedSync();
      fresh.open();
      fresh.deliver(log);
      await fresh.frame();
      expect(contents(sync)).toEqual(contents(fresh));
      const confirmed = new Set(confirmEcho.mock.calls.flatMap(([, events]) => events));
      expect(confirmed).toEqual(new Set(log));
    },
  );

  it("puts nothing back into stores that a sign-out has emptied", async () => {
    const sync = scriptedSync({ state: "idle" });
    sync.open();
    sync.deliver(sessionLog({ events: 30 }));
    await sync.frame();
    const { rows, subagents, sessions } = sync.stores;
    for (const store of [rows, subagents, sessions]) resetStore<unknown>(store);
    expect(sync.rows()).toEqual([]);
  });

  it("shows where a fork begins as soon as its record tells, also before anything happened in it", async () => {
    const sync = scriptedSync();
    sync.open();
    const log = sessionLog({ events: 30 });
    sync.deliver(log);
    await sync.frame();
    const before = sync.rows();
    const record = { session_id: ID, state: "idle", fork_last_seq: 30 };
    sync.stores.sessions.getState().upsertSessions([record]);
    expect(sync.rows().at(-1)?.kind).toBe("divider");
    expect(
      sync
        .rows()
        .slice(0, -1)
        .every((row, at) => row === before[at]),
    ).toBe(true);
  });

  it("is the same from a service that writes 0 where nothing was edited, replaced or forked", async () => {
    const log = sessionLog({ events: 30 });
    const rowsOf = async (events: typeof log, fork_last_seq?: number) => {
      const sync = scriptedSync({ state: "idle", fork_last_seq });
      sync.open();
      sync.deliver(events);
      await sync.frame();
      return sync.rows();
    };
    const zeros = { edited_from_seq: 0, superseded_by_seq: 0 };
    const written = log.map((event) => ({ ...event, ...zeros }));
    expect(await rowsOf(written, 0)).toEqual(await rowsOf(log));
  });
});
