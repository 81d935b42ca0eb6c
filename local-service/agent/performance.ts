/*
 * Turns a script into a lazy sequence of beats: log events, streamed pieces, command output, file
 * changes and requests. `perform` hands the steps one by one to `performStep`, whose helpers may
 * call `perform` again for nested steps, so groups, subagents and the follow-ups of requests all
 * come out as one flat stream. Control goes back to the driver at every beat, and what it passes
 * in again is the user's answers, which `ask` reads. Delays and file changes are only described
 * here; carrying them out is left to the driver.
 */
import { diffLines } from "diff";
import { fieldsOf } from "@/core/contract/outsideData";
import type { Random } from "../random";
import type { Payload } from "../sessions/sessionLog";
import { type Answers, makeRequest, type Request } from "./request";
import type { Ask, Delegation, Serving, Step, ToolStep, TurnScript } from "./turnScript";

/** One thing that happens in a turn, `ms` after the one before. */
export type Beat =
  | { kind: "event"; ms: number; type: string; payload: Payload }
  /** A piece of a text that streams; `text` is the whole so far. */
  | { kind: "piece"; ms: number; type: "message" | "thinking"; payload: Payload; text: string }
  /** Goes on when the user has answered all of them. */
  | { kind: "answers"; requests: readonly Request[] }
  /** A command writes something; nobody keeps it but those who watch. */
  | { kind: "output"; ms: number; payload: Payload; data: string }
  | FileBeat
  | { kind: "serve"; serving: Serving }
  | { kind: "steered"; text: string }
  | { kind: "end"; status: Payload }
  | { kind: "result"; payload: Payload }
  | { kind: "now" };

/** A file of the project changes: `from` gives way to `to`, or all of it where `from` is absent. */
export type FileBeat = { kind: "file"; path: string; from?: string; to: string | Buffer };

/**
 * What the driver gives to `next` matters only after an `answers` beat; `yield*` carries it down
 * to the `ask` that waits for it.
 */
export type Performance = Generator<Beat, void, Answers | undefined>;

/**
 * `parent` is the `tool_call_id` of the delegation that the steps belong to, `step` the `step_id`
 * of the group around them.
 */
type Setting = { parent?: string; step?: string };

const PIECE_LENGTH = 18;
const PIECE_MS = 70;
/** A running command writes in at most so many pieces. */
const OUTPUT_PIECES = 12;

/** Plays a script beat by beat. Whoever drives it decides how fast, and may leave off at any beat. */
export function* perform(script: TurnScript, random: Random, setting: Setting = {}): Performance {
  for (const step of script) yield* performStep(step, random, setting);
}

function* performStep(step: Step, random: Random, setting: Setting): Performance {
  const under = setting.parent === undefined ? {} : { parent_tool_use_id: setting.parent };
  const event = (type: string, payload: Payload, ms = 0): Beat => ({
    kind: "event",
    ms,
    type,
    payload,
  });

  switch (step.do) {
    case "think": {
      const message_id = random.id("thk");
      const duration_ms = step.ms ?? 2400;
      // The thought goes out three times under one `message_id`: in pieces, as a closing piece
      // marked `ended`, and as one event with the whole text. The pieces use up the duration, so
      // the other two follow at 0 ms.
      yield* stream("thinking", step.text, { message_id, ...under }, duration_ms);
      const payload = { message_id, ended: true, duration_ms, ...under };
      yield { kind: "piece", ms: 0, type: "thinking", payload, text: step.text };
      yield event("thinking", { message_id, text: step.text, duration_ms, ...under });
      return;
    }
    case "say": {
      const message_id = random.id("msg");
      const fields = { role: "assistant", message_id, ...under };
      // A text of 40 plain letters makes three pieces and 210 ms, which `stream` divides again
      // into 70 ms for each.
      const length = Math.ceil(step.text.length / PIECE_LENGTH) * PIECE_MS;
      yield* stream("message", step.text, fields, length);
      const attachments = step.attachments ? { attachments: step.attachments } : {};
      yield event("message", { ...fields, text: step.text, ...attachments });
      return;
    }
    case "tool":
      yield* callTool(step, random, setting);
      return;
    case "group": {
      const step_id = random.id("stp");
      const head = { step_id, title: step.title, title_source: step.source };
      yield event("step", { ...head, status: "running" });
      // Spreading the setting keeps the parent, so a tool call in a subagent's group carries both
      // ids. A group inside a group puts its own `step_id` in place of the outer one.
      yield* perform(step.steps, random, { ...setting, step: step_id });
      const told = { added: step.added ?? 0, removed: step.removed ?? 0 };
      // `added` decides: if the script gives it, the script's numbers stand, with 0 for a missing
      // `removed`. Otherwise the lines are counted from the steps.
      const changed = step.added === undefined ? countLines(step.steps) : told;
      yield event("step", { ...head, status: "completed", ...changed }, 100);
      return;
    }
    case "plan": {
      // Items are numbered from "1". An `id` in the item itself would win, since it is spread
      // later.
      const items = step.items.map((item, index) => ({ id: String(index + 1), ...item }));
      yield event("plan", { plan_id: step.plan, items, ...under }, 400);
      return;
    }
    case "ask":
      yield* ask([step], random, setting);
      return;
    case "askAll":
      yield* ask(step.asks, random, setting);
      return;
    case "delegate":
      yield* delegate(step, random);
      return;
    case "delegateAll":
      yield* sideBySide(step.delegations.map((one) => delegate(one, random)));
      return;
    case "event":
      yield event(step.type, { ...step.payload, ...under }, step.ms ?? 300);
      return;
    case "serve": {
      const { do: _, ...serving } = step;
      yield { kind: "serve", serving };
      return;
    }
    case "wait":
      yield event("", {}, step.ms);
      return;
    case "steered":
      yield { kind: "steered", text: step.text };
      return;
    case "end": {
      const reason = step.reason === undefined ? {} : { reason: step.reason };
      // This ends nothing by itself: a driver that goes on calling `next` would get the beats of
      // the steps that follow.
      yield { kind: "end", status: { status: step.status, ...reason } };
      return;
    }
    case "result":
      yield { kind: "result", payload: step.payload };
      return;
    case "now":
      yield { kind: "now" };
  }
}

/**
 * The steps of the subagent run under the id of this Task call. They get a fresh setting, so the
 * `step` of a surrounding group does not reach them.
 */
function* delegate(one: Delegation, random: Random): Performance {
  const tool_call_id = one.id ?? random.id("call");
  const subagent = {
    description: one.task,
    agent_type: one.agent,
    brief: one.brief,
    background: one.background ?? false,
  };
  const call = { tool_call_id, tool: "Task", input: { description: one.task } };
  const tell = (phase: string, ms: number, told: Payload): Beat => ({
    kind: "event",
    ms,
    type: "tool",
    payload: { ...call, phase, subagent: { ...subagent, ...told } },
  });
  yield tell("started", 500, { state: "running" });
  yield* perform(one.steps, random, { parent: tool_call_id });
  // A background delegation stays at `running` here: its steps have played, but no `finished`
  // event, summary or files follow.
  if (one.background) return;
  const files = one.files ? { files: one.files } : {};
  yield tell("finished", 400, { state: "completed", summary: one.summary, ...files });
}

/** A beat of each in turn. While one of them waits for an answer, all do. */
function* sideBySide(performances: readonly Performance[]): Performance {
  // Holds, for each performance still going, what its next call of `next` must receive. At first
  // that is undefined, which a generator that has not started ignores.
  const going = new Map<Performance, Answers | undefined>(
    performances.map((one) => [one, undefined]),
  );
  while (going.size > 0) {
    for (const [one, answers] of going) {
      const { done, value } = one.next(answers);
      // The driver's reply to this beat is kept for the performance that yielded it, so answers
      // never reach a neighbour. Setting a key that exists keeps its place in the map, and
      // deleting the current one does not disturb the loop.
      if (done) going.delete(one);
      else going.set(one, yield value);
    }
  }
}

function* ask(asks: readonly Ask[], random: Random, setting: Setting): Performance {
  const under = setting.parent === undefined ? {} : { parent_tool_use_id: setting.parent };
  // The requests are made before anything is yielded, because their ids are the keys under which
  // the answers come back.
  const requests = asks.map((asked) => makeRequest(asked, random, under));
  yield { kind: "event", ms: 300, type: "", payload: {} };
  const answers = yield { kind: "answers", requests };
  for (const { id, allowed, denied } of requests) {
    // Only the decision `deny` leads to `denied`; any other decision, or no answer for this id,
    // leads to `allowed`. Several requests are answered in one beat, so their follow-ups play
    // afterwards, in the order of the asks.
    const next = answers?.get(id)?.decision === "deny" ? denied : allowed;
    if (next) yield* perform(next, random, setting);
  }
}

function* callTool(step: ToolStep, random: Random, { parent, step: stepId }: Setting): Performance {
  const ms = step.ms ?? 900;
  const call: Payload = { tool_call_id: step.id ?? random.id("call"), tool: step.tool };
  if (stepId !== undefined) call.step_id = stepId;
  if (parent !== undefined) call.parent_tool_use_id = parent;
  if (step.path !== undefined) call.path = step.path;
  const begun = { ...call, input: step.input, phase: "started" };
  yield { kind: "event", ms: 200, type: "tool", payload: begun };
  // An open call stops at `started`: it gets no output, no end and no file changes.
  if (step.open) return;
  const ended: Payload = { ...call, phase: step.failed ? "failed" : "finished" };
  if (step.output !== undefined) ended.output = step.output;
  if (step.exitCode !== undefined) ended.exit_code = step.exitCode;
  const printed = printedBy(step);
  // A long call with output also reports its first line halfway. Take 6400 ms and three printed
  // pieces: `half` is 2, so two pieces come after 1600 ms each, then the halfway event at 0 ms,
  // the third piece after 3200 ms, and the end at 0 ms. A half without pieces leaves its 3200 ms
  // to the event that closes it, so the total stays the same.
  if (step.output !== undefined && ms > 1500) {
    const half = Math.ceil(printed.length / 2);
    const [first = ""] = step.output.split("\n");
    const halfway = { ...call, phase: "output", output: first };
    yield* print(call, printed.slice(0, half), ms / 2);
    yield { kind: "event", ms: half > 0 ? 0 : ms / 2, type: "tool", payload: halfway };
    yield* print(call, printed.slice(half), ms / 2);
    yield { kind: "event", ms: printed.length > half ? 0 : ms / 2, type: "tool", payload: ended };
  } else {
    yield* print(call, printed, ms);
    yield { kind: "event", ms: printed.length > 0 ? 0 : ms, type: "tool", payload: ended };
  }
  // Files change only after the call has finished, and a failed call leaves them alone.
  if (!step.failed) yield* changeFiles(step);
}

/** Whole lines, in a few pieces. */
function printedBy({ tool, prints, output = "" }: ToolStep): string[] {
  // Only Bash prints. `prints` replaces the output for those who watch, while the log still gets
  // `output`.
  const text = tool === "Bash" ? (prints ?? output) : "";
  const lines = text.split(/(?<=\n)/);
  // Thirty lines give a size of 3 and so ten pieces. Splitting an empty text still yields one
  // empty line, so the size is at least 1 and the loop below moves on; the filter then drops the
  // empty piece.
  const size = Math.ceil(lines.length / OUTPUT_PIECES);
  const pieces: string[] = [];
  for (let at = 0; at < lines.length; at += size) pieces.push(lines.slice(at, at + size).join(""));
  return pieces.filter((piece) => piece !== "");
}

function* print(payload: Payload, pieces: readonly string[], ms: number): Performance {
  // With no pieces the loop does not run, so the division by zero never happens and the caller has
  // to spend the time itself.
  for (const data of pieces) yield { kind: "output", ms: ms / pieces.length, payload, data };
}

/**
 * The call's own edit comes first, then the files in `makes`, which have no `from` and so are
 * written whole.
 */
function* changeFiles(step: ToolStep): Performance {
  const change = writtenBy(step);
  if (change) yield change;
  for (const [path, to] of Object.entries(step.makes ?? {})) yield { kind: "file", path, to };
}

/** What a call of Edit or Write does to its file. */
function writtenBy({ tool, input }: ToolStep): FileBeat | undefined {
  const { file_path, old_string, new_string, content } = fieldsOf(input);
  const path = String(file_path);
  if (tool === "Edit") {
    return { kind: "file", path, from: String(old_string), to: String(new_string) };
  }
  return tool === "Write" ? { kind: "file", path, to: String(content) } : undefined;
}

/**
 * Counts the Edit and Write calls directly among the steps, not those in nested groups or
 * follow-ups. Changing "a\n" to "b\nc\n" counts as two added and one removed; a Write has no
 * `from`, so all its lines count as added.
 */
function countLines(steps: TurnScript): { added: number; removed: number } {
  const changes = steps.flatMap((step) => (step.do === "tool" ? (writtenBy(step) ?? []) : []));
  const parts = changes.flatMap(({ from = "", to }) => diffLines(from, String(to)));
  const count = (side: "added" | "removed") =>
    parts.reduce((sum, part) => sum + (part[side] ? part.count : 0), 0);
  return { added: count("added"), removed: count("removed") };
}

function* stream(
  type: "message" | "thinking",
  text: string,
  payload: Payload,
  ms: number,
): Performance {
  const pieces = splitText(text);
  let whole = "";
  for (const piece of pieces) {
    whole += piece;
    const delta = { ...payload, text: piece, delta: true };
    // The payload carries only the new piece, while `text` grows: 40 letters give wholes of 18, 36
    // and 40. An empty text yields no beat at all.
    yield { kind: "piece", ms: ms / pieces.length, type, payload: delta, text: whole };
  }
}

/** Pieces of a few words. They never cut a character that takes two code units. */
function splitText(text: string): string[] {
  const letters = Array.from(text);
  const pieces: string[] = [];
  for (let start = 0; start < letters.length; start += PIECE_LENGTH) {
    pieces.push(letters.slice(start, start + PIECE_LENGTH).join(""));
  }
  return pieces;
}
