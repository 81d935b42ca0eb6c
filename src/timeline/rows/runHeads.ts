import type { TurnEndCode } from "../fold/foldItem";
import type { RunApproval } from "../labels/runHead";
import type { ApprovalRow, DisplayRow, RunHeadRow, SubagentRow } from "./displayRow";
import { rowKey } from "./rowKey";

/**
 * Decides which rows of a block a collapsed run hides, and completes the heads of its runs. What
 * the agent wrote after its last step stays visible as the answer; steps that were reported after
 * the turn's result move in front of that answer. An answered approval ends one run and begins
 * the next; one that ended unanswered stays visible within its run, and so does one that a subagent in
 * the background asked for, on which the run doesn't wait.
 */
export function runHeads(rows: readonly DisplayRow[]): DisplayRow[] {
  const pass = new RunPass();
  for (const row of rows) pass.take(row);
  pass.close();
  return pass.out;
}

/** The agent's work: what a collapsed run hides. */
type ProcessRow = Extract<
  DisplayRow,
  { kind: "thinking" | "actionGroup" | "subagent" | "plan" | "approval" }
>;

class Run {
  readonly process: string[] = [];
  readonly approvals: RunApproval[] = [];
  /** Answer chunks since the last step: the final answer, if no further step comes. */
  pending: string[] = [];
  /** Answer chunks that further steps followed. */
  readonly interim = new Set<string>();
  readonly subagents: SubagentRow[] = [];
  needsDesktopHelp = false;
  lastAt?: string;
  /** Where late steps go; known once the turn's result has come. */
  insertAt?: number;

  constructor(
    readonly headAt: number,
    readonly followsAnswer = false,
  ) {}
}

class RunPass {
  readonly out: DisplayRow[] = [];
  private run?: Run;
  /** What the turn has asked so far. */
  private requests: readonly RunApproval[] = [];

  take(row: DisplayRow): void {
    if (row.kind === "approval" && row.aside) {
      this.out.push(row);
      return;
    }
    if (this.run?.insertAt !== undefined && this.takeLate(this.run, row)) return;
    if (row.kind === "approval") this.requests = [...this.requests, requestOf(row)];
    if (row.kind === "runHead") {
      this.close();
      this.requests = [];
      this.run = new Run(this.out.length);
      this.out.push(row);
    } else if (this.run && row.kind === "approval" && row.resolved && !row.voided) {
      this.split(this.run, row);
    } else {
      this.out.push(row);
      if (this.run) this.follow(this.run, row);
    }
  }

  /** After the result: steps go before the answer, what else belongs to the turn stays outside. */
  private takeLate(run: Run, row: DisplayRow): boolean {
    switch (row.kind) {
      case "thinking":
      case "subagent":
      case "plan":
      case "actionGroup":
        if (row.kind === "actionGroup" && row.spawn) break;
        this.out.splice(run.insertAt ?? this.out.length, 0, row);
        run.insertAt = (run.insertAt ?? 0) + 1;
        run.process.push(row.key);
        if (row.kind === "subagent") run.subagents.push(row);
        return true;
      case "status":
      case "error":
      case "schedule":
      case "answerChunk":
      case "media":
        break;
      case "turnGap":
      case "runHead":
      case "result":
      case "user":
      case "approval":
      case "superseded":
      case "divider":
      case "planGate":
        this.close();
        return false;
      default:
        row satisfies never;
    }
    this.out.push(row);
    return true;
  }

  /** Takes note of a row that was just put behind the run's head. */
  private follow(run: Run, row: DisplayRow): void {
    switch (row.kind) {
      case "answerChunk":
        run.pending.push(row.key);
        break;
      case "turnGap":
      case "media":
      case "status":
      case "error":
      case "schedule":
        break;
      case "result":
        run.insertAt = this.answerStart(run);
        break;
      case "actionGroup":
        if (!row.spawn) addStep(run, row);
        break;
      case "approval":
        if (!row.voided) addStep(run, row);
        break;
      case "thinking":
      case "subagent":
      case "plan":
        addStep(run, row);
        break;
      case "runHead":
      case "user":
      case "superseded":
      case "divider":
      case "planGate":
        this.close();
        break;
      default:
        row satisfies never;
    }
  }

  private answerStart(run: Run): number {
    const [first] = run.pending;
    const last = this.out.length - 1;
    if (first === undefined) return last;
    let at = last;
    while (at > run.headAt && this.out[at]?.key !== first) at--;
    return at;
  }

  private split(run: Run, approval: ApprovalRow): void {
    const head = this.out[run.headAt] as RunHeadRow;
    const { end, endedAt, local, ...rest } = head;
    if (run.followsAnswer && run.headAt === this.out.length - 1) {
      // The agent did nothing between the two answers.
      this.out.pop();
    } else {
      run.process.push(...run.pending);
      run.pending = [];
      this.close({ ...rest, end: "done", ...(approval.at && { endedAt: approval.at }) });
    }
    this.out.push(approval);

    const runId = `${head.runId}~${approval.approvalId}`;
    const startedAt = approval.resolvedAt ?? approval.at;
    this.run = new Run(this.out.length, true);
    this.out.push({
      key: rowKey(head.turnId, "runHead", runId),
      kind: "runHead",
      turnId: head.turnId,
      runId,
      approvals: [],
      process: [],
      ...(startedAt && { startedAt }),
      ...(end && { end }),
      ...(endedAt && { endedAt }),
      ...(local && { local }),
    });
  }

  /** Completes the open run's head, or the one given in its place. */
  close(replacement?: RunHeadRow): void {
    const { run } = this;
    if (!run) return;
    this.run = undefined;
    const own = this.out[run.headAt] as RunHeadRow;
    const head = replacement ?? own;
    const isPart = replacement !== undefined;
    const goesOn = run.subagents.some((row) => outlastsRun(row, own.end, isPart));
    const forceOpen = run.needsDesktopHelp || goesOn;
    this.out[run.headAt] = {
      ...head,
      approvals: run.approvals,
      ...(this.requests.length > 0 && { requests: this.requests }),
      process: head.end === "steer" ? withoutLastAnswer(run) : run.process,
      ...(forceOpen && { forceOpen }),
      ...(run.lastAt && { lastAt: run.lastAt }),
    };
  }
}

function addStep(run: Run, row: ProcessRow): void {
  if (run.pending.length > 0) {
    for (const key of run.pending) run.interim.add(key);
    run.process.push(...run.pending);
    run.pending = [];
  }
  run.process.push(row.key);
  if (row.kind === "thinking") {
    if (row.at && !isEarlier(row.at, run.lastAt)) run.lastAt = row.at;
  } else {
    run.lastAt = activityAt(row) ?? run.lastAt;
  }
  if (row.kind === "subagent") run.subagents.push(row);
  if (row.kind !== "approval") return;
  run.approvals.push(requestOf(row));
  if (!row.resolved && row.approval.kind === "desktop_help") run.needsDesktopHelp = true;
}

function requestOf({ at, resolvedAt, resolved }: ApprovalRow): RunApproval {
  return { ...(at && { at }), ...(resolvedAt && { resolvedAt }), resolved };
}

/** In a steered run the last thing the agent said stays visible, though steps followed it. */
function withoutLastAnswer({ process, interim }: Run): readonly string[] {
  let end = process.length;
  while (end > 0 && !interim.has(process[end - 1] ?? "")) end--;
  let start = end;
  while (start > 0 && interim.has(process[start - 1] ?? "")) start--;
  return start === end ? process : [...process.slice(0, start), ...process.slice(end)];
}

function activityAt(row: Exclude<ProcessRow, { kind: "thinking" }>): string | undefined {
  switch (row.kind) {
    case "approval":
      return row.resolvedAt ?? row.at;
    case "plan":
      return row.at;
    default:
      return row.endAt ?? row.at;
  }
}

/** False as well when either isn't a time. */
function isEarlier(at: string, than: string | undefined): boolean {
  return than !== undefined && Date.parse(at) < Date.parse(than);
}

const FINISHED: ReadonlySet<string> = new Set(["completed", "failed", "stopped"]);

/**
 * Whether a subagent is still at work when its run has ended. In the background it may be, and also when
 * the run is only the part of a turn that an answer cut off: then until the turn ends.
 */
function outlastsRun(
  { tool: { subagent, phase } }: SubagentRow,
  turnEnd: TurnEndCode | undefined,
  isPart: boolean,
): boolean {
  const ended = subagent?.state
    ? FINISHED.has(subagent.state)
    : phase === "finished" || phase === "failed";
  if (ended) return false;
  return subagent?.background
    ? turnEnd !== "interrupt" && turnEnd !== "fail"
    : isPart && turnEnd === undefined;
}
