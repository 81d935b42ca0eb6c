import type { MessageAttachment, QuestionAnswer } from "@/core/contract/session";
import type { DevServer } from "../previews/previews";
import type { Payload } from "../sessions/sessionLog";

/** What an agent does in one turn, in order. Durations are those of a human-paced run. */
export type TurnScript = readonly Step[];

export type Step =
  | { do: "think"; text: string; ms?: number }
  /** An answer in Markdown; it streams. */
  | { do: "say"; text: string; attachments?: readonly MessageAttachment[] }
  | ToolStep
  /** Several steps under one title. */
  | {
      do: "group";
      title: string;
      source: "reasoning_summary" | "plan_item" | "assistant_text" | "tool_summary";
      added?: number;
      removed?: number;
      steps: TurnScript;
    }
  /** A list of tasks; the same `plan` again shows how far it has come. */
  | { do: "plan"; plan: string; items: readonly PlanItem[] }
  /** Asks the user and waits. */
  | ({ do: "ask" } & Ask)
  /** Asks several things at once, and waits for all answers. */
  | { do: "askAll"; asks: readonly Ask[] }
  /** Starts a subagent and waits for it. */
  | ({ do: "delegate" } & Delegation)
  /** Starts several, which work side by side. */
  | { do: "delegateAll"; delegations: readonly Delegation[] }
  | EventStep
  /** The user writes into the turn; the agent breaks off and goes on with that in mind. */
  | { do: "steered"; text: string }
  /** Ends the turn before its time. */
  | { do: "end"; status: "run_failed" | "run_interrupted" | "turn_stopped"; reason?: string }
  /** A dev server begins to listen, with a folder of the project. */
  | ({ do: "serve" } & Serving)
  /** What the turn's end will carry beside the usual: sources, a branch. */
  | { do: "result"; payload: Payload }
  | { do: "wait"; ms: number }
  /** In a recorded past: from here on it happens now. */
  | { do: "now" };

export type Ask = {
  approval: Payload & { kind: string };
  /** A command that can't be undone: asked for even under full access. */
  irreversible?: boolean;
  /** In a recorded past: what came back. */
  answered?: ApprovalAnswer;
  allowed?: TurnScript;
  denied?: TurnScript;
};

export type Delegation = {
  task: string;
  agent: string;
  brief: string;
  steps: TurnScript;
  /** The subagent's report. */
  summary: string;
  files?: readonly { path: string; added: number; removed: number }[];
  /** Works on beside the turn: its end comes with a later `settle`. */
  background?: boolean;
  id?: string;
};

/** Any other persistent event, as it stands. */
export type EventStep = { do: "event"; type: string; payload: Payload; ms?: number };

export type ToolStep = {
  do: "tool";
  tool: string;
  input: unknown;
  output?: string;
  /** What a command writes while it runs, where that is more than `output` keeps. */
  prints?: string;
  path?: string;
  ms?: number;
  failed?: boolean;
  exitCode?: number;
  /** Names the call, for a `finish` that comes later. */
  id?: string;
  /** Leaves the call open; an "event" step ends it. */
  open?: boolean;
  /** By path: the files that a command leaves in the project. What Edit and Write do is in their input. */
  makes?: Readonly<Record<string, string | Buffer>>;
};

export type Serving = Pick<DevServer, "port" | "name" | "process" | "folder">;

export type PlanItem = {
  title: string;
  active_title?: string;
  status: "pending" | "in_progress" | "completed" | "failed" | "skipped";
};

export type ApprovalAnswer = {
  decision: "allow" | "deny" | "answer";
  scope?: "once" | "session";
  /** What was said to a single question. */
  text?: string;
  /** What was said to each of several. */
  answers?: readonly QuestionAnswer[];
};
