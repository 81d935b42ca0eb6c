import type { ToolPayload } from "../payloads";

/** Whether the call started a subagent. */
export function isSubagentTool(tool: Pick<ToolPayload, "tool" | "subagent">): boolean {
  return Boolean(tool.subagent) || tool.tool === "Task" || tool.tool === "Agent";
}
