import { isoTime, type ServiceClock } from "../clock";
import type { Random } from "../random";
import { queueEvent } from "../realtime/connection";
import { ServiceError } from "../serviceError";
import type { QueuedMessage, SendReply, ServiceSession } from "../sessions/serviceSession";
import type { EventExtras, Payload } from "../sessions/sessionLog";
import type { Sessions } from "../sessions/sessions";
import { chooseScript } from "./chooseScript";
import { type Beat, type Performance, perform } from "./performance";
import type { ApprovalAnswer, TurnScript } from "./turnScript";

export type UserMessage = {
  clientMsgId?: string;
  text: string;
  attachments?: readonly unknown[];
};

/** A turn that is under way. */
type Run = {
  session: ServiceSession;
  turn: number;
  runId: string;
  beats: Performance;
  startedAt: number;
  timer?: unknown;
  /** Milliseconds since the epoch while a past turn is being written; none once it happens now. */
  past?: number;
};

/** Takes messages and works on them, each session's one after another. */
export class Agent {
  private readonly runs = new Map<ServiceSession, Run>();
  private readonly turns = new Map<ServiceSession, number>();
  /** Approvals that were ever asked for; those still open name the turn that waits. */
  private readonly approvals = new Map<string, { session: ServiceSession; waiting?: Run }>();

  constructor(
    private readonly clock: ServiceClock,
    private readonly random: Random,
    private readonly sessions: Sessions,
    /** 1 is a human pace, 0 as fast as timers go. */
    private readonly pace: number,
  ) {}

  send(session: ServiceSession, message: UserMessage & { steer: boolean }): SendReply {
    const { steer, ...words } = message;
    const run = this.runs.get(session);
    if (!run) {
      this.begin(session, words, chooseScript(words.text, this.random));
      return { queued: false, delivery_state: "delivered" };
    }
    if (steer) {
      this.write(session, "message", userPayload(words, this.random), echo(words));
      this.end(run, { status: "turn_stopped", reason: "steered" });
      this.start(session, chooseScript(words.text, this.random));
      return { queued: false, delivery: "steer", delivery_state: "delivered" };
    }
    session.queue.push({ ...words, state: "active" } as QueuedMessage);
    this.showQueue(session);
    return { queued: true, delivery: "queue", delivery_state: "delivered" };
  }

  /** Ends the turn under way; what was said of an answer so far is kept. */
  stop(session: ServiceSession): void {
    const run = this.runs.get(session);
    if (!run) return;
    this.end(run, { status: "turn_stopped", reason: "user_stopped" });
    this.rest(session, "stopped");
  }

  answer(userId: string, approvalId: string, answer: ApprovalAnswer): void {
    const approval = this.approvals.get(approvalId);
    if (approval?.session.ownerId !== userId) throw new ServiceError("NOT_FOUND");
    const run = approval.waiting;
    if (!run || this.runs.get(run.session) !== run) throw new ServiceError("CONFLICT");
    this.resolve(run, approvalId, answer);
    this.sessions.change(run.session, { state: "running" });
    this.play(run, run.beats.next(answer));
  }

  /**
   * Writes a turn into a session's past, as if it had begun at `at`. A script that asks without a
   * recorded answer, or that says "now", goes on from there as a turn of the present.
   */
  recall(session: ServiceSession, at: number, message: UserMessage, script: TurnScript): void {
    this.begin(session, message, script, at);
  }

  private begin(session: ServiceSession, message: UserMessage, script: TurnScript, past?: number) {
    if (!session.record.title) session.change({ title: titleOf(message.text) });
    const at = past === undefined ? {} : { created_at: isoTime(past) };
    const payload = userPayload(message, this.random);
    this.write(session, "message", payload, { ...echo(message), ...at });
    this.start(session, script, past);
  }

  private start(session: ServiceSession, script: TurnScript, past?: number): void {
    const turn = (this.turns.get(session) ?? 0) + 1;
    this.turns.set(session, turn);
    const startedAt = past ?? this.clock.wall();
    const beats = perform(script, this.random);
    const run: Run = { session, turn, runId: this.random.id("run"), beats, startedAt };
    if (past !== undefined) run.past = past;
    this.runs.set(session, run);
    const began = isoTime(startedAt);
    const state = { state: "running", last_turn_at: began, last_activity_at: began };
    if (past === undefined) this.sessions.change(session, state);
    else session.change({ ...state, updated_at: began });
    this.log(run, "status", { status: "turn_started", turn });
    this.play(run, beats.next());
  }

  /** Takes a turn on from a beat: at once while it lies in the past, else when its time has come. */
  private play(run: Run, first: IteratorResult<Beat, void>): void {
    let result = first;
    while (!result.done) {
      const beat = result.value;
      if (beat.kind === "now") {
        delete run.past;
      } else if (beat.kind === "answer") {
        const recorded = run.past === undefined ? undefined : beat.recorded;
        if (!recorded) {
          this.waitFor(run, beat.approvalId);
          return;
        }
        this.approvals.set(beat.approvalId, { session: run.session });
        run.past = (run.past ?? 0) + 20_000;
        this.resolve(run, beat.approvalId, recorded);
        result = run.beats.next(recorded);
        continue;
      } else if (run.past === undefined) {
        run.timer = this.clock.scheduler.setTimeout(() => {
          this.apply(run, beat);
          this.play(run, run.beats.next());
        }, beat.ms * this.pace);
        return;
      } else {
        run.past += beat.ms;
        this.apply(run, beat);
      }
      result = run.beats.next();
    }
    this.complete(run);
  }

  private apply(run: Run, beat: Beat): void {
    if (beat.kind === "event" && beat.type !== "") {
      this.log(run, beat.type, beat.payload);
    } else if (beat.kind === "piece" && run.past === undefined) {
      const { delta: _delta, ended: _ended, ...payload } = beat.payload;
      const whole = { type: beat.type, payload: { ...payload, text: beat.text } };
      this.sessions.stream(run.session, String(payload.message_id), whole, beat.payload);
    }
  }

  private waitFor(run: Run, approvalId: string): void {
    this.approvals.set(approvalId, { session: run.session, waiting: run });
    if (run.past === undefined) this.sessions.change(run.session, { state: "waiting" });
    else run.session.change({ state: "waiting", updated_at: isoTime(run.past) });
    delete run.past;
  }

  private resolve(run: Run, approvalId: string, answer: ApprovalAnswer): void {
    this.approvals.set(approvalId, { session: run.session });
    const payload: Payload = {
      status: "approval_resolved",
      approval_id: approvalId,
      decision: answer.decision,
      answered_by: "user",
    };
    if (answer.decision === "allow") payload.approval_scope = answer.scope ?? "once";
    this.log(run, "status", payload);
  }

  private complete(run: Run): void {
    const ended = run.past ?? this.clock.wall();
    const words = run.session.log.lastSeq * 420;
    this.end(run, {
      status: "turn_completed",
      turn: run.turn,
      timing: { duration_ms: ended - run.startedAt },
      usage: { input_tokens: words * 6, output_tokens: words },
    });
    this.rest(run.session, "completed", run.past);
  }

  /** Closes a turn. Half an answer is better than none, so what has streamed is written down. */
  private end(run: Run, status: Payload): void {
    this.clock.scheduler.clearTimeout(run.timer);
    this.runs.delete(run.session);
    for (const { type, payload } of [...run.session.partials.values()]) {
      this.log(run, type, payload);
    }
    this.log(run, "status", status);
  }

  private rest(session: ServiceSession, last_turn_outcome: string, past?: number): void {
    const at = isoTime(past ?? this.clock.wall());
    const state = { state: "idle", last_turn_outcome, last_activity_at: at };
    if (past !== undefined) {
      session.change({ ...state, updated_at: at });
      return;
    }
    this.sessions.change(session, state);
    const next = session.queue.shift();
    if (!next) return;
    this.showQueue(session);
    this.begin(session, next, chooseScript(next.text, this.random));
  }

  private showQueue(session: ServiceSession): void {
    const { payload } = queueEvent(session.id, session.queue);
    this.sessions.ephemeral(session, "status", payload as Payload);
  }

  private log(run: Run, type: string, payload: Payload): void {
    const extras: EventExtras = { run_id: run.runId };
    if (run.past !== undefined) extras.created_at = isoTime(run.past);
    this.write(run.session, type, payload, extras);
  }

  private write(session: ServiceSession, type: string, payload: Payload, extras: EventExtras) {
    this.sessions.append(session, type, payload, extras);
  }
}

const echo = ({ clientMsgId }: UserMessage): EventExtras =>
  clientMsgId === undefined ? {} : { clientMsgId };

function userPayload(message: UserMessage, random: Random): Payload {
  const payload: Payload = {
    role: "user",
    message_id: random.id("msg"),
    ...echo(message),
    text: message.text,
    delivery_state: "delivered",
  };
  if (message.attachments && message.attachments.length > 0) {
    payload.attachments = message.attachments;
  }
  return payload;
}

function titleOf(text: string): string {
  const [line = ""] = text.trim().split("\n");
  const letters = Array.from(line);
  return letters.length > 60 ? `${letters.slice(0, 59).join("")}…` : line;
}
