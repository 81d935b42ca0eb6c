import { createRandom } from "@local-service/random";
import type { SessionEvent } from "@/core/contract/session";
import { AgentStatusValues } from "@/core/contract/values/events";
import { FULL_EVENTS } from "./fullEvents";

/** Choices that a seed repeats. */
export type Dice = {
  /** A whole number from 0 up to, not including, `below`. */
  roll(below: number): number;
  chance(of: number): boolean;
  pick<T>(from: readonly T[]): T;
};

export function createDice(seed: number): Dice {
  const { next } = createRandom(seed);
  const roll = (below: number) => Math.floor(next() * below);
  return {
    roll,
    chance: (of) => next() < of,
    pick: (from) => from[roll(from.length)] as (typeof from)[number],
  };
}

type Payload = Record<string, unknown>;

class LogWriter {
  readonly events: SessionEvent[] = [];
  private time = Date.UTC(2026, 2, 2, 9);

  constructor(
    readonly dice: Dice,
    private readonly sessionId: string,
  ) {}

  get nextSeq(): number {
    return this.events.length + 1;
  }

  add(type: string, payload: Payload, extra: Partial<SessionEvent> = {}): void {
    this.time += this.dice.roll(2000);
    this.events.push({
      session_id: this.sessionId,
      seq: this.nextSeq,
      type,
      payload,
      created_at: new Date(this.time).toISOString(),
      ...extra,
    });
  }

  status(status: string, more: Payload = {}): void {
    this.add("status", { status, ...more });
  }
}

/** A short log for one case: type and payload of each event, one second apart, numbered from 1. */
export function eventsOf(
  entries: readonly (readonly [type: string, payload: Payload, extra?: Partial<SessionEvent>])[],
): SessionEvent[] {
  return entries.map(([type, payload, extra], index) => ({
    session_id: "s1",
    seq: index + 1,
    type,
    payload,
    created_at: new Date(Date.UTC(2026, 2, 2, 9, 0, index)).toISOString(),
    ...extra,
  }));
}

const WORDS =
  "the agent reads a file and finds that its test fails since one case was left out".split(" ");

function prose(dice: Dice, words: number): string {
  const out: string[] = [];
  for (let word = 0; word < words; word++) {
    const end = word % 60 === 59 ? ".\n\n" : word % 12 === 11 ? ". " : " ";
    out.push(dice.pick(WORDS), end);
  }
  return out.join("").trim();
}

export type SessionLogOptions = { seed?: number; events: number; sessionId?: string };

/** A log as an agent at work writes it: turns of thinking, steps with tool calls, and answers. */
export function sessionLog({ seed = 1, events, sessionId = "s1" }: SessionLogOptions) {
  const log = new LogWriter(createDice(seed), sessionId);
  for (let turn = 1; log.events.length < events; turn++) writeTurn(log, turn);
  return log.events.slice(0, events);
}

function writeTurn(log: LogWriter, turn: number): void {
  const { dice } = log;
  log.add("message", { role: "user", text: prose(dice, 30), clientMsgId: `c${turn}`, turn });
  log.status("turn_started", { turn });
  const steps = turn % 20 === 10 ? 100 : 3 + dice.roll(20);
  for (let step = 0; step < steps; step++) writeStep(log, `${turn}-${step}`);
  log.add("message", {
    role: "assistant",
    text: prose(dice, 100 + dice.roll(600)),
    message_id: `m${turn}`,
    turn,
  });
  log.status("turn_completed", { turn, timing: { duration_ms: 1000 + dice.roll(60_000) } });
}

function writeStep(log: LogWriter, id: string): void {
  const { dice } = log;
  log.add("thinking", {
    message_id: `th${id}`,
    text: prose(dice, 20 + dice.roll(60)),
    duration_ms: dice.roll(8000),
  });
  if (dice.chance(0.3)) {
    log.add("message", { role: "assistant", text: prose(dice, 30), message_id: `note${id}` });
  }
  const calls = 1 + dice.roll(3);
  for (let call = 0; call < calls; call++) {
    const tool = { tool_call_id: `t${id}-${call}`, tool: "Bash", step_id: `st${id}` };
    const path = `src/part${dice.roll(200)}.ts`;
    log.add("tool", { ...tool, phase: "started", input: { command: `cat ${path}` }, path });
    log.add("tool", { ...tool, phase: "output", output: prose(dice, 40 + dice.roll(200)) });
    log.add("tool", { ...tool, phase: "finished", exit_code: 0 });
  }
  const title = dice.chance(0.2) ? AFTER_PROGRAMS : { title: prose(dice, 5) };
  log.add("step", { step_id: `st${id}`, status: "completed", ...title });
}

/** How the service titles a step that nobody named. */
const AFTER_PROGRAMS = { title: "运行 cat", title_source: "tool_summary" };

/** A turn under way in which each call writes a file of 4 KB from the shell. */
export function writingTurn(calls: number): SessionEvent[] {
  const log = new LogWriter(createDice(1), "s1");
  log.status("turn_started");
  for (let call = 0; call < calls; call++) {
    const tool = { tool_call_id: `t${call}`, tool: "Bash", step_id: `st${call}` };
    const command = `cat > part${call}.txt <<'EOF'\n${prose(log.dice, 800)}\nEOF`;
    log.add("tool", { ...tool, phase: "started", input: { command } });
    log.add("step", { step_id: tool.step_id, status: "running", ...AFTER_PROGRAMS });
    log.add("tool", { ...tool, phase: "finished", exit_code: 0 });
  }
  return log.events;
}

/**
 * A log in which the user steers, and edits earlier messages, while calls, requests and subagents in
 * the background are open: much of it ends only in a part that an edit discards later.
 */
export function editedLog({ seed = 1, events, sessionId = "s1" }: SessionLogOptions) {
  const log = new LogWriter(createDice(seed), sessionId);
  const { dice } = log;
  let messages: number[] = [];
  /** What has begun, by the event at which it did, and how it will end. */
  let open: { seq: number; end: () => void }[] = [];
  let subagents: number[] = [];
  let run = 0;
  let works = false;

  const add = (type: string, payload: Payload) => log.add(type, payload, { run_id: `r${run}` });
  const end = (payload: Payload) => {
    add("status", payload);
    works = false;
  };
  const say = () => {
    messages.push(log.nextSeq);
    log.add("message", { role: "user", text: `Message ${log.nextSeq}` });
    if (works) end({ status: "turn_stopped", reason: "steered" });
    run++;
    add("status", { status: "turn_started" });
    works = true;
  };
  const edit = () => {
    if (works) end({ status: "turn_stopped", reason: "user_stopped" });
    const from = dice.pick(messages);
    const superseded = { from_seq: from, new_seq: log.nextSeq + 1, count: 1 };
    log.status("messages_superseded", { superseded });
    messages = messages.filter((seq) => seq < from);
    subagents = subagents.filter((seq) => seq < from);
    open = open.filter(({ seq }) => seq < from);
    say();
  };
  const inSubagent = (): Payload =>
    subagents.length > 0 && dice.chance(0.4)
      ? { parent_tool_use_id: `t${dice.pick(subagents)}` }
      : {};
  const call = () => {
    const seq = log.nextSeq;
    const about = { tool_call_id: `t${seq}`, step_id: `st${seq}`, tool: "Bash", ...inSubagent() };
    const background = dice.chance(0.7);
    const isSubagent = dice.chance(0.4);
    const subagent = (state: string) => isSubagent && { subagent: { background, state } };
    if (isSubagent) subagents.push(seq);
    add("tool", { ...about, phase: "started", ...subagent("running") });
    const finish = () => {
      add("tool", { ...about, phase: "finished", output: "Done", ...subagent("completed") });
      add("step", { step_id: about.step_id, status: "completed" });
    };
    open.push({ seq, end: finish });
  };
  const ask = () => {
    const seq = log.nextSeq;
    const approval_id = `a${seq}`;
    add("approval", { approval_id, ...inSubagent() });
    const allow = () => log.status("approval_resolved", { approval_id, decision: "allow" });
    open.push({ seq, end: allow });
  };
  const endOne = () => open.splice(dice.roll(open.length), 1)[0]?.end();

  say();
  while (log.events.length < events) {
    if (!works) dice.pick([say, say, endOne, edit])();
    else if (dice.chance(0.1)) end(dice.pick(TURN_ENDS));
    else dice.pick([call, call, call, ask, ask, endOne, endOne, endOne, say, edit])();
  }
  return log.events;
}

/**
 * A log that holds everything a session may hold, in an order that no sound agent would write: ids
 * are few, so that events keep meeting earlier ones, and what belongs together comes apart.
 */
export function disorderedLog({ seed = 1, events, sessionId = "s1" }: SessionLogOptions) {
  const log = new LogWriter(createDice(seed), sessionId);
  while (log.events.length < events) log.dice.pick(DISORDER)(log);
  return log.events.slice(0, events);
}

/** Hands a log over in pieces of at most so many events; some of them begin with events that came before. */
export function* inPieces(log: readonly SessionEvent[], seed: number, most: number) {
  const dice = createDice(seed);
  for (let from = 0; from < log.length; ) {
    const to = from + 1 + dice.roll(most);
    const repeated = dice.chance(0.2) ? dice.roll(30) : 0;
    yield log.slice(Math.max(0, from - repeated), to);
    from = to;
  }
}

const some = (log: LogWriter, name: string, of = 6) => `${name}${log.dice.roll(of)}`;
const maybe = (log: LogWriter, field: string, value: unknown, of = 0.3): Payload =>
  log.dice.chance(of) ? { [field]: value } : {};
/** Ids grow with the log, so that calls come to an end and new ones begin. */
const call = (log: LogWriter) => `t${Math.floor(log.nextSeq / 60)}-${log.dice.roll(8)}`;
const earlier = (log: LogWriter) => 1 + log.dice.roll(log.nextSeq);
const latestOf = (log: LogWriter, status: string) =>
  log.events.findLast((event) => event.payload.status === status)?.seq ?? earlier(log);

const TURN_ENDS: readonly Payload[] = [
  { status: "turn_completed", timing: { duration_ms: 4000 }, sources: [{ url: "a" }] },
  { status: "turn_completed" },
  { status: "turn_stopped", reason: "steered" },
  { status: "turn_stopped", reason: "helper_offline" },
  { status: "turn_stopped", reason: "runner_upgrade" },
  { status: "turn_stopped" },
  { status: "run_interrupted", reason: "runner_upgrade" },
  { status: "run_interrupted", reason: "lost" },
  { status: "run_failed" },
];

const userMessage = (log: LogWriter) => {
  const id = log.dice.chance(0.2) ? some(log, "wb_auto_resume_") : `c${earlier(log)}`;
  log.add("message", {
    role: "user",
    text: log.dice.pick(["Go on", "", "<command-name>/help</command-name>", "See the picture"]),
    ...maybe(log, "clientMsgId", id, 0.8),
    ...maybe(log, "attachments", [{ ref: "att_1", kind: "image", name: "a.png", size: 3 }]),
    ...maybe(log, "delivery_state", "awaiting_plan"),
    ...maybe(log, "trigger", "timer", 0.1),
  });
};

const assistantMessage = (log: LogWriter) =>
  log.add("message", {
    role: "assistant",
    text: log.dice.chance(0.1) ? "" : prose(log.dice, log.dice.roll(500)),
    ...maybe(log, "message_id", `m${earlier(log)}`, 0.8),
    ...maybe(log, "parent_tool_use_id", call(log), 0.2),
    ...maybe(log, "attachments", [{ ref: "att_2", kind: "attached_file" }], 0.1),
  });

const tool = (log: LogWriter) =>
  log.add("tool", {
    tool_call_id: call(log),
    tool: log.dice.pick(["Bash", "Bash", "Edit", "Task", "session_spawn"]),
    phase: log.dice.pick(["started", "output", "finished", "failed"]),
    ...maybe(log, "input", { command: "bash -lc 'cd app && git status'" }),
    ...maybe(log, "output", JSON.stringify({ answers: { "Which one?": some(log, "answer") } })),
    ...maybe(log, "path", some(log, "src/file")),
    ...maybe(log, "step_id", some(log, "st")),
    ...maybe(log, "parent_tool_use_id", call(log), 0.2),
    ...maybe(log, "subagent", { background: true, state: "running" }, 0.1),
  });

const thinking = (log: LogWriter) =>
  log.add("thinking", {
    message_id: some(log, "th"),
    text: log.dice.chance(0.2) ? " " : "Let me see",
    ...maybe(log, "duration_ms", log.dice.roll(5000), 0.8),
    ...maybe(log, "parent_tool_use_id", call(log), 0.2),
  });

const schedule = (name: string) => (log: LogWriter) =>
  log.status(name, { [name]: { task_id: some(log, "task"), name: some(log, "name") } });

const full = (log: LogWriter) => log.add(...log.dice.pick(FULL_EVENTS));

const DISORDER: readonly ((log: LogWriter) => void)[] = [
  userMessage,
  userMessage,
  assistantMessage,
  assistantMessage,
  tool,
  tool,
  tool,
  tool,
  thinking,
  thinking,
  full,
  full,
  full,
  full,
  (log) => log.status(log.dice.pick(AgentStatusValues)),
  (log) => log.status("turn_started", { turn: earlier(log) }),
  (log) => log.status("turn_started"),
  (log) => log.add("status", log.dice.pick(TURN_ENDS)),
  (log) => log.add("status", log.dice.pick(TURN_ENDS)),
  (log) =>
    log.add("step", {
      step_id: some(log, "st"),
      title: log.dice.pick(["运行 bash", "运行 git · 运行 make", "Tidy up"]),
      title_source: log.dice.pick(["tool_summary", "agent"]),
      status: some(log, "state"),
    }),
  (log) =>
    log.add("plan", {
      plan_id: some(log, "p"),
      items: [{ text: some(log, "item") }],
      ...maybe(log, "source_tool_call_id", call(log)),
      ...maybe(log, "parent_tool_use_id", call(log), 0.2),
    }),
  (log) =>
    log.add("approval", {
      approval_id: some(log, "a", 1 + Math.floor(log.nextSeq / 20)),
      kind: log.dice.pick(["permission", "question", "question", "desktop_help"]),
      question: "Which one?",
      ...maybe(log, "tool_call_id", call(log), 0.6),
      ...maybe(log, "parent_tool_use_id", call(log)),
    }),
  (log) =>
    log.status("approval_resolved", {
      approval_id: some(log, "a", 1 + Math.floor(log.nextSeq / 20)),
      ...maybe(log, "decision", log.dice.pick(["allow", "deny", "answer"]), 0.7),
      ...maybe(log, "approval_scope", log.dice.pick(["once", "session"]), 0.7),
      ...maybe(log, "answered_by", log.dice.pick(["runner", "u1"])),
    }),
  (log) => log.status("subagents_settled", { subagent_ids: [call(log)] }),
  (log) =>
    log.status("plan_gate", {
      plan_gate: {
        state: log.dice.pick(["open", "cleared", "canceled"]),
        ...maybe(log, "clientMsgId", `c${earlier(log)}`, 0.7),
        ...maybe(log, "seq", earlier(log)),
        ...maybe(log, "cancel_reason", "expired"),
      },
    }),
  (log) =>
    log.status("model_switched", {
      model_switch: {
        from: { model: some(log, "model", 2) },
        to: { model: some(log, "model", 2), src: "user_subscription", gid: "g1" },
        reason: log.dice.pick(["user", "auto_fallback"]),
      },
    }),
  (log) =>
    log.status("session_regrouped", {
      regroup: {
        kind: "moved_run",
        to_group: "p1",
        ...maybe(log, "undo_of_seq", latestOf(log, "session_regrouped")),
      },
    }),
  (log) =>
    log.status("timer_event", {
      timer_event: { task_id: some(log, "task"), action: log.dice.pick(["created", "expiring"]) },
    }),
  schedule("schedule_draft"),
  schedule("schedule_updated"),
  schedule("schedule_deleted"),
  (log) =>
    log.status("egress_guard", {
      egress_guard: { kind: "blocked", targets: [], ...maybe(log, "notice_id", some(log, "n")) },
    }),
  (log) =>
    log.status("environment_waiting", {
      environment_wait: { state: log.dice.pick(["waiting", "recovered"]) },
    }),
  (log) => log.status("desktop_control_ended", { desktop_control: { duration_seconds: 90 } }),
  (log) => {
    const codes = [
      "runner_upgrading",
      "runner_upgrading",
      "quota_exhausted",
      "credential_missing",
      "environment_unresponsive",
      "too_many_attachments",
    ];
    do log.add("error", { code: log.dice.pick(codes) });
    while (log.dice.chance(0.4));
  },
  (log) => {
    // Rarely, since an edit takes much of what came before with it.
    if (!log.dice.chance(0.15)) return;
    const from = Math.max(1, log.nextSeq - log.dice.roll(40));
    const to = Math.max(from, log.nextSeq + log.dice.pick([-1, -1, 1, 2, 5]));
    log.status("messages_superseded", {
      superseded: { from_seq: from, new_seq: to, count: to - from },
    });
  },
];
