import type { IconName } from "@/design";
import { inputFields, shellInput } from "@/timeline/labels/toolInput";
import { EDIT_TOOL_NAMES, nativeToolName } from "@/timeline/labels/toolName";
import type { ToolPayload } from "@/timeline/payloads";

/** By the call's last event. A call that the end of its run cut off counts as running for good. */
export const isRunning = ({ phase }: ToolPayload): boolean =>
  phase === "started" || phase === "output";

export const isFailed = ({ phase, exit_code }: ToolPayload): boolean =>
  phase === "failed" || Boolean(exit_code);

const ICONS: ReadonlyMap<string, IconName> = new Map([
  ["Bash", "terminal"],
  ["Read", "doc"],
  ["Grep", "search"],
  ["Glob", "search"],
  ["WebSearch", "search"],
  ["WebFetch", "globe"],
  ["TodoWrite", "tray"],
]);

export function toolIcon(tool: ToolPayload | undefined): IconName {
  if (tool?.subagent) return "subagent";
  const name = nativeToolName(tool?.tool ?? "");
  return EDIT_TOOL_NAMES.has(name) ? "pencil" : (ICONS.get(name) ?? "sparkle");
}

const TOLD_BY = ["command", "file_path", "path", "pattern", "query", "url", "description"];

/** What a call is about: a file, a command, a search; the tool's name when it doesn't say. */
export function toolObject(tool: ToolPayload): string {
  const input = inputFields(tool);
  const told = [tool.path, shellInput(tool), ...TOLD_BY.map((field) => input[field])];
  const isTold = (value: unknown) => typeof value === "string" && value.trim() !== "";
  return (told.find(isTold) as string | undefined) ?? tool.tool ?? "";
}

/** A shorter form: for a changed file, only its name. */
export function toolObjectShort(tool: ToolPayload): string {
  const object = toolObject(tool);
  const isEdit = EDIT_TOOL_NAMES.has(nativeToolName(tool.tool ?? ""));
  return (isEdit && object.slice(object.lastIndexOf("/") + 1)) || object;
}
