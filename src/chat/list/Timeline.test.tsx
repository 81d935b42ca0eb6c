import { byRole, press, type } from "@testing/render";
import { renderWithService } from "@testing/renderWithService";
import { eventsOf } from "@testing/sessionLog";
import { silenceResizeObserver } from "@testing/silenceResizeObserver";
import { act, createRef } from "react";
import { afterAll, beforeEach, describe, expect, onTestFinished, test, vi } from "vitest";
import { keyed } from "@/core/keyed";
import { appendEvents } from "@/core/stores/eventsStore";
import type { Stores } from "@/services/services";
import { RowsDeriver } from "@/timeline/rows/rowsDeriver";
import { selectRows, setSessionRows } from "@/timeline/rows/rowsStore";
import type { TimelineHandle } from "./scroll/timelineHandle";
import { Timeline } from "./Timeline";

type Events = Parameters<typeof eventsOf>[0];

let stores: Stores;
let host: HTMLElement;
const handle = createRef<TimelineHandle>();
let show: (sessionId: string) => Promise<void>;
let leave: () => Promise<void>;

/** What the service has told so far, and how the session stands. */
const tell = (events: Events, state: string) =>
  act(async () => {
    const deriver = new RowsDeriver({}, stores.rows.getState().bySession.s1);
    deriver.append(eventsOf(events));
    stores.sessions.getState().upsertSessions([{ session_id: "s1", state }]);
    setSessionRows(stores.rows, "s1", deriver.rows);
  });

silenceResizeObserver();
afterAll(() => vi.unstubAllGlobals());

beforeEach(async () => {
  // The test's page has none.
  vi.stubGlobal("CSS", { escape: (text: string) => text });
  const view = (sessionId: string) => (
    <Timeline
      sessionId={sessionId}
      tail={[]}
      renderTail={() => null}
      ref={handle}
      canEdit
      onEditSubmit={async () => {}}
    />
  );
  const chat = await renderWithService(view("s1"));
  stores = chat.services.stores;
  host = chat.host;
  show = (sessionId) => chat.draw(view(sessionId));
  leave = () => chat.draw(null);
});

const WORKING: Events = [
  ["message", { role: "user", text: "Fix it" }],
  ["status", { status: "turn_started" }],
  ["tool", { tool_call_id: "t1", tool: "Bash", input: { command: "make" }, phase: "finished" }],
];
const ANSWERED: Events = [
  ...WORKING,
  ["message", { role: "assistant", message_id: "m1", text: "It is fixed." }],
  ["status", { status: "turn_completed" }],
];

function listNode(): HTMLElement {
  const list = [...host.querySelectorAll("div")].find((div) => div.tabIndex === -1);
  if (!list) throw new Error("no list");
  return list;
}

/** The browser's own scroll event. A list that another screen covers has no height. */
const reportScroll = (offset: number, height = 600) =>
  act(async () => {
    Object.defineProperty(listNode(), "offsetHeight", { value: height, configurable: true });
    listNode().scrollTop = offset;
    listNode().dispatchEvent(new Event("scroll"));
    // The list doesn't hear of another scroll that comes sooner.
    await new Promise((resolve) => setTimeout(resolve, 40));
  });

/** As a turn of the wheel does it. */
function scrollTo(offset: number) {
  listNode().dispatchEvent(new WheelEvent("wheel", { deltaY: -1, cancelable: true }));
  return reportScroll(offset);
}

/** Presses the head of one of the runs, counted from the first. */
function pressHead(at: number) {
  const buttons = [...host.querySelectorAll("[role=button]")];
  const heads = buttons.filter(({ textContent }) =>
    /^(Processing|Worked for|Done)/.test(`${textContent}`),
  );
  return press(heads.reverse()[at] as Element);
}

test("a run that ends folds, but not under the eyes of somebody who reads further up", async () => {
  await tell(WORKING, "running");
  expect(host.textContent).toContain("Ran make");
  await scrollTo(500);
  await tell(ANSWERED, "idle");
  expect(host.textContent).toContain("Ran make");
  await reportScroll(0, 0);
  expect(host.textContent).toContain("Ran make");
  await scrollTo(0);
  expect(host.textContent).not.toContain("Ran make");
  expect(host.textContent).toContain("It is fixed.");
});

test("a run that a request has opened again folds under nobody’s eyes either, unless they fold it", async () => {
  const asked: Events = [
    ...WORKING,
    ["approval", { approval_id: "a1", kind: "permission", detail: "make clean" }],
  ];
  const resolved = { status: "approval_resolved", approval_id: "a1", decision: "deny" };
  await tell(WORKING, "running");
  await pressHead(0);
  expect(host.textContent).not.toContain("Ran make");
  await tell(asked, "waiting");
  await scrollTo(500);
  await tell([...asked, ["status", resolved], ["status", { status: "turn_completed" }]], "idle");
  expect(host.textContent).toContain("Ran make");
  await pressHead(0);
  expect(host.textContent).not.toContain("Ran make");
});

const AGENT = { tool_call_id: "t2", tool: "Agent", phase: "started" };

test("an earlier run that was open for a request alone folds under nobody’s eyes either", async () => {
  const request = { approval_id: "a1", kind: "permission", detail: "make clean" };
  const asked: Events = [
    ...WORKING,
    ["tool", { ...AGENT, subagent: { id: "s1", background: true, state: "running" } }],
    ["approval", { ...request, parent_tool_use_id: AGENT.tool_call_id }],
    ["status", { status: "turn_completed" }],
    ["message", { role: "user", text: "And then?" }],
    ["status", { status: "turn_started" }],
    ["tool", { tool_call_id: "t3", tool: "Bash", input: { command: "pwd" }, phase: "finished" }],
  ];
  const resolved = { status: "approval_resolved", approval_id: "a1", decision: "deny" };
  const ended = { ...AGENT, phase: "finished", subagent: { id: "s1", state: "completed" } };
  await tell(asked, "running");
  await scrollTo(500);
  await tell([...asked, ["status", resolved], ["tool", ended]], "running");
  expect(host.textContent).toContain("Ran make");
  await scrollTo(0);
  expect(host.textContent).not.toContain("Ran make");
});

describe("steps behind a request that is answered elsewhere", () => {
  const asked: Events = [
    ...WORKING,
    ["approval", { approval_id: "a1", kind: "permission", detail: "make clean" }],
    ["tool", { tool_call_id: "t3", tool: "Bash", input: { command: "cargo" }, phase: "finished" }],
  ];
  const answered: Events = [
    ...asked,
    ["status", { status: "approval_resolved", approval_id: "a1", decision: "deny" }],
    ["status", { status: "turn_completed" }],
  ];
  const shown = () => ["Ran make", "Ran cargo"].filter((text) => host.textContent?.includes(text));

  test("stay open for whoever reads further up, and fold at the newest end", async () => {
    await tell(asked, "waiting");
    await scrollTo(500);
    await tell(answered, "idle");
    expect(shown()).toEqual(["Ran make", "Ran cargo"]);
    await pressHead(1);
    expect(shown()).toEqual(["Ran make"]);
    await scrollTo(0);
    expect(shown()).toEqual([]);
    await scrollTo(500);
    await pressHead(0);
    expect(shown()).toEqual(["Ran make"]);
  });

  test("stay open if the user had opened the whole run, and from then on are folded by themselves", async () => {
    await tell(WORKING, "running");
    await pressHead(0);
    await pressHead(0);
    await tell(asked, "waiting");
    await tell(answered, "idle");
    expect(shown()).toEqual(["Ran make", "Ran cargo"]);
    await pressHead(0);
    expect(shown()).toEqual(["Ran cargo"]);
  });
});

test.each<[string, Events, boolean]>([
  ["is over once it has ended", ANSWERED, false],
  [
    "goes on with a subagent in the background",
    [
      ...WORKING,
      ["tool", { ...AGENT, subagent: { id: "a1", background: true, state: "running" } }],
      ["status", { status: "turn_completed" }],
    ],
    true,
  ],
])("when the agent takes up another message, the run before %s", async (_name, events, live) => {
  await tell(events, "idle");
  await scrollTo(500);
  await tell(events, "running");
  expect(host.textContent?.includes("Processing")).toBe(live);
  expect(host.textContent?.includes("Ran make")).toBe(live);
});

test("a run isn’t in progress once the agent is idle, however long the log takes to tell its end", async () => {
  await tell(WORKING, "running");
  expect(host.textContent).toContain("Processing");
  await act(async () => void appendEvents(stores.events, "s1", eventsOf(WORKING)));
  const record = { session_id: "s1", state: "idle", last_seq: ANSWERED.length };
  await act(async () => stores.sessions.getState().upsertSessions([record]));
  expect(host.textContent).not.toContain("Processing");
});

test("a jump ends following, even if the list reports its newest end on the way", async () => {
  await tell(WORKING, "running");
  const key = stores.rows.getState().bySession.s1?.[0]?.key ?? "";
  await act(async () => handle.current?.scrollToKey(key));
  await reportScroll(10);
  await tell(ANSWERED, "idle");
  expect(host.textContent).toContain("Ran make");
});

test("the list follows again when the message being edited was replaced from elsewhere", async () => {
  await tell(WORKING, "running");
  for (const label of ["Fix it", "Edit"]) {
    await press(byRole("button", label));
  }
  expect(host.querySelector("textarea")).not.toBeNull();
  const replaced: Events = [
    ...WORKING,
    ["message", { role: "user", text: "Mend it" }],
    [
      "status",
      { status: "messages_superseded", superseded: { from_seq: 1, new_seq: 4, count: 3 } },
    ],
    ["status", { status: "turn_started" }],
    ["tool", { tool_call_id: "t2", tool: "Bash", input: { command: "mend" }, phase: "finished" }],
  ];
  await tell(replaced, "running");
  expect(host.querySelector("textarea")).toBeNull();
  expect(host.textContent).toContain("Ran mend");
  await tell([...replaced, ...ANSWERED.slice(WORKING.length)], "idle");
  expect(host.textContent).not.toContain("Ran mend");
});

test("a run that was unfolded stays open for whoever looks into another session, until the chat is closed", async () => {
  await tell(ANSWERED, "idle");
  const head = host.querySelector("[aria-expanded]");
  if (head) await press(head);
  expect(host.textContent).toContain("Ran make");
  await show("s2");
  expect(host.textContent).not.toContain("make");
  await show("s1");
  expect(host.textContent).toContain("Ran make");
  await leave();
  await show("s1");
  expect(host.textContent).not.toContain("Ran make");
});

test("an answer that was begun is still there when the chat is opened again", async () => {
  const question = { approval_id: "a1", kind: "question", question: "Which day?" };
  await tell([...WORKING, ["approval", question]], "waiting");
  const field = () => host.querySelector('[aria-label="Type your answer"]') as HTMLInputElement;
  await type(field(), "On Sunday");
  await leave();
  await show("s1");
  expect(field().value).toBe("On Sunday");
});

test("an answer's text stays the same piece of the page when it is finished", async () => {
  await tell(WORKING, "running");
  const answer = { messageId: "m1", text: "It is" };
  const write = (text: string) =>
    act(async () => {
      const entry = {
        turnId: "2",
        answers: keyed({ m1: { ...answer, text } }),
        thinking: keyed<never>(),
        order: ["m1"],
      };
      stores.streaming.setState({ bySession: keyed({ s1: entry }) });
    });
  await write("It is");
  await write("It is fixed.");
  const find = () =>
    [...host.querySelectorAll("*")].findLast((element) => element.textContent === "It is fixed.");
  const written = find();
  expect(written).toBeDefined();
  await act(async () => {
    stores.streaming.setState({ bySession: keyed() });
    await tell(ANSWERED, "idle");
  });
  expect(find()).toBe(written);
});

test("a row that can't be drawn leaves the others standing, and shows once it can", async () => {
  const reported = vi.spyOn(console, "error").mockImplementation(() => {});
  onTestFinished(() => reported.mockRestore());
  const plan = (title: string): Events[number] => [
    "plan",
    { plan_id: "p1", items: [{ id: "1", title, status: "pending" }] },
  ];
  await tell([...WORKING, plan("Look")], "running");
  await act(async () => {
    const rows = selectRows("s1")(stores.rows.getState()).map((row) =>
      row.kind === "plan" ? { ...row, items: [null as never] } : row,
    );
    setSessionRows(stores.rows, "s1", rows);
  });
  expect(host.textContent).toMatch(/Failed to load/);
  expect(host.textContent).toMatch(/Fix it/);

  await tell([...WORKING, plan("Look"), plan("Look closer")], "running");
  expect(host.textContent).toMatch(/Look closer/);
  expect(host.textContent).not.toMatch(/Failed to load/);
});

test("the button to the map gives way to a message that is being edited", async () => {
  await tell([...ANSWERED, ["message", { role: "user", text: "Thank you" }]], "idle");
  const map = () => host.querySelector('[aria-label="Conversation map"]');
  expect(map()?.textContent).toBe("2");
  for (const label of ["Thank you", "Edit"]) await press(byRole("button", label));
  expect(map()).toBeNull();
  await press(byRole("button", "Cancel"));
  expect(map()).not.toBeNull();
});
