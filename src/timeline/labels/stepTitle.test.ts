import { expect, test } from "vitest";
import { stepHeadingMsg } from "./stepHeading";
import { displayStep } from "./stepTitle";

const bash = (...commands: string[]) =>
  commands.map((command, index) => ({
    tool_call_id: `t${index}`,
    tool: "Bash",
    input: { command },
  }));
const step = (title: string) => ({ step_id: "s1", title, title_source: "tool_summary", added: 2 });

const wrapped = "bash -lc 'cd app && pytest -q && make && go build && tar x'";

test.each([
  ["a shell wrapper", "运行 bash", bash("bash -lc 'cd app && pytest -q'"), "运行 pytest"],
  [
    "an interpreter",
    "运行 python3",
    bash("FOO=1 python3 scripts/build.py --fast"),
    "运行 build.py",
  ],
  [
    "text in quotes",
    "运行 python · 运行 print",
    bash('python -c "import a; print(1)"'),
    "运行 python",
  ],
  ["only text in quotes", "运行 print", bash('python -c "import a; print(1)"'), undefined],
  [
    "more programs than fit",
    "运行 bash · 运行 ls",
    bash(wrapped, "ls"),
    "运行 pytest · 运行 make · 运行 go · 运行 ls 等",
  ],
  [
    "the same wrapper twice",
    "运行 bash · 运行 bash",
    bash("bash -c 'make'", "bash -c 'make'"),
    "运行 make",
  ],
  ["a program behind a wrapper command", "运行 make", bash("sudo make install"), "运行 make"],
])("names what ran: %s", (_name, title, tools, expected) => {
  expect(displayStep(step(title), tools)).toEqual({
    step_id: "s1",
    title_source: "tool_summary",
    added: 2,
    ...(expected && { title: expected }),
  });
});

test.each([
  ["two scripts of one interpreter", step("运行 python3"), bash("python3 a.py", "python3 b.py")],
  ["an interpreter with a module", step("运行 python3"), bash("python3 -m pytest")],
  ["a last part that was cut", step("运行 git · 运行 ma…"), bash("git status && make test")],
  ["a title without programs", step("读取 3 个文件"), bash("ls")],
  ["no shell commands", step("运行 print"), [{ tool_call_id: "t", tool: "Read" }]],
  ["an input that was left out", step("运行 print"), bash(" <120 字符> ")],
  ["another kind of title", { ...step("运行 bash"), title_source: "plan_item" }, bash(wrapped)],
])("hands the same step back: %s", (_name, given, tools) => {
  expect(displayStep(given, tools)).toBe(given);
});

test.each([
  ["运行 git · 运行 make 等", "Ran git · Ran make and more"],
  ["运行 git · 编辑 a.ts", "Ran ls"],
  ["Tidy up", "Tidy up"],
])("a heading for %j in English", (title, en) => {
  expect(stepHeadingMsg(step(title), bash("ls"))).toEqual({ zh: title, en });
});

test("headings that people or models wrote stay as they are, and none is made up", () => {
  const written = { ...step("修复测试"), title_source: "plan_item" };
  expect(stepHeadingMsg(written, bash("ls"))).toEqual({ zh: "修复测试", en: "修复测试" });
  expect(stepHeadingMsg({ step_id: "s1" }, bash("ls"))).toBeUndefined();
});
