/*
 * Keeps side chats in memory and plays their answers as timed events. Sending a message stores a
 * queued turn and starts a run; from then on `play` takes the next beat, `later` waits for it and
 * `tell` publishes it, until the beats run out or the run is stopped or fails. `publish` updates
 * the turn before the listener hears of it, so a chat fetched at any moment agrees with the events
 * so far. A chat has at most one run at a time.
 */
import type { SideChatEvent, SideChatRecord, SideChatTurn } from "@/core/contract/sideChat";
import { type Beat, type Performance, perform } from "../agent/performance";
import type { ServiceClock } from "../clock";
import type { Random } from "../random";
import { ServiceError } from "../serviceError";
import type { ServiceSession } from "../sessions/serviceSession";
import { answerAside } from "./answerAside";

/**
 * `ref` is the client's own key for the chat, which counts only together with the session.
 */
type Chat = { id: string; ref: string; session: ServiceSession; turns: SideChatTurn[] };

/** An answer that is being written. */
type Run = { chat: Chat; turn: SideChatTurn; beats: Performance; seq: number; timer?: unknown };

/**
 * An event before `publish` adds the ids, the attempt and the sequence number.
 */
type Told = Pick<SideChatEvent, "kind"> & Partial<SideChatEvent>;

/** What goes wrong next; each once. */
export type SideChatTrouble = {
  /** The next event of this kind isn't sent, or is sent twice. */
  omit?: SideChatEvent["kind"];
  repeat?: SideChatEvent["kind"];
  /** The code with which the next answer fails. */
  fail?: SideChatTurn["error_code"];
};

/** The conversations beside sessions. They read a session's log and never write to it. */
export class SideChats {
  trouble: SideChatTrouble = {};
  /** Hears what the owner of the session is told. */
  onEvent = (_userId: string, _event: SideChatEvent): void => {};
  private readonly chats = new Map<string, Chat>();
  /**
   * Being in here is what makes a chat busy. A run that is no longer the one held here is over.
   */
  private readonly runs = new Map<Chat, Run>();
  /**
   * `run` is filled in once an answer has reached the event to be held at.
   */
  private hold?: { after: string; run?: Run };

  constructor(
    private readonly clock: ServiceClock,
    private readonly random: Random,
    /** As the agent's. */
    private readonly pace: number,
  ) {}

  open(session: ServiceSession, ref: string): SideChatRecord {
    // Opening again with the same session and `ref` gives the same chat with its turns.
    const known = [...this.chats.values()].find(
      (chat) => chat.session === session && chat.ref === ref,
    );
    const chat = known ?? { id: this.random.id("sdc"), ref, session, turns: [] };
    this.chats.set(chat.id, chat);
    return shown(chat);
  }

  get(userId: string, id: string): SideChatRecord {
    return shown(this.find(userId, id));
  }

  /** With `retry`, a message that is there already gets a new answer. */
  send(
    userId: string,
    id: string,
    { client_msg_id, input, retry }: { client_msg_id: string; input: string; retry: boolean },
  ): SideChatTurn {
    const chat = this.find(userId, id);
    const known = chat.turns.find((turn) => turn.client_msg_id === client_msg_id);
    // Comes before the check for a running answer, so that a message sent twice gets its turn back
    // instead of a conflict.
    if (known && !retry) return { ...known };
    if (this.runs.has(chat)) throw new ServiceError("CONFLICT", { reason: "side_chat_busy" });

    // A retry keeps the turn's id and counts the attempt up, say from 1 to 2, but starts without
    // the earlier output, steps or error.
    const turn: SideChatTurn = {
      turn_id: known?.turn_id ?? this.random.id("sdt"),
      client_msg_id,
      state: "queued",
      attempt: (known?.attempt ?? 0) + 1,
      input,
    };
    chat.turns = [...chat.turns.filter((other) => other !== known), turn];
    const beats = perform(answerAside(chat.session, input), this.random);
    const run: Run = { chat, turn, beats, seq: 0 };
    this.runs.set(chat, run);
    this.later(run, 200, () => this.tell(run, { kind: "started" }));
    // A copy, because the run goes on changing the turn itself.
    return { ...turn };
  }

  stop(userId: string, id: string, turnId: string): void {
    const chat = this.find(userId, id);
    // An unknown turn is an error, but stopping one whose answer is already over does nothing.
    if (!chat.turns.some(({ turn_id }) => turn_id === turnId)) throw new ServiceError("NOT_FOUND");
    const run = this.runs.get(chat);
    if (run?.turn.turn_id === turnId) this.end(run, "stopped");
  }

  /** An answer stands still behind its next event of this kind, until the returned function is called. */
  holdAfter(kind: SideChatEvent["kind"]): () => void {
    const hold: NonNullable<typeof this.hold> = { after: kind };
    this.hold = hold;
    return () => {
      this.hold = undefined;
      // If the run was stopped while it was held, `play` finds it gone and does nothing.
      if (hold.run) this.play(hold.run);
    };
  }

  private find(userId: string, id: string): Chat {
    const chat = this.chats.get(id);
    // A chat that doesn't exist and one of another user give the same error.
    if (chat?.session.ownerId !== userId) throw new ServiceError("NOT_FOUND");
    return chat;
  }

  private play(run: Run): void {
    if (this.runs.get(run.chat) !== run) return;
    const { value: beat } = run.beats.next();
    // No beat left means that the whole answer has been told.
    if (!beat) this.end(run, "completed");
    else this.later(run, "ms" in beat ? beat.ms : 0, () => this.tell(run, toldBy(beat)));
  }

  private later(run: Run, ms: number, next: () => void): void {
    // At a pace of 0.5, a wait of 200 ms takes 100 ms.
    run.timer = this.clock.scheduler.setTimeout(next, ms * this.pace);
  }

  /** Sends an event, if there is one, and goes on. */
  private tell(run: Run, told: Told | undefined): void {
    if (told) this.publish(run, told);
    // Checked after publishing, so a failing answer still tells its "started" (0) before its
    // "failed" (1). Failing also goes before holding.
    if (this.trouble.fail) this.end(run, "failed");
    else if (told && told.kind === this.hold?.after) this.hold.run = run;
    else this.play(run);
  }

  private end(run: Run, kind: "completed" | "stopped" | "failed"): void {
    // Without this, the waiting step of a stopped answer would still be told after its end.
    this.clock.scheduler.clearTimeout(run.timer);
    this.runs.delete(run.chat);
    // The wish to fail is used up only by a failure; an answer stopped before that leaves it for
    // the next.
    const { fail, ...trouble } = this.trouble;
    if (kind === "failed") this.trouble = trouble;
    this.publish(run, kind === "failed" ? { kind, error_code: fail } : { kind });
  }

  private publish(run: Run, told: Told): void {
    const { chat, turn } = run;
    const { kind, text = "", tool_summary, error_code } = told;
    const goesOn = kind === "started" || kind === "delta" || kind === "tool";
    turn.state = goesOn ? "streaming" : kind;
    if (kind === "delta") turn.output = (turn.output ?? "") + text;
    if (tool_summary) turn.tool_steps = [...(turn.tool_steps ?? []), tool_summary];
    if (error_code) turn.error_code = error_code;

    const event: SideChatEvent = {
      side_chat_id: chat.id,
      turn_id: turn.turn_id,
      attempt: turn.attempt ?? 0,
      seq: run.seq,
      ...told,
    };
    // The closing event repeats the whole output, which a client can use if it missed a piece.
    if (kind === "completed" || kind === "stopped") event.text = turn.output ?? "";
    // Counts an omitted event too: if number 3 is left out, the client sees 2 and then 4. A
    // repeated event keeps its number.
    run.seq += 1;
    const { omit, repeat, ...trouble } = this.trouble;
    if (kind === omit || kind === repeat) this.trouble = trouble;
    if (kind !== omit) this.onEvent(chat.session.ownerId, event);
    if (kind === repeat) this.onEvent(chat.session.ownerId, event);
  }
}

/** What the client hears of a beat; nothing of most. */
function toldBy(beat: Beat): Told | undefined {
  if (beat.kind === "piece" && beat.payload.delta) {
    return { kind: "delta", text: String(beat.payload.text) };
  }
  if (beat.kind === "event" && beat.type === "tool" && beat.payload.phase === "started") {
    return { kind: "tool", tool_summary: String(beat.payload.tool) };
  }
  return undefined;
}

/**
 * Copies each turn, so that a record handed out doesn't change while an answer is being written.
 */
const shown = ({ id, turns }: Chat): SideChatRecord => ({
  side_chat_id: id,
  turns: turns.map((turn) => ({ ...turn })),
});
