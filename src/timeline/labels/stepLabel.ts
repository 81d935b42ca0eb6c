import { trimmedText } from "@/core/contract/outsideData";
import type { ZhEnMsg } from "@/core/pair";
import type { SubagentRecord, ToolPayload } from "../payloads";
import { cutText, withoutEnd } from "../text/cutText";
import { oncePerCall } from "./oncePerCall";
import { stripEnvPrefix } from "./shellPrefix";
import { splitCommands } from "./shellSegments";
import { unwrapShell } from "./shellWrapper";
import { inputFields, shellInput } from "./toolInput";
import { EDIT_TOOL_NAMES, nativeToolName } from "./toolName";

const HEAD_MAX = 80;

/** Commands that only prepare the one that matters. */
const PREPARING = /^(?:cd|pushd|popd|export|set)(?:\s|$)/;

/** The verb before an object, and what stands there without one. */
type Words = { verb: ZhEnMsg; alone: ZhEnMsg };

const WORDS = {
  run: { verb: { zh: "运行", en: "Ran" }, alone: { zh: "运行命令", en: "Run command" } },
  read: { verb: { zh: "读取", en: "Read" }, alone: { zh: "读取文件", en: "Read file" } },
  edit: { verb: { zh: "编辑", en: "Edited" }, alone: { zh: "编辑文件", en: "Edit file" } },
  search: { verb: { zh: "搜索", en: "Searched" }, alone: { zh: "搜索", en: "Search" } },
  open: { verb: { zh: "访问", en: "Opened" }, alone: { zh: "访问网页", en: "Open web page" } },
  delegate: {
    verb: { zh: "委派子任务", en: "Delegated subtask" },
    alone: { zh: "委派子任务", en: "Delegate subtask" },
  },
} satisfies Record<string, Words>;

/** The first command of a shell text that does something, on one line. */
export function commandHead(command: string): string {
  const segments = splitCommands(unwrapShell(command)).map(stripEnvPrefix).filter(Boolean);
  const head = segments.find((segment) => !PREPARING.test(segment)) ?? segments[0] ?? "";
  return cutText(withoutLooseBrackets(onOneLine(head)), HEAD_MAX);
}

/**
 * What a tool call does, in a few words. A label begins with its verb; when it names an object, one
 * space stands between them, and rows that show only the verb cut it there.
 */
export const stepLabelMsg = oncePerCall((tool): ZhEnMsg => {
  if (tool.subagent) return subagentLabelMsg(tool.subagent);
  const reported = tool.tool ?? "";
  const name = nativeToolName(reported);
  const input = inputFields(tool);
  switch (name) {
    case "Bash":
      return label(WORDS.run, commandHead(shellInput(tool)));
    case "Read":
      return label(WORDS.read, touchedFile(tool));
    case "Grep":
    case "Glob":
    case "WebSearch":
      return label(WORDS.search, trimmedText(input.pattern) || trimmedText(input.query));
    case "WebFetch":
      return label(WORDS.open, trimmedText(input.url).replace(/^https?:\/\//, ""));
    case "Task":
    case "Agent":
      return label(WORDS.delegate, trimmedText(input.description));
    case "TodoWrite":
      return { zh: "更新任务清单", en: "Update task list" };
    case "ImageGeneration":
      return { zh: "生成图片", en: "Generate image" };
  }
  if (EDIT_TOOL_NAMES.has(name)) return label(WORDS.edit, touchedFile(tool));
  const { command, file_path, path, pattern, url } = input;
  const argument = trimmedText(command ?? file_path ?? path ?? pattern ?? url);
  return label(sameWord({ zh: reported, en: reported }), argument);
});

export function stepLabel(tool: ToolPayload): string {
  return stepLabelMsg(tool).zh;
}

export function subagentLabelMsg(subagent: SubagentRecord): ZhEnMsg {
  const isWorkflow = subagent.task_type === "local_workflow";
  const kind = isWorkflow ? { zh: "工作流", en: "Workflow" } : { zh: "子代理", en: "Subagent" };
  const name = trimmedText(isWorkflow ? subagent.workflow_name : subagent.agent_type);
  const base = label(sameWord(kind), name);
  const description = trimmedText(subagent.description);
  if (!description) return base;
  return { zh: `${base.zh}：${description}`, en: `${base.en}: ${description}` };
}

export function subagentLabel(subagent: SubagentRecord): string {
  return subagentLabelMsg(subagent).zh;
}

function label({ verb, alone }: Words, object: string): ZhEnMsg {
  return object ? { zh: `${verb.zh} ${object}`, en: `${verb.en} ${object}` } : alone;
}

function sameWord(word: ZhEnMsg): Words {
  return { verb: word, alone: word };
}

function touchedFile(tool: ToolPayload): string {
  const input = inputFields(tool);
  const path = trimmedText(tool.path) || trimmedText(input.file_path) || trimmedText(input.path);
  const bare = withoutEnd(path, "/");
  return bare.slice(bare.lastIndexOf("/") + 1) || path;
}

/** A quoted argument or a substitution may span lines. */
function onOneLine(command: string): string {
  if (!command.includes("\n")) return command;
  const lines = command.split("\n").map((line) => line.trim());
  return lines.filter(Boolean).join(" ");
}

/** Splitting leaves closing brackets behind whose opening ones stood in front of another command. */
function withoutLooseBrackets(command: string): string {
  if (!/[)}]$/.test(command) || /[({]/.test(command)) return command;
  return withoutEnd(command, " \t\r\n)}");
}
