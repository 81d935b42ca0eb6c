import { expect, test } from "vitest";
import { unwrapShell } from "./shellWrapper";

test.each([
  ["bash -lc 'cd app && pytest -q'", "cd app && pytest -q"],
  ["/usr/bin/env bash -ec 'make'", "make"],
  ['sh -c "echo \\"hi\\" \\$HOME"', 'echo "hi" $HOME'],
  ["bash -c 'a'\"b\" arg", "ab"],
])("finds the script of %j", (command, script) => {
  expect(unwrapShell(command)).toBe(script);
});

test.each([
  " make ",
  "bash -c 'echo hi' 2>&1",
  "bash -l -c 'make'",
  "bash -c ls",
  "bash -c 'x' # note",
  "bash -c 'x' && ls",
  'bash -c "echo $(date)"',
  "bash -c 'open",
  "bash -c '  '",
  "bashful -c 'x'",
])("leaves %j as it is", (command) => {
  expect(unwrapShell(command)).toBe(command);
});
