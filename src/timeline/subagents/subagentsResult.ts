import type { ZhEnMsg } from "@/core/pair";

/** "run", "queued" and "wait" are still at work; the others have ended. */
export type SubagentStatus = "run" | "queued" | "wait" | "done" | "failed" | "stopped";

export type SubagentStepKind =
  "agent" | "warn" | "edit" | "read" | "run" | "search" | "web" | "shot" | "other";

/** A tool call that the subagent made itself. Times are milliseconds since the epoch, here and below. */
export type SubagentStep = {
  key: string;
  kind: SubagentStepKind;
  /** The Chinese side of `textMsg`. */
  text: string;
  textMsg: ZhEnMsg;
  status: "run" | "done" | "failed";
  startedAt?: number;
  endedAt?: number;
  mentions?: readonly unknown[];
};

export type SubagentFile = { path: string; add?: number; del?: number };

/** A subagent that the session's own agent started. */
export type SubagentView = {
  /** Of the tool call that started it. */
  id: string;
  seq?: number;
  order: number;
  task: string;
  /** Only when nobody said what the task is. */
  taskMsg?: ZhEnMsg;
  brief: string;
  model: string;
  effort?: string;
  status: SubagentStatus;
  background: boolean;
  steps: readonly SubagentStep[];
  files: readonly SubagentFile[];
  /** Its final report, in Markdown. */
  result?: string;
  startedAt?: number;
  endedAt?: number;
  /** It never reported an end; its turn or run ended without it. */
  settled?: true;
};

export type AgentPlan = {
  planId: string;
  items: readonly unknown[];
  explanation?: string;
  at?: string;
};

export type SubagentsResult = {
  /** In order of appearance. */
  ids: readonly string[];
  byId: ReadonlyMap<string, SubagentView>;
  latestPlan?: AgentPlan;
};

export const NO_SUBAGENTS: SubagentsResult = { ids: [], byId: new Map() };
