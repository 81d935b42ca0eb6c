/*
 * Drives `SubagentsDeriver` with blocks that a real `TimelineDeriver` makes from events, so both
 * are tested together. Most tests build a session event by event through `openSession`, whose
 * closure holds the timeline, the deriver, the event counter and the current run. The order of
 * calls matters there: an event's number is also its time in seconds, which is where the expected
 * end times come from. The last tests take generated logs instead and compare object identity, and
 * input in pieces with input at once.
 */
import { disorderedLog, inPieces } from "@testing/sessionLog";
import { describe, expect, it } from "vitest";
import type { SessionEvent } from "@/core/contract/session";
import { TimelineDeriver } from "../fold/timelineDeriver";
import { SubagentsDeriver } from "./subagentsDeriver";
import type { SubagentsResult } from "./subagentsResult";

/**
 * Event n lies n seconds after this time, and `secondsAt` turns its time back into n.
 */
const START = Date.UTC(2026, 2, 5, 10);

/** A session under way: each call appends events, one second apart, and updates the subagents. */
function openSession(start?: SubagentsResult) {
  const timeline = new TimelineDeriver();
  const deriver = new SubagentsDeriver(start);
  let seq = 0;
  // Applies to the events appended from now on; `inRun` changes it without adding an event.
  let run = "A";
  const append = (type: string, payload: Record<string, unknown>, sessionIdle = false) => {
    seq++;
    const created_at = new Date(START + seq * 1000).toISOString();
    timeline.append([{ session_id: "s", seq, type, payload, created_at, run_id: run }]);
    // Passes on whether the result changed, so that a test can check this for a single event.
    return deriver.update(timeline.blocks, { sessionIdle });
  };
  return {
    deriver,
    append,
    blocks: () => timeline.blocks,
    // Updates without an event, so neither the counter nor the time moves on.
    idle: () => deriver.update(timeline.blocks, { sessionIdle: true }),
    status: (status: string, more = {}) => append("status", { status, ...more }),
    user: (text: string) => append("message", { role: "user", text }),
    // The payload is spread last, so a test can override the tool and the phase.
    tool: (id: string, payload: Record<string, unknown> = {}) =>
      append("tool", { tool_call_id: id, tool: "Read", phase: "started", ...payload }),
    inRun: (id: string) => {
      run = id;
    },
    view: (id: string) => deriver.result.byId.get(id),
    // An unknown time gives false rather than NaN, so it can't equal an expected number of
    // seconds.
    secondsAt: (time: number | undefined) => time !== undefined && (time - START) / 1000,
  };
}

type Session = ReturnType<typeof openSession>;

/**
 * Calling this again with the same id reports a new state of the same subagent rather than
 * starting another.
 */
function spawn(session: Session, id: string, subagent: Record<string, unknown> = {}) {
  session.tool(id, { tool: "Task", subagent: { state: "running", description: id, ...subagent } });
}

describe("a subagent", () => {
  it("shows its task, its steps and the files that they changed", () => {
    const session = openSession();
    session.status("turn_started");
    // With neither a `subagent` record nor a description, the task falls back to `SUBTASK_MSG` and
    // the status to the phase.
    session.tool("a", { tool: "Task", input: { prompt: "Look closely" } });
    session.tool("k1", { parent_tool_use_id: "a", tool: "Edit", phase: "finished", path: "x.ts" });
    session.tool("k2", { parent_tool_use_id: "a", tool: "Agent" });
    // Made by the subagent below "a": its file counts for "a", but the call is not one of its
    // steps.
    session.tool("k3", {
      parent_tool_use_id: "k2",
      tool: "Write",
      path: "y.ts",
      phase: "finished",
    });
    // A failed edit shows as a "warn" step and leaves "z.ts" out of the files.
    session.tool("k4", { parent_tool_use_id: "a", tool: "Edit", path: "z.ts", phase: "failed" });

    expect(session.deriver.result.ids).toEqual(["a"]);
    expect(session.view("a")).toMatchObject({
      order: 1,
      task: "子任务",
      taskMsg: { en: "Subtask" },
      brief: "Look closely",
      status: "run",
      files: [{ path: "x.ts" }, { path: "y.ts" }],
      steps: [
        { kind: "edit", status: "done", textMsg: { zh: "编辑 x.ts", en: "Edited x.ts" } },
        { kind: "agent", status: "run" },
        { kind: "warn", status: "failed" },
      ],
    });
  });

  it("takes in calls that come in later turns, and leaves the others alone", () => {
    const session = openSession();
    session.status("turn_started");
    spawn(session, "a", { background: true });
    spawn(session, "b", { background: true });
    session.status("turn_completed");
    session.user("go on");
    session.status("turn_started");
    // Kept to compare by identity below: a call of "a" must not cause a new view for "b".
    const other = session.view("b");
    expect(session.tool("k", { parent_tool_use_id: "a" })).toBe(true);
    expect(session.view("a")?.steps).toHaveLength(1);
    expect(session.view("b")).toBe(other);
  });

  it("lists the files that the service reports rather than those of its steps", () => {
    const session = openSession();
    // The second entry has no path and is dropped, while the 0 of the first is kept as `del: 0`.
    spawn(session, "a", { files: [{ path: "r.ts", added: 2, removed: 0 }, { added: 1 }] });
    session.tool("k", { parent_tool_use_id: "a", tool: "Edit", path: "x.ts" });
    expect(session.view("a")?.files).toEqual([{ path: "r.ts", add: 2, del: 0 }]);
  });
});

describe("a subagent that never reports its end", () => {
  it("ends with its turn", () => {
    const session = openSession();
    session.status("turn_started");
    spawn(session, "a");
    session.tool("k", { parent_tool_use_id: "a" });
    session.status("turn_completed");
    const view = session.view("a");
    expect(view).toMatchObject({ status: "stopped", settled: true, steps: [{ status: "done" }] });
    // The end is the time of `turn_completed`, event 4, not that of the last activity, event 3.
    expect(session.secondsAt(view?.endedAt)).toBe(4);
  });

  it("in the background goes on until the session is idle, and stays ended after that", () => {
    const session = openSession();
    session.status("turn_started");
    spawn(session, "a", { background: true });
    session.status("turn_completed");
    // The end of the turn alone does not stop a background subagent; it does so only once the
    // session is idle.
    expect(session.view("a")?.status).toBe("run");
    expect(session.idle()).toBe(true);
    expect(session.view("a")?.status).toBe("stopped");
    session.user("more");
    session.status("turn_started");
    // The session is busy again and no mark ends the subagent, so this rests on the end kept in
    // `idleEnds`.
    expect(session.view("a")?.status).toBe("stopped");
    // The subagent's own report takes precedence over the kept end, so the view is no longer
    // marked as settled.
    spawn(session, "a", { state: "completed", background: true });
    expect(session.view("a")).toMatchObject({ status: "done" });
    expect(session.view("a")?.settled).toBeUndefined();
  });

  it("in the background, ended by an idle session, reads in the next run as after a new opening", () => {
    const session = openSession();
    session.status("turn_started");
    spawn(session, "a", { background: true });
    session.status("turn_completed");
    session.idle();
    // While the session is idle, the end of the turn, event 3, counts as the end.
    expect(session.secondsAt(session.view("a")?.endedAt)).toBe(3);
    session.inRun("B");
    session.status("turn_started");
    const reopened = new SubagentsDeriver();
    reopened.update(session.blocks());
    // The first event of run "B" is a mark that ends the subagent without an idle session. It
    // replaces the kept end, so the live deriver agrees with one that never saw the session idle.
    expect(session.view("a")).toEqual(reopened.result.byId.get("a"));
  });

  // The subagent is launched in run "A". A failure ends it only if it is that run's own, whereas
  // the beginning of a different run ends it too.
  it.each([
    ["its own run fails", "A", "run_failed", "stopped"],
    ["another run fails", "B0", "run_failed", "run"],
    ["another run begins", "B", "turn_started", "stopped"],
  ])("in the background, when %s", (_name, run, status, expected) => {
    const session = openSession();
    session.inRun("B0");
    session.status("turn_started");
    session.inRun("A");
    spawn(session, "a", { background: true });
    session.inRun(run);
    session.status(status);
    expect(session.view("a")?.status).toBe(expected);
  });

  // The only mark is the "run" of event 1, which is the spawn itself and so not after it. The end
  // falls back to the latest known time, that of event 2.
  it("without any mark ends at its last activity once the session is idle", () => {
    const session = openSession();
    spawn(session, "a", { background: true });
    session.tool("k", { parent_tool_use_id: "a", phase: "finished" });
    session.idle();
    expect(session.secondsAt(session.view("a")?.endedAt)).toBe(2);
  });
});

describe("the result", () => {
  it("holds the latest plan of the session's own agent", () => {
    const session = openSession();
    const items = [{ id: "1", title: "One" }];
    session.append("plan", { plan_id: "p1", items });
    // Neither an empty plan nor one that a subagent made may replace "p1".
    session.append("plan", { plan_id: "p2", items: [] });
    session.append("plan", { plan_id: "p3", items, parent_tool_use_id: "a" });
    expect(session.deriver.result.latestPlan).toMatchObject({ planId: "p1", items });
  });

  it("is the same object while nothing to see changes, also after the session was reopened", () => {
    const events: SessionEvent[] = disorderedLog({ seed: 3, events: 300 });
    // Builds timeline and deriver anew each time, so `start` is all that links two openings.
    const open = (start?: SubagentsResult) => {
      const timeline = new TimelineDeriver();
      timeline.append(events);
      const deriver = new SubagentsDeriver(start);
      return { changed: deriver.update(timeline.blocks), result: deriver.result };
    };
    const first = open();
    // Makes sure that the log holds several subagents, or the comparison would show little.
    expect(first.result.ids.length).toBeGreaterThan(1);
    expect(open(first.result)).toEqual({ changed: false, result: first.result });
    // `toEqual` would accept an equal copy; this demands the very same object.
    expect(open(first.result).result).toBe(first.result);
  });

  it.each([1, 2, 3, 4, 5, 6, 7, 8])("is the same however the log comes in, seed %i", (seed) => {
    const log = disorderedLog({ seed, events: 400 });
    const whole = new TimelineDeriver();
    whole.append(log);
    const atOnce = new SubagentsDeriver();
    atOnce.update(whole.blocks);

    const timeline = new TimelineDeriver();
    const deriver = new SubagentsDeriver();
    for (const piece of inPieces(log, seed, 8)) {
      timeline.append(piece);
      const before = deriver.result;
      // `update` must return true exactly when it replaced the result object, after each piece.
      expect(deriver.update(timeline.blocks)).toBe(deriver.result !== before);
    }
    // Compares by content, since two separate derivers build separate objects.
    expect(deriver.result).toEqual(atOnce.result);
  });
});
