/**
 * Payloads of the events that the timeline reads most. A payload comes from the service and, behind
 * it, from the agent, so every field may be missing, and texts may hold values not known here yet.
 */

/** What a tool call says about the subagent that it started. */
export type SubagentRecord = {
  state?: string;
  order?: number;
  description?: string;
  task_type?: string;
  workflow_name?: string;
  agent_type?: string;
  brief?: string;
  model?: string;
  effort?: string;
  /** It may outlive the turn that started it. */
  background?: boolean;
  started_at?: string;
  ended_at?: string;
  duration_ms?: number;
  files?: readonly { path?: string; added?: number; removed?: number }[];
  /** The subagent's final report, in Markdown. */
  summary?: string;
};

export type ToolPayload = {
  tool_call_id: string;
  /** The tool's name as the agent reports it; `nativeToolName` gives the one to compare. */
  tool?: string;
  phase?: string;
  /** Shaped by the tool: mostly a record, for some shells the plain command. */
  input?: unknown;
  /** Mostly a text; some agents report a record. */
  output?: unknown;
  exit_code?: number;
  /** The file that the call touched. */
  path?: string;
  /** Set when the call touched several files. */
  file_count?: number;
  step_id?: string;
  /** The call of the subagent that made this call. */
  parent_tool_use_id?: string;
  subagent?: SubagentRecord;
  interrupted?: boolean;
  mentions?: readonly unknown[];
};

export type StepPayload = {
  step_id: string;
  status?: string;
  title?: string;
  title_source?: string;
  result_text?: string;
  added?: number;
  removed?: number;
};
