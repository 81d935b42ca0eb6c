import type { ZhEnMsg } from "@/core/pair";
import { parseTime } from "../text/parseTime";

/** The state of a run of the agent, as its head shows it. */
export type RunState = "run" | "wait" | "stop" | "pause" | "fail" | "done";

export type RunApproval = {
  readonly at?: string;
  readonly resolved: boolean;
  readonly resolvedAt?: string;
};

export type RunTimes = {
  readonly startAt?: string;
  readonly endAt?: string;
  readonly durationMs?: number;
  readonly approvals: readonly RunApproval[];
};

/** The state alone, and what stands before the working time. */
const HEADS: Readonly<Record<RunState, { alone: ZhEnMsg; timed: ZhEnMsg }>> = {
  run: {
    alone: { zh: "正在处理", en: "Working" },
    timed: { zh: "正在处理", en: "Working for" },
  },
  wait: {
    alone: { zh: "等你确认", en: "Waiting for you" },
    timed: { zh: "等你确认 · 已处理", en: "Waiting for you · Worked for" },
  },
  stop: {
    alone: { zh: "已停止", en: "Stopped" },
    timed: { zh: "已停止 · 处理了", en: "Stopped · Worked for" },
  },
  pause: {
    alone: { zh: "已暂停", en: "Paused" },
    timed: { zh: "已暂停 · 处理了", en: "Paused · Worked for" },
  },
  fail: {
    alone: { zh: "未完成", en: "Failed" },
    timed: { zh: "未完成 · 处理了", en: "Failed · Worked for" },
  },
  done: {
    alone: { zh: "已处理", en: "Done" },
    timed: { zh: "已处理", en: "Worked for" },
  },
};

export function runState(
  live: boolean,
  end: string | undefined,
  approvals: readonly Pick<RunApproval, "resolved">[],
): RunState {
  if (live) return approvals.some((approval) => !approval.resolved) ? "wait" : "run";
  switch (end) {
    case "stop":
    case "interrupt":
      return "stop";
    case "pause":
    case "fail":
      return end;
    default:
      return "done";
  }
}

/**
 * How long the agent worked, without the time that it waited for answers; nothing when the run has no
 * readable start. While an approval waits, the time stands still.
 */
export function runElapsedMs(times: RunTimes, state: RunState, now: number): number | undefined {
  if (state === "done" && times.durationMs !== undefined) return times.durationMs;
  const start = parseTime(times.startAt);
  if (start === undefined) return undefined;
  const end = endOf(times, state) ?? now;
  return Math.max(0, end - start - waitedMs(times.approvals, end));
}

/** Where the time stands still; nothing while it runs. */
function endOf({ endAt, approvals }: RunTimes, state: RunState): number | undefined {
  if (state === "run") return undefined;
  if (state !== "wait") return parseTime(endAt);
  const asked = approvals.map(({ at, resolved }) => (resolved ? undefined : parseTime(at)));
  return asked.find((at) => at !== undefined);
}

/** Approvals may wait side by side: time that several have in common counts once. */
function waitedMs(approvals: readonly RunApproval[], end: number): number {
  const waits = approvals.flatMap(({ at, resolved, resolvedAt }) => {
    const from = parseTime(at);
    if (from === undefined) return [];
    return [{ from, to: Math.min(end, resolved ? (parseTime(resolvedAt) ?? from) : end) }];
  });
  let waited = 0;
  let counted = Number.NEGATIVE_INFINITY;
  for (const { from, to } of waits.sort((a, b) => a.from - b.from)) {
    waited += Math.max(0, to - Math.max(from, counted));
    counted = Math.max(counted, to);
  }
  return waited;
}

export function headLabelMsg(state: RunState, elapsedMs?: number): ZhEnMsg {
  const { alone, timed } = HEADS[state];
  if (elapsedMs === undefined) return alone;
  const duration = durLabelMsg(elapsedMs);
  return { zh: `${timed.zh} ${duration.zh}`, en: `${timed.en} ${duration.en}` };
}

export function headLabel(state: RunState, elapsedMs?: number): string {
  return headLabelMsg(state, elapsedMs).zh;
}

/** The head of a run that only waits for its subagents. */
export function headWaitSubagentsMsg(count: number, elapsedMs?: number): ZhEnMsg {
  const zh = `等待 ${count} 个子代理`;
  const en = `Waiting on ${count} subagent${count > 1 ? "s" : ""}`;
  if (elapsedMs === undefined) return { zh, en };
  const duration = durLabelMsg(elapsedMs);
  return { zh: `${zh} · 已处理 ${duration.zh}`, en: `${en} · ${duration.en}` };
}

export function durLabelMsg(ms: number): ZhEnMsg {
  const total = Math.max(1, Math.round(ms / 1000));
  const minutes = Math.floor(total / 60);
  const seconds = total % 60;
  return minutes > 0
    ? { zh: `${minutes} 分 ${seconds} 秒`, en: `${minutes}m ${seconds}s` }
    : { zh: `${seconds} 秒`, en: `${seconds}s` };
}

export function durLabel(ms: number): string {
  return durLabelMsg(ms).zh;
}
