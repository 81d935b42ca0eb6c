import type { ZhEnMsg } from "@/core/pair";
import { counted } from "@/i18n/counted";
import { parseTime } from "../text/parseTime";

/** The state of a run of the agent, as its head shows it. */
export type RunState = "run" | "wait" | "stop" | "pause" | "fail" | "done";

export type RunApproval = {
  readonly at?: string;
  readonly resolved: boolean;
  readonly resolvedAt?: string;
};

/** What the head of a run knows of its time. */
export type RunTimes = {
  readonly startedAt?: string;
  readonly endedAt?: string;
  /** When it last did something: its end, for want of another. */
  readonly lastAt?: string;
  readonly durationMs?: number;
  /** What its turn has asked until the run's end, also before the run. */
  readonly requests?: readonly RunApproval[];
  /** How long the turn had waited for answers before the user steered it. */
  readonly waitedMs?: number;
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
  requests: readonly Pick<RunApproval, "resolved">[] = [],
): RunState {
  if (live) return requests.some((request) => !request.resolved) ? "wait" : "run";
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
 * How long the agent worked, without the time that it waited for answers; nothing when nobody knows
 * when the run began or ended. While a request waits, the time stands still.
 */
export function runElapsedMs(times: RunTimes, state: RunState, now: number): number | undefined {
  const { startedAt, durationMs, requests = [], waitedMs: waitedBefore = 0 } = times;
  if (state === "done" && durationMs !== undefined) return durationMs;
  const start = parseTime(startedAt);
  const end = endOf(times, state, now);
  if (start === undefined || end === undefined) return undefined;
  return Math.max(0, end - start - waitedBefore - waitedMs(requests, start, end));
}

function endOf(times: RunTimes, state: RunState, now: number): number | undefined {
  const { endedAt, lastAt, requests = [] } = times;
  if (state === "run") return now;
  if (state !== "wait") return parseTime(endedAt ?? lastAt);
  const asked = requests.map(({ at, resolved }) => (resolved ? undefined : parseTime(at)));
  return asked.find((at) => at !== undefined) ?? now;
}

/**
 * How long any of the requests waited between two times. They may wait side by side: time that several
 * have in common counts once.
 */
export function waitedMs(requests: readonly RunApproval[], start: number, end: number): number {
  const waits = requests.flatMap(({ at, resolved, resolvedAt }) => {
    const from = parseTime(at);
    if (from === undefined) return [];
    return [{ from, to: Math.min(end, resolved ? (parseTime(resolvedAt) ?? from) : end) }];
  });
  let waited = 0;
  let counted = start;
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
  const en = counted(count, "Waiting on 1 subagent", `Waiting on ${count} subagents`);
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
