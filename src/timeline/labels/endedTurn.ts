import type { ZhEnMsg } from "@/core/pair";
import type { StepPayload, ToolPayload } from "../payloads";

export const INTERRUPTED_MSG: ZhEnMsg = { zh: "已中断", en: "Interrupted" };
export const INTERRUPTED_TEXT = INTERRUPTED_MSG.zh;

type OtherNode = { kind: "thinking" | "assistant" | "plan"; key: string };

/** A tool call of a turn, with what its subagent did below it. */
export type ToolNode = {
  kind: "tool";
  key: string;
  tool: ToolPayload;
  step?: StepPayload;
  children?: readonly TurnNode[];
};

export type TurnNode = ToolNode | OtherNode;

export type Turn = { end?: string; tools: readonly ToolNode[]; steps: readonly TurnNode[] };

export function isInterrupted(tool: ToolPayload): boolean {
  return tool.interrupted === true;
}

/**
 * A turn that was cut off leaves tool calls behind that never reported their end. Once the turn has
 * ended they are shown as interrupted; without such calls the same turn comes back.
 */
export function settleEndedTurn(turn: Turn): Turn {
  if (!turn.end || !turn.tools.some(isOpen)) return turn;
  const tools = turn.tools.map(settleTool);
  const byKey = new Map(tools.map((tool) => [tool.key, tool]));
  const steps = turn.steps.map((step) =>
    step.kind === "tool" ? (byKey.get(step.key) ?? settleTool(step)) : step,
  );
  return { ...turn, tools, steps };
}

export function settleTool(node: ToolNode): ToolNode {
  if (!isOpen(node)) return node;
  const { tool, step, children } = node;
  const cutOff = isUnderWay(tool);
  const state = tool.subagent?.state;
  const stopped = tool.subagent && (state === "running" || (cutOff && !state));
  return {
    ...node,
    tool: {
      ...tool,
      ...(cutOff && { phase: "finished", interrupted: true }),
      ...(stopped && { subagent: { ...tool.subagent, state: "stopped" } }),
    },
    ...(step?.status === "running" && {
      step: {
        ...step,
        status: "completed",
        result_text: step.result_text || INTERRUPTED_TEXT,
      },
    }),
    ...(children && {
      children: children.map((child) => (child.kind === "tool" ? settleTool(child) : child)),
    }),
  };
}

/** Subagents in the background go on after the turn, so they don't count. */
function isOpen({ tool, step, children }: ToolNode): boolean {
  if (tool.subagent?.background) return false;
  return (
    isUnderWay(tool) ||
    tool.subagent?.state === "running" ||
    step?.status === "running" ||
    Boolean(children?.some((child) => child.kind === "tool" && isOpen(child)))
  );
}

function isUnderWay(tool: ToolPayload): boolean {
  return tool.phase === "started" || tool.phase === "output";
}
