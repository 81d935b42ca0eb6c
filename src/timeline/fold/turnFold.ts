/*
 * Gathers the timeline items of one block while keeping the state of the turn they belong to. That
 * state comes in with a carry and leaves through carry(), so a turn can run on from one block into
 * the next. start() places a head, then text and files pile up until addResult() reads them.
 * addEndNotice() and addResult() need to run before end(), which closes the turn and normally
 * empties both lists. After a steer stop the lists stay, and the remembered time makes the next
 * start() a continuation.
 */
import type { SessionEvent } from "@/core/contract/session";
import { waitedMs } from "../labels/runHead";
import { parseTime } from "../text/parseTime";
import { extractPrLinks } from "../text/prLinks";
import type { BlockCarry } from "./blockCarry";
import { endsTurn } from "./blockCut";
import type { StatusPayload } from "./eventPayloads";
import type { ApprovalItem, FoldItem, ResultItem, TurnEndCode, TurnItem } from "./foldItem";
import { noticeItem } from "./noticeItem";
import { isReplaced } from "./supersededRanges";
import { endNotice, isSteerStop, UPGRADED_NOTICE } from "./turnEndNotice";

/**
 * Kinds that start() may step over when it looks for the place of a head.
 */
const WORK: ReadonlySet<string> = new Set(["tool", "thinking", "plan"]);

/**
 * Shared by every fold that has been reset. It stays empty because addText() and addFile() copy
 * before they add.
 */
const NONE: readonly string[] = [];

/** The items of a block as they are gathered, and the state of the turn that they stand in. */
export class TurnFold {
  divided: boolean;
  /**
   * Is the same array as ownText once that exists, so a later push shows up here too.
   */
  private text: readonly string[];
  /**
   * May lag behind ownFiles; read it through touchedFiles(), which catches up first.
   */
  private files: readonly string[];
  /** Copies of the two lists, made at the first addition: the lists handed in stay as they are. */
  private ownText?: string[];
  /**
   * A set, so a path that is touched twice is listed once, at its first place.
   */
  private ownFiles?: Set<string>;
  /**
   * In milliseconds; undefined when the start could not be read.
   */
  private startAt?: number;
  private open: boolean;
  private ended: boolean;
  private upgradeNoticed: boolean;
  /**
   * Set by end() after a steer stop and used up by the next start().
   */
  private steerFrom: BlockCarry["steerFrom"];
  /**
   * Stands in for the head when that lies in an earlier block and so isn't among these items.
   */
  private lastTurn?: { at: string; continued?: true };

  constructor(
    carry: BlockCarry,
    readonly items: FoldItem[] = [],
    /** Where the head of the block's turn stands among the items, or -1. */
    public turnIdx = -1,
  ) {
    this.divided = carry.divided;
    this.text = carry.turnText;
    this.files = carry.turnFiles;
    this.startAt = carry.turnStartAt;
    this.open = carry.turnOpen;
    this.ended = carry.turnEnded;
    this.upgradeNoticed = carry.upgradeNoticed;
    this.steerFrom = carry.steerFrom;
    this.lastTurn = carry.lastTurn;
  }

  carry(): BlockCarry {
    return {
      divided: this.divided,
      turnText: this.text,
      turnFiles: this.touchedFiles(),
      turnStartAt: this.startAt,
      turnOpen: this.open,
      turnEnded: this.ended,
      upgradeNoticed: this.upgradeNoticed,
      steerFrom: this.steerFrom,
      lastTurn: this.lastTurn,
    };
  }

  add(item: FoldItem | undefined): void {
    if (item) this.items.push(item);
  }

  addText(text: string): void {
    if (!this.ownText) {
      this.ownText = [...this.text];
      this.text = this.ownText;
    }
    this.ownText.push(text);
  }

  addFile(path: string): void {
    this.ownFiles ??= new Set(this.files);
    this.ownFiles.add(path);
  }

  /** Puts the turn's head before the work that was reported ahead of its start. */
  start(event: SessionEvent): void {
    // A continued turn keeps the time of the first head, not that of this event.
    const { at, waitedMs: waited } = this.steerFrom ?? { at: event.created_at };
    const head: TurnItem = { kind: "turn", key: `tn${event.seq}`, at };
    const lastTurn: { at: string; continued?: true } = { at };
    if (this.steerFrom !== undefined) {
      head.continued = true;
      if (waited) head.waitedMs = waited;
      lastTurn.continued = true;
    }
    // Work at the tail goes below the new head if no turn is open. With three items of which the
    // last two are thinking and tool, place falls from 3 to 1 and the head lands between. In an
    // open turn that work already has its owner, so the head goes to the end.
    let place = this.items.length;
    if (!this.open) while (place > 0 && WORK.has(this.items[place - 1]?.kind ?? "")) place--;
    this.items.splice(place, 0, head);
    // Must match the splice, since head(), requests() and end() find the turn by this index.
    this.turnIdx = place;
    this.startAt = parseTime(at);
    this.open = true;
    this.ended = false;
    this.upgradeNoticed = false;
    this.lastTurn = lastTurn;
    this.steerFrom = undefined;
  }

  addResult(event: SessionEvent, payload: StatusPayload): void {
    // Texts are joined by line breaks, so that the end of one and the start of the next don't run
    // together into a link.
    const item: ResultItem = {
      kind: "result",
      key: `s${event.seq}`,
      prLinks: extractPrLinks(this.text.join("\n")),
      files: this.touchedFiles(),
    };
    if (typeof payload.turn === "number") item.turn = payload.turn;
    if (payload.usage) item.usage = payload.usage;
    if (payload.git_branch) item.branch = payload.git_branch;
    // The measured time steps in when nothing was reported, and for continued turns, where it runs
    // from the first start.
    const durationMs = this.reportedDuration(payload) ?? this.measuredDuration(event);
    if (durationMs !== undefined) item.durationMs = durationMs;
    this.items.push(item);
  }

  /** Decided by how the turn stands before this status ends it. */
  addEndNotice(event: SessionEvent, payload: StatusPayload): void {
    const notice = endNotice(payload, {
      turnOpen: this.open,
      turnEnded: this.ended,
      upgradeNoticed: this.upgradeNoticed,
    });
    if (!notice) return;
    const item = noticeItem(`s${event.seq}`, notice.tone, notice.msg);
    if (notice.rn) item.rn = notice.rn;
    this.items.push(item);
    // Compared by identity: a copy of the notice with the same words would not be remembered.
    if (notice === UPGRADED_NOTICE) this.upgradeNoticed = true;
  }

  end(event: SessionEvent, payload: StatusPayload): void {
    if (!endsTurn(event)) return;
    const head = this.head();
    // Puts a new object in the head's place, so whoever holds the old one sees no change. A head
    // in an earlier block is out of reach here.
    if (this.open && head) this.items[this.turnIdx] = this.endedHead(head, event, payload);
    if (isReplaced(event)) this.steerFrom = undefined;
    if (isSteerStop(payload) && !isReplaced(event)) {
      // The next turn goes on with this one: its result covers what both said and touched.
      const current = head ?? this.lastTurn;
      // An unreadable time becomes 0, which makes the waiting below count as nothing.
      const end = parseTime(event.created_at) ?? 0;
      // Adds this run's waiting to what the head brought along, so the sum grows over several
      // steers in a row.
      const waited = (head?.waitedMs ?? 0) + waitedMs(this.requests(), 0, end);
      if (current) this.steerFrom = { at: current.at, waitedMs: waited };
    } else {
      // The four go together. With ownText left behind, addText() would push to a list that text
      // no longer points to; with ownFiles left behind, touchedFiles() would bring the old paths
      // back.
      this.text = NONE;
      this.ownText = undefined;
      this.files = NONE;
      this.ownFiles = undefined;
    }
    this.open = false;
    this.ended = true;
  }

  private endedHead(head: TurnItem, event: SessionEvent, payload: StatusPayload): TurnItem {
    const ended: TurnItem = { ...head, endAt: event.created_at, end: endCode(payload) };
    // A turn that asked for approval gets no reported duration on its head, nor does one that
    // failed or was stopped.
    const durationMs =
      payload.status === "turn_completed" && this.requests().length === 0
        ? this.reportedDuration(payload)
        : undefined;
    if (durationMs !== undefined) ended.durationMs = durationMs;
    if (payload.sources?.length) ended.sources = payload.sources;
    return ended;
  }

  /** What the turn asked the user, and waited for. */
  private requests(): ApprovalItem[] {
    // With turnIdx at -1 this starts at 0, so the whole block counts as part of the turn.
    return this.items
      .slice(this.turnIdx + 1)
      .filter((item) => item.kind === "approval")
      .filter((item) => !item.aside);
  }

  private head(): TurnItem | undefined {
    const item = this.items[this.turnIdx];
    return item?.kind === "turn" ? item : undefined;
  }

  private touchedFiles(): readonly string[] {
    // The set starts from files and only grows, so a larger size means new paths. Otherwise the
    // same array is returned again.
    if (this.ownFiles && this.ownFiles.size > this.files.length) this.files = [...this.ownFiles];
    return this.files;
  }

  /** The service counts only the last run of a turn that was steered. */
  private reportedDuration(payload: StatusPayload): number | undefined {
    const current = this.head() ?? this.lastTurn;
    return current?.continued ? undefined : (payload.timing?.duration_ms ?? undefined);
  }

  private measuredDuration(event: SessionEvent): number | undefined {
    const endAt = parseTime(event.created_at);
    if (endAt === undefined || this.startAt === undefined) return undefined;
    // An end at or before the start gives no duration, rather than zero or a negative one.
    return endAt > this.startAt ? endAt - this.startAt : undefined;
  }
}

function endCode(payload: StatusPayload): TurnEndCode {
  switch (payload.status) {
    case "turn_completed":
      return "done";
    case "run_failed":
      return "fail";
    case "run_interrupted":
      return "interrupt";
    default:
      // Steering is checked before the reason, so a steer stop never reads as "pause" or "stop".
      if (isSteerStop(payload)) return "steer";
      return payload.reason === "helper_offline" ? "pause" : "stop";
  }
}
