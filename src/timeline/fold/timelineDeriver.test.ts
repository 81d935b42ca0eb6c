import { eventsOf } from "@testing/sessionLog";
import { describe, expect, it } from "vitest";
import type { FoldItem } from "./foldItem";
import { TimelineDeriver, type TimelineDeriverOptions } from "./timelineDeriver";

type Entry = Parameters<typeof eventsOf>[0][number];

const user = (text = "Hello"): Entry => ["message", { role: "user", text }];
const answer = (text: string, more = {}): Entry => [
  "message",
  { role: "assistant", text, ...more },
];
const status = (name: string, more = {}): Entry => ["status", { status: name, ...more }];
const tool = (id: string, more = {}): Entry => ["tool", { tool_call_id: id, ...more }];
const START = status("turn_started");
const END = status("turn_completed");

function derive(entries: Entry[], options?: TimelineDeriverOptions): TimelineDeriver {
  const deriver = new TimelineDeriver(options);
  deriver.append(eventsOf(entries));
  return deriver;
}

const find = <Kind extends FoldItem["kind"]>(items: readonly FoldItem[], kind: Kind) =>
  items.filter((item) => item.kind === kind) as Extract<FoldItem, { kind: Kind }>[];

describe("blocks", () => {
  it.each<[string, Entry[], number[]]>([
    ["a message between turns begins one", [user(), START, END, user(), START], [1, 4]],
    ["a message during a turn doesn't", [user(), START, user(), END], [1]],
    [
      "a hidden message doesn't",
      [user(), START, END, ["message", { role: "user", auto_resume: true }]],
      [1],
    ],
    ["a second start of a turn does", [START, END, START], [1, 3]],
    ["work reported ahead of its turn goes with it", [START, END, tool("t"), START], [1, 3]],
    ["steps alone don't", [START, END, ["step", { step_id: "s" }], START], [1, 4]],
  ])("%s", (_name, entries, firstSeqs) => {
    expect(derive(entries).blocks.map((block) => block.firstSeq)).toEqual(firstSeqs);
  });

  it("are folded again only where late news of a tool call reaches", () => {
    const turns = [user(), START, tool("t1"), END, user(), START, END, user(), START, END];
    const log = eventsOf([...turns, user(), tool("t1", { phase: "finished" })]);
    const deriver = new TimelineDeriver();
    deriver.append(log.slice(0, -1));
    const before = deriver.blocks;
    deriver.append(log.slice(-1));
    expect(deriver.blocks.map((block, at) => block === before[at])).toEqual([
      false,
      true,
      true,
      false,
    ]);
    expect(deriver.lastFolded).toBe(2);
    expect(find(deriver.items, "tool")[0]?.tool.phase).toBe("finished");
  });
});

describe("an edit", () => {
  const marker = (from: number, to: number) =>
    status("messages_superseded", { superseded: { from_seq: from, new_seq: to, count: 1 } });

  it.each<[string, Entry[], string[]]>([
    ["told after its message", [user("old"), user("new"), marker(1, 2)], ["sup3", "s2"]],
    ["told before its message", [user("old"), marker(1, 3), user("new")], ["sup2", "s3"]],
    ["told while its message is missing", [user("old"), marker(1, 3)], ["sup2"]],
  ])("%s", (_name, entries, keys) => {
    const log = eventsOf(entries);
    const live = new TimelineDeriver();
    for (const event of log) live.append([event]);
    for (const { items } of [live, derive(entries)]) {
      expect(items.map((item) => item.key)).toEqual(keys);
      const message = find(items, "user")[0];
      if (message) expect(message.edited).toBe(true);
    }
  });

  it("of a steering message brings back no request that it ended, nor goes on with its turn", () => {
    const { items } = derive([
      user(),
      START,
      tool("t", { path: "a.ts", phase: "started" }),
      ["approval", { approval_id: "a" }],
      user("steers"),
      status("turn_stopped", { reason: "steered" }),
      START,
      tool("t", { phase: "finished", output: "Done" }),
      tool("discarded"),
      status("turn_stopped", { reason: "user_stopped" }),
      marker(5, 12),
      user("edited"),
      START,
      tool("u", { path: "b.ts" }),
      END,
    ]);
    expect(items).toMatchObject([
      { kind: "user" },
      { kind: "turn", end: "steer" },
      { kind: "tool", tool: { phase: "finished", output: "Done" } },
      { kind: "approval", resolved: true, voided: true },
      { kind: "superseded" },
      { kind: "user", text: "edited" },
      { kind: "turn", end: "done" },
      { kind: "tool" },
      { kind: "result", files: ["b.ts"] },
    ]);
    expect(find(items, "turn")[1]?.continued).toBeUndefined();
  });

  it("known from the history hides events without folding anything anew", () => {
    const log = eventsOf([user(), START, END, user("old"), user("new"), marker(4, 5)]);
    const deriver = new TimelineDeriver();
    deriver.append(log.slice(0, 3));
    const [first] = deriver.blocks;
    deriver.append(
      log.slice(3).map((event) => (event.seq === 4 ? { ...event, superseded_by_seq: 5 } : event)),
    );
    expect(deriver.blocks[0]).toBe(first);
    expect(find(deriver.items, "user").map((item) => item.text)).toEqual(["Hello", "new"]);
  });
});

describe("a turn", () => {
  it("that was steered goes on: one result for both runs, measured from the first start", () => {
    const { items } = derive([
      user(),
      START,
      answer("See https://github.com/o/r/pull/1"),
      tool("t", { path: "a.ts" }),
      status("turn_stopped", { reason: "steered" }),
      START,
      tool("t", { path: "b.ts" }),
      status("turn_completed", { timing: { duration_ms: 5 } }),
    ]);
    const [first, second] = find(items, "turn");
    expect(first).toMatchObject({ end: "steer" });
    expect(second).toMatchObject({ continued: true, at: first?.at, end: "done" });
    expect(second?.durationMs).toBeUndefined();
    expect(find(items, "result")[0]).toMatchObject({
      files: ["a.ts", "b.ts"],
      prLinks: ["https://github.com/o/r/pull/1"],
      durationMs: 6000,
    });
    expect(find(items, "notice")).toEqual([]);
  });

  it("keeps its first end", () => {
    const { items } = derive([START, END, status("run_failed")]);
    expect(find(items, "turn")[0]?.end).toBe("done");
    expect(find(items, "notice")[0]?.tone).toBe("danger");
  });

  it("of a fork begins behind a divider, shown once", () => {
    const { items } = derive([user(), START, END, user(), START, END], { forkLastSeq: 3 });
    expect(items.map((item) => item.kind).indexOf("divider")).toBe(3);
    expect(find(items, "divider")).toHaveLength(1);
  });
});

describe("an approval", () => {
  const asked = (more = {}): Entry => ["approval", { approval_id: "a", ...more }];
  const resolved = (more = {}): Entry =>
    status("approval_resolved", { approval_id: "a", decision: "allow", ...more });
  const only = (entries: Entry[]) => find(derive(entries).items, "approval")[0];

  it.each<[string, Entry[], object]>([
    ["ends with its turn", [START, asked(), END], { resolved: true, voided: true }],
    [
      "of a subagent outlives the turn",
      [asked({ parent_tool_use_id: "t" }), END],
      { resolved: false },
    ],
    [
      "answered after its turn isn't void any more",
      [asked(), END, resolved()],
      { decision: "allow" },
    ],
    ["allowed by a rule", [asked(), resolved({ answered_by: "runner" })], { auto: true }],
    [
      "asks a question whose answer comes with the tool's output",
      [
        asked({ kind: "question", question: "Which?", tool_call_id: "t" }),
        user(),
        tool("t", { output: '{"answers":{"Which?":["A","B"]}}' }),
      ],
      { answer: "A、B" },
    ],
  ])("%s", (_name, entries, fields) => {
    const item = only(entries);
    expect(item).toMatchObject(fields);
    if (!("voided" in fields)) expect(item?.voided).toBeUndefined();
  });

  it("counts as allowed by a rule when the answer came faster than a person can give it", () => {
    const log = (ms: number) => {
      const [ask, allow] = eventsOf([asked(), resolved({ approval_scope: "session" })]);
      const at = new Date(Date.parse(ask?.created_at ?? "") + ms).toISOString();
      const deriver = new TimelineDeriver();
      if (ask && allow) deriver.append([ask, { ...allow, created_at: at }]);
      return find(deriver.items, "approval")[0]?.auto;
    };
    expect([log(600), log(700)]).toEqual([true, undefined]);
  });
});

describe("notices", () => {
  const error = (code: string, message?: string): Entry => ["error", { code, message }];
  const link = "https://github.com/settings/installations";

  it.each<[string, Entry[], object[]]>([
    ["of an update end with the next event", [error("runner_upgrading"), user()], []],
    [
      "of an update don't repeat",
      [error("runner_upgrading"), error("runner_upgrading")],
      [{ key: "s2" }],
    ],
    [
      "of a used-up quota give way to a switch of model",
      [
        error("quota_exhausted"),
        status("model_switched", { model_switch: { to: { model: "m" }, reason: "auto_fallback" } }),
      ],
      [],
    ],
    [
      "of a wait end with it",
      [
        status("environment_waiting", { environment_wait: { state: "waiting" } }),
        status("environment_waiting", { environment_wait: { state: "recovered" } }),
      ],
      [{ key: "s2", icon: "info" }],
    ],
    [
      "about one thing show the latest",
      [1, 2].map(() => status("egress_guard", { egress_guard: { notice_id: "n", targets: [] } })),
      [{ key: "eg-n" }],
    ],
    [
      "with a link offer it as a button",
      [error("github_no_repo_access", `Give access first（${link}）`)],
      [{ text: "Give access first", action: { url: link } }],
    ],
    [
      "of an error say what the service said, or what its code means",
      [
        error("quota_exhausted", "No tokens left"),
        error("quota_exhausted", ""),
        error("subscription_inactive"),
        error("RATE_LIMITED"),
        error("rate_limited"),
        error("too_many_attachments", "attachments > 10"),
        error("odd", ""),
      ],
      [
        { text: "No tokens left" },
        { msg: { en: "Model usage limit reached" } },
        { msg: { en: "Subscription inactive" } },
        { msg: { en: "Too many requests. Try again later" } },
        { msg: { en: "Too many requests. Try again later" } },
        { msg: { en: "Up to 10 attachments per message" } },
        { msg: { en: "Something went wrong" }, code: "odd" },
      ],
    ],
  ])("%s", (_name, entries, notices) => {
    const found = find(derive(entries).items, "notice");
    expect(found).toMatchObject(notices);
    expect(found).toHaveLength(notices.length);
  });
});
