import { expect, test } from "vitest";
import type { ToolPayload } from "../payloads";
import { commandHead, stepLabelMsg } from "./stepLabel";

test.each([
  ["cd app && make test", "make test"],
  ["export A=1; set -e; cd /x; sudo make install", "sudo make install"],
  ["pushd a; popd", "pushd a"],
  ["cdx y; ls", "cdx y"],
  ["FOO=1 BAR='a b' make", "make"],
  ["A=1", "A=1"],
  ["bash -lc 'cd app && pytest -q'", "pytest -q"],
  ["(cd web && make)", "make"],
  ["{ ls; }", "ls"],
  ["echo done)", "echo done"],
  ["python -c 'print(1)'", "python -c 'print(1)'"],
  ["echo 'a\nb'", "echo 'a b'"],
  ["a".repeat(100), `${"a".repeat(80)}…`],
  [`${"a".repeat(79)}😀b`, `${"a".repeat(79)}…`],
  ["", ""],
])("the head of %j", (command, head) => {
  expect(commandHead(command)).toBe(head);
});

test.each<[Partial<ToolPayload>, string, string]>([
  [{ tool: "Bash", input: "ls -la" }, "运行 ls -la", "Ran ls -la"],
  [{ tool: "mcp__wb_local__bash", input: { command: "ls" } }, "运行 ls", "Ran ls"],
  [{ tool: "shell", input: { command: "<4200 字符>" } }, "运行命令", "Run command"],
  [{ tool: "Read", path: "src/app/" }, "读取 app", "Read app"],
  [{ tool: "Read", input: { file_path: "/" } }, "读取 /", "Read /"],
  [{ tool: "apply_patch", path: "a/b.ts" }, "编辑 b.ts", "Edited b.ts"],
  [{ tool: "Grep", input: { pattern: "", query: "foo" } }, "搜索 foo", "Searched foo"],
  [{ tool: "WebFetch", input: { url: "https://a.dev/x" } }, "访问 a.dev/x", "Opened a.dev/x"],
  [{ tool: "WebFetch" }, "访问网页", "Open web page"],
  [{ tool: "deploy", input: { command: null, path: "x" } }, "deploy x", "deploy x"],
  [{ tool: "deploy", input: { command: 3, path: "x" } }, "deploy", "deploy"],
  [{ tool: "deploy", input: "all" }, "deploy", "deploy"],
  [
    { tool: "Bash", subagent: { agent_type: "reviewer", description: "check diff" } },
    "子代理 reviewer：check diff",
    "Subagent reviewer: check diff",
  ],
  [{ tool: "Task", subagent: { task_type: "local_workflow" } }, "工作流", "Workflow"],
])("labels %j", (tool, zh, en) => {
  expect(stepLabelMsg({ tool_call_id: "t1", ...tool })).toEqual({ zh, en });
});
