import { textOf } from "../contract/outsideData";
import { TURN_END } from "./turnEnd";

type Payload = Readonly<Record<string, unknown>>;

/** The tool call of the subagent that asked; nothing when the main agent did. */
export function approvalParent(approval: Payload): string | undefined {
  return textOf(approval.parent_tool_use_id);
}

/**
 * Which of the open approvals a status ends: the function tells it by an approval's parent. Nothing when
 * it ends none. A subagent's question outlives a turn that completes, but not one that breaks off.
 */
export function approvalVoider(
  status: Payload | undefined,
): ((parent: string | undefined) => boolean) | undefined {
  if (status?.status === "turn_completed") return (parent) => parent === undefined;
  if (TURN_END.has(status?.status)) return () => true;
  if (status?.status === "subagents_settled") {
    const { subagent_ids: settled } = status;
    if (!Array.isArray(settled) || settled.length === 0) return undefined;
    return (parent) => parent !== undefined && settled.includes(parent);
  }
  return undefined;
}
