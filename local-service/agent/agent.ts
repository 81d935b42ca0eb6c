import type { ToolOutputRef } from "@/core/contract/frames";
import { fieldsOf } from "@/core/contract/outsideData";
import type { SendReply, Session } from "@/core/contract/session";
import { isoTime, type ServiceClock } from "../clock";
import type { Random } from "../random";
import { queueEvent } from "../realtime/connection";
import { ServiceError } from "../serviceError";
import type { ServiceSession, WaitingMessage } from "../sessions/serviceSession";
import type { EventExtras, Payload } from "../sessions/sessionLog";
import type { Sessions } from "../sessions/sessions";
import type { ToolOutputs } from "../toolOutputs/toolOutputs";
import { chooseScript } from "./chooseScript";
import { type Beat, type Performance, perform } from "./performance";
import type { ProjectWork } from "./projectWork";
import { type Answers, isCommand, type Request } from "./request";
import { quotaExhausted } from "./steps";
import type { Chapter } from "./story";
import type { ApprovalAnswer, EventStep, TurnScript } from "./turnScript";
import { titleOf, type UserMessage, userPayload } from "./userMessage";

/** A turn that is under way. */
type Run = {
  session: ServiceSession;
  turn: number;
  runId: string;
  beats: Performance;
  startedAt: number;
  timer?: unknown;
  /** The time that a turn of the past has reached; none once it happens now. */
  past?: number;
  /** The calls of subagents that the user has ended: what their script still holds is passed over. */
  stopped: Set<unknown>;
  /** What the script adds to the turn's end, such as its sources. */
  result?: Payload;
  /** What the turn asked for last: it waits as long as one of them is open. */
  asked?: { open: Map<string, Request>; answers: Map<string, ApprovalAnswer> };
};

/** What a recorded answer to a question took. */
const ANSWER_MS = 20_000;
/** Work of the past took this much longer than anybody would watch in a demonstration. */
const PAST_STRETCH = 6;

/** What a session's context holds grows with its log, until older parts of it are left out. */
const TOKENS_PER_EVENT = 2100;
const FULLEST_CONTEXT = 168_000;

/**
 * How long the queue rests after the user has stopped a turn. An edit stops the turn too before it
 * comes, and would discard a message that had begun meanwhile.
 */
const REST_MS = 2000;

/** What comes of a turn that nothing pays for. */
const unpaidTurn = (code: string): TurnScript => [
  code === "quota_exhausted" ? quotaExhausted : { do: "event", type: "error", payload: { code } },
  { do: "end", status: "run_failed" },
];

const OUTCOMES: Record<string, string> = {
  turn_completed: "completed",
  turn_stopped: "stopped",
  run_interrupted: "interrupted",
  run_failed: "failed",
};

/** Takes messages and works on them, each session's one after another. */
export class Agent {
  private readonly runs = new Map<ServiceSession, Run>();
  private readonly turns = new Map<ServiceSession, number>();
  /** Every approval that was asked for, open or not. */
  private readonly approvals = new Map<string, ServiceSession>();
  /** Sessions in which the user has allowed commands once and for all. */
  private readonly trusted = new Set<ServiceSession>();
  private hold?: { after: string; runs: Run[] };

  constructor(
    private readonly clock: ServiceClock,
    private readonly random: Random,
    private readonly sessions: Sessions,
    private readonly projectWork: ProjectWork,
    private readonly toolOutputs: ToolOutputs,
    private readonly whyUnpaid: (session: ServiceSession) => string | undefined,
    /** 1 is a human pace, 0 as fast as timers go. */
    private readonly pace: number,
  ) {}

  send(session: ServiceSession, message: UserMessage, delivery?: "queue" | "steer"): SendReply {
    const run = this.runs.get(session);
    if (!run && session.queue.length === 0) {
      this.begin(session, message);
      return { queued: false, delivery_state: "delivered" };
    }
    if (run && delivery === "steer") {
      this.steer(run, message);
      return { queued: false, delivery: "steer", delivery_state: "delivered" };
    }
    const clientMsgId = message.clientMsgId ?? this.random.id("msg");
    session.queue.push({ ...message, clientMsgId, state: "active" });
    this.showQueue(session);
    this.takeNext(session);
    return { queued: true, delivery: "queue", delivery_state: "delivered" };
  }

  /** Has the agent do just this, whatever the message says. */
  perform(session: ServiceSession, message: UserMessage, script: TurnScript): void {
    this.say(session, message);
    this.start(session, script);
  }

  /** Hands a message of the queue to the agent now. */
  steerQueued(session: ServiceSession, clientMsgId: string): void {
    const { state: _, ...message } = this.withdraw(session, clientMsgId);
    const run = this.runs.get(session);
    if (run) this.steer(run, message);
    else this.begin(session, message);
  }

  /** Takes a message out of the queue, unless the agent was faster. */
  withdraw(session: ServiceSession, clientMsgId: string): WaitingMessage {
    const at = session.queue.findIndex((message) => message.clientMsgId === clientMsgId);
    const [message] = at < 0 ? [] : session.queue.splice(at, 1);
    if (!message) throw new ServiceError("NOT_FOUND");
    this.showQueue(session);
    return message;
  }

  /** Turns stand still behind their next event of this type, until the returned function is called. */
  holdAfter(type: string): () => void {
    const runs: Run[] = [];
    this.hold = { after: type, runs };
    return () => {
      this.hold = undefined;
      for (const run of runs.splice(0)) {
        if (this.runs.get(run.session) === run) this.play(run, run.beats.next());
      }
    };
  }

  /** Holds back what waits in the queue, or lets it go on. */
  pauseQueue(session: ServiceSession, paused: boolean): void {
    for (const message of session.queue) message.state = paused ? "paused" : "active";
    this.showQueue(session);
    this.takeNext(session);
  }

  /** Begins what was held for the plan, if the session no longer has to wait. */
  goOn(session: ServiceSession): void {
    this.takeNext(session);
  }

  /** Puts a message in the place of an earlier one, whose files it keeps, and of all that came after it. */
  edit(session: ServiceSession, seq: number, message: UserMessage): SendReply {
    if (this.runs.has(session)) throw new ServiceError("CONFLICT");
    const attachments = session.log.attachmentsOf(seq);
    this.replace(session, seq, "told_before", () => this.say(session, { ...message, attachments }));
    this.start(session, this.scriptFor(session, message));
    return { queued: false, delivery_state: "delivered" };
  }

  stop(session: ServiceSession): void {
    const run = this.runs.get(session);
    if (run) this.finish(run, { status: "turn_stopped", reason: "user_stopped" });
  }

  /** Ends one subagent; the turn that started it goes on. */
  stopSubagent(session: ServiceSession, callId: string): void {
    const told = session.log.toolCall(callId);
    if (!told) throw new ServiceError("NOT_FOUND");
    const run = this.runs.get(session);
    if (!run || told.phase !== "started") {
      throw new ServiceError("CONFLICT", { reason: "not_running" });
    }
    run.stopped.add(callId);
    const subagent = { ...fieldsOf(told.subagent), state: "stopped" };
    this.log(run, "tool", { ...told, phase: "finished", subagent });
  }

  answer(userId: string, approvalId: string, answer: ApprovalAnswer): void {
    const session = this.approvals.get(approvalId);
    if (session?.ownerId !== userId || session.state === "deleted") {
      throw new ServiceError("NOT_FOUND");
    }
    const run = this.runs.get(session);
    const request = run?.asked?.open.get(approvalId);
    if (!run?.asked || !request) throw new ServiceError("CONFLICT");
    if (answer.decision === "allow" && answer.scope === "session") this.trusted.add(session);
    this.resolve(run, request, answer);
    if (run.asked.open.size > 0) return;
    this.sessions.change(session, { state: "running" });
    this.play(run, run.beats.next(run.asked.answers));
  }

  /**
   * Writes a chapter of a session's past, beginning at `at`, and returns when it ended. A script that
   * asks without a recorded answer, or says "now", goes on from there as a turn of the present.
   */
  recall(session: ServiceSession, at: number, chapter: Chapter): number {
    let time = at;
    const write = (steps: readonly EventStep[] = []) => {
      for (const { type, payload, ms = 1000 } of steps) {
        time += ms;
        this.sessions.append(session, type, payload, { created_at: isoTime(time) });
      }
    };
    const say = () => this.say(session, chapter, time);
    if (chapter.edits) this.replace(session, session.log.lastQuestion, chapter.edits, say, time);
    else say();
    write(chapter.before);
    this.start(session, chapter.script, time);
    if (this.runs.has(session)) return this.clock.wall();
    time = session.log.lastTime;
    write(chapter.after);
    return time;
  }

  /** The agent breaks off and goes on with the message. */
  private steer(run: Run, message: UserMessage): void {
    const { session } = run;
    // They came before the message.
    this.logPartials(run);
    this.say(session, message);
    this.end(run, { status: "turn_stopped", reason: "steered" });
    this.start(session, this.scriptFor(session, message));
  }

  private begin(session: ServiceSession, message: UserMessage): void {
    this.say(session, message);
    this.start(session, this.scriptFor(session, message));
  }

  private scriptFor(session: ServiceSession, { text }: UserMessage): TurnScript {
    const unpaid = this.whyUnpaid(session);
    if (unpaid) return unpaidTurn(unpaid);
    return session.scriptFor?.(text) ?? chooseScript(text, this.random);
  }

  private say(session: ServiceSession, message: UserMessage, past?: number): void {
    if (!session.record.title) session.change({ title: titleOf(message.text) });
    const extras: EventExtras = past === undefined ? {} : { created_at: isoTime(past) };
    if (message.clientMsgId !== undefined) extras.clientMsgId = message.clientMsgId;
    this.sessions.append(session, "message", userPayload(message, this.random), extras);
  }

  private replace(
    session: ServiceSession,
    from: number,
    told: Chapter["edits"],
    say: () => void,
    past = this.clock.wall(),
  ): void {
    const count = session.log.countMessages(from);
    const mark = (new_seq: number) => {
      const superseded = { from_seq: from, new_seq, count };
      const payload = { status: "messages_superseded", superseded };
      this.sessions.append(session, "status", payload, { created_at: isoTime(past) });
    };
    if (told === "told_before") mark(session.log.lastSeq + 2);
    say();
    if (told === "told_after") mark(session.log.lastSeq);
  }

  private start(session: ServiceSession, script: TurnScript, past?: number): void {
    const turn = this.nextTurn(session);
    const startedAt = past ?? this.clock.wall();
    const beats = perform(script, this.random);
    const run: Run = {
      session,
      turn,
      runId: this.random.id("run"),
      beats,
      startedAt,
      stopped: new Set(),
    };
    if (past !== undefined) run.past = past;
    this.runs.set(session, run);
    const began = isoTime(startedAt);
    this.show(run, { state: "running", last_turn_at: began, last_activity_at: began });
    this.log(run, "status", { status: "turn_started", turn });
    this.play(run, beats.next());
  }

  private nextTurn(session: ServiceSession): number {
    const turn = (this.turns.get(session) ?? 0) + 1;
    this.turns.set(session, turn);
    return turn;
  }

  /** Takes a turn on from a beat: at once while it lies in the past, else when its time has come. */
  private play(run: Run, first: IteratorResult<Beat, void>): void {
    let result = first;
    while (!result.done) {
      const beat = result.value;
      if (isOfStopped(run, beat)) {
        result = run.beats.next();
        continue;
      }
      let answers: Answers | undefined;
      if (beat.kind === "end") {
        this.finish(run, beat.status);
        return;
      }
      if (beat.kind === "result") {
        run.result = beat.payload;
      } else if (beat.kind === "steered") {
        this.say(run.session, beat, run.past);
        this.log(run, "status", { status: "turn_stopped", reason: "steered" });
        run.turn = this.nextTurn(run.session);
        this.log(run, "status", { status: "turn_started", turn: run.turn });
      } else if (beat.kind === "file") {
        this.projectWork.changeFile(run.session, run.runId, beat);
      } else if (beat.kind === "serve") {
        this.projectWork.serve(run.session, beat.serving);
      } else if (beat.kind === "now") {
        delete run.past;
      } else if (beat.kind === "answers") {
        answers = this.ask(run, beat.requests);
        if (!answers) return;
      } else if (run.past === undefined) {
        run.timer = this.clock.scheduler.setTimeout(() => {
          this.apply(run, beat);
          if (beat.kind === "event" && beat.type === this.hold?.after) this.hold.runs.push(run);
          else this.play(run, run.beats.next());
        }, beat.ms * this.pace);
        return;
      } else {
        run.past += beat.kind === "piece" ? beat.ms : beat.ms * PAST_STRETCH;
        this.apply(run, beat);
      }
      result = run.beats.next(answers);
    }
    const ended = run.past ?? this.clock.wall();
    const output = run.session.log.lastSeq * 420;
    this.finish(run, {
      status: "turn_completed",
      turn: run.turn,
      timing: { duration_ms: ended - run.startedAt },
      usage: { input_tokens: output * 6, output_tokens: output },
      ...run.result,
    });
  }

  private apply(run: Run, beat: Beat): void {
    if (isOfStopped(run, beat)) return;
    if (beat.kind === "event") {
      if (beat.type !== "") this.log(run, beat.type, beat.payload);
      if (beat.type === "tool" && run.past === undefined) this.followOutput(run, beat.payload);
    } else if (beat.kind === "output") {
      if (run.past === undefined) this.toolOutputs.write(outputRef(run, beat.payload), beat.data);
    } else if (beat.kind === "piece" && run.past === undefined) {
      const { delta: _delta, ended: _ended, ...payload } = beat.payload;
      const whole = { type: beat.type, payload: { ...payload, text: beat.text } };
      this.sessions.stream(run.session, String(payload.message_id), whole, beat.payload);
    }
  }

  private followOutput(run: Run, call: Payload): void {
    const ref = outputRef(run, call);
    if (call.phase === "started" && call.tool === "Bash") this.toolOutputs.open(ref);
    else if (call.phase === "finished" || call.phase === "failed") this.toolOutputs.end(ref);
  }

  /** Gives the answers if all are known already, from the past or by a rule. Else the turn waits. */
  private ask(run: Run, wanted: readonly Request[]): Answers | undefined {
    const free = run.session.record.permission_mode === "full";
    // What isn't asked for has no answer, and counts as allowed.
    const requests = wanted.filter((one) => !(free && isCommand(one) && !one.irreversible));
    const open = new Map(requests.map((request) => [request.id, request]));
    run.asked = { open, answers: new Map() };
    for (const { id, approval, call } of requests) {
      this.approvals.set(id, run.session);
      if (call) this.log(run, "tool", call.started);
      this.log(run, "approval", approval);
    }
    for (const request of requests) {
      if (run.past !== undefined && request.answered) {
        run.past += ANSWER_MS;
        this.resolve(run, request, request.answered);
      } else if (isCommand(request) && this.trusted.has(run.session)) {
        this.resolve(run, request, { decision: "allow", scope: "session" }, "runner");
      }
    }
    if (open.size === 0) return run.asked.answers;
    this.show(run, { state: "waiting" });
    delete run.past;
    return undefined;
  }

  private resolve(
    run: Run,
    { id, call }: Request,
    answer: ApprovalAnswer,
    by = run.session.ownerId,
  ): void {
    run.asked?.open.delete(id);
    run.asked?.answers.set(id, answer);
    const { decision, scope = "once" } = answer;
    const payload: Payload = { status: "approval_resolved", approval_id: id, decision };
    if (decision === "allow") payload.approval_scope = scope;
    this.log(run, "status", { ...payload, answered_by: by });
    if (call) this.log(run, "tool", call.finished(answer));
  }

  /** Begins what waits, unless the agent is at work. */
  private takeNext(session: ServiceSession): void {
    if (this.runs.has(session) || session.state !== "idle") return;
    const held = session.record.gate ? undefined : session.held.shift();
    if (held) {
      this.start(session, this.scriptFor(session, held));
      return;
    }
    const [next] = session.queue;
    if (next?.state !== "active") return;
    session.queue.shift();
    this.showQueue(session);
    const { state: _, ...message } = next;
    this.begin(session, message);
  }

  /** Ends a turn and, when it was one of the present, goes on with what waits in the queue. */
  private finish(run: Run, status: Payload): void {
    const { session } = run;
    this.end(run, status);
    this.show(run, {
      state: "idle",
      last_turn_outcome: OUTCOMES[String(status.status)],
      context_tokens: Math.min(FULLEST_CONTEXT, session.log.lastSeq * TOKENS_PER_EVENT),
      last_activity_at: isoTime(run.past ?? this.clock.wall()),
    });
    if (run.past !== undefined) return;
    if (status.reason !== "user_stopped") this.takeNext(session);
    else this.clock.scheduler.setTimeout(() => this.takeNext(session), REST_MS);
  }

  /** Half an answer is better than none, so what has streamed is written down. */
  private end(run: Run, status: Payload): void {
    this.clock.scheduler.clearTimeout(run.timer);
    this.runs.delete(run.session);
    this.toolOutputs.endAll(run.session.id);
    this.logPartials(run);
    this.log(run, "status", status);
  }

  /** Whoever breaks off keeps what was said and thought so far. */
  private logPartials(run: Run): void {
    for (const { type, payload } of [...run.session.partials.values()]) {
      this.log(run, type, payload);
    }
  }

  private show(run: Run, fields: Partial<Session>): void {
    if (run.past === undefined) this.sessions.change(run.session, fields);
    else run.session.change({ updated_at: isoTime(run.past), ...fields });
  }

  private showQueue(session: ServiceSession): void {
    const { payload } = queueEvent(session.id, session.queue);
    this.sessions.ephemeral(session, "status", payload as Payload);
  }

  private log(run: Run, type: string, payload: Payload): void {
    const extras: EventExtras = { run_id: run.runId };
    if (run.past !== undefined) extras.created_at = isoTime(run.past);
    this.sessions.append(run.session, type, payload, extras);
  }
}

const outputRef = ({ session }: Run, { tool_call_id }: Payload): ToolOutputRef => ({
  session_id: session.id,
  tool_call_id: String(tool_call_id),
});

function isOfStopped({ stopped }: Run, beat: Beat): boolean {
  if (beat.kind !== "event" && beat.kind !== "piece" && beat.kind !== "output") return false;
  const { tool_call_id, parent_tool_use_id } = beat.payload;
  return stopped.has(tool_call_id) || stopped.has(parent_tool_use_id);
}
