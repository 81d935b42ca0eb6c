import type { ConvItem } from "./convItem";

/**
 * Moves what subagents did under the tool call that started them. The calls are changed in place,
 * so only items that nobody else holds may be given.
 */
export function nestSubagents(items: readonly ConvItem[]): ConvItem[] {
  const calls = new Map<string, ConvItem>();
  const top: ConvItem[] = [];
  for (const item of items) {
    const parent = parentOf(item);
    const call = parent === undefined ? undefined : calls.get(parent);
    if (call) {
      call.children ??= [];
      call.children.push(item);
    } else {
      top.push(item);
    }
    const id = item.kind === "tool" ? item.tool.tool_call_id : undefined;
    if (id && !calls.has(id)) calls.set(id, item);
  }
  return top;
}

/** How many tool calls a subagent made, with those of its own subagents. */
export function subagentSteps({ children = [] }: ConvItem): number {
  const calls = children.filter(({ kind }) => kind === "tool");
  return calls.reduce((sum, call) => sum + 1 + subagentSteps(call), 0);
}

function parentOf(item: ConvItem): string | undefined {
  if (item.kind === "tool") return item.tool.parent_tool_use_id;
  const nests = item.kind === "assistant" || item.kind === "thinking" || item.kind === "plan";
  return nests ? item.parent : undefined;
}
