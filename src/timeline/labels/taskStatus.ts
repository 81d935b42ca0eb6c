import type { Session } from "@/core/contract/session";
import type { ZhEnMsg } from "@/core/pair";
import { describeSessionMsg, pauseReasonTextMsg } from "./sessionState";

/** A session's state as lists show it. */
export type TaskStatus = "run" | "wait" | "done" | "stop" | "remote" | "archived" | "gone";

/** The mark of a session's row: the agent waits for an answer, works, or failed at the last turn. */
export type RowState = "needs" | "running" | "failed" | undefined;

const STATUS_OF_STATE: ReadonlyMap<string, TaskStatus> = new Map([
  ["queued", "run"],
  ["starting", "run"],
  ["running", "run"],
  ["waiting", "wait"],
  ["paused", "wait"],
  ["idle", "done"],
  ["suspended", "stop"],
  ["remote", "remote"],
  ["archived", "archived"],
]);

export const taskStatusTone: Readonly<Record<TaskStatus, "prog" | "warn" | "ok" | "mute">> = {
  run: "prog",
  wait: "warn",
  done: "ok",
  stop: "mute",
  remote: "prog",
  archived: "mute",
  gone: "mute",
};

export const TASK_BACKGROUND_MSG: ZhEnMsg = { zh: "后台运行中", en: "Running in background" };

export const HOLD_PAUSED_MSG: ZhEnMsg = { zh: "任务已暂停", en: "Task paused" };
export const HOLD_WAITING_MSG: ZhEnMsg = {
  zh: "Agent 在等你处理，但这里没有找到对应的请求。可以点「停止」结束这一轮，再发消息继续。",
  en: "The agent is waiting for you, but the request couldn’t be found here. Select Stop to end this turn, then send a message to continue.",
};

/** The turn has ended, but subagents of it still run. */
export function isBackgroundRunning(session: Session): boolean {
  return session.state === "idle" && (session.background_subagents ?? 0) > 0;
}

export function taskStatusOf(session: Session): TaskStatus {
  if (isBackgroundRunning(session)) return "run";
  return STATUS_OF_STATE.get(session.state) ?? "gone";
}

export function taskStatusLabelMsg(session: Session): ZhEnMsg {
  switch (taskStatusOf(session)) {
    case "run":
      return isBackgroundRunning(session) ? TASK_BACKGROUND_MSG : { zh: "进行中", en: "Running" };
    case "wait":
      return session.state === "waiting"
        ? { zh: "等你批准", en: "Needs approval" }
        : describeSessionMsg(session);
    case "done":
      return { zh: "已完成", en: "Done" };
    default:
      return describeSessionMsg(session);
  }
}

export function taskStatusLabel(session: Session): string {
  return taskStatusLabelMsg(session).zh;
}

const LIVE_FIELDS = ["state", "suspend_reason", "pause_reason", "background_subagents"] as const;

type LiveState = Pick<Session, (typeof LIVE_FIELDS)[number]>;

/** A task of a list with the state of the live record; the same task when the two agree. */
export function withLiveState<T extends LiveState>(task: T, live: Session | undefined): T {
  if (!live || LIVE_FIELDS.every((field) => task[field] === live[field])) return task;
  const { state, suspend_reason, pause_reason, background_subagents } = live;
  return { ...task, state, suspend_reason, pause_reason, background_subagents };
}

/** What to say about a session that is held although nothing in it asks for an answer. */
export function sessionHoldNotice(
  session: Session,
  pendingRequests: number,
): { kind: "waiting" | "paused"; msg: ZhEnMsg } | undefined {
  if (pendingRequests > 0) return undefined;
  if (session.state === "waiting") return { kind: "waiting", msg: HOLD_WAITING_MSG };
  if (session.state !== "paused") return undefined;
  const reason = pauseReasonTextMsg(session);
  if (!reason) return { kind: "paused", msg: HOLD_PAUSED_MSG };
  const { zh, en } = HOLD_PAUSED_MSG;
  return { kind: "paused", msg: { zh: `${zh}：${reason.zh}`, en: `${en}: ${reason.en}` } };
}
