/*
 * Builds step objects for the scripts, so that a script states just what differs. The tool
 * builders spread `extras` last: what a caller passes replaces the defaults, such as the path or
 * the exit code.
 */
import type { Payload } from "../sessions/sessionLog";
import type { EventStep, Step, ToolStep } from "./turnScript";

/** Short forms of the steps that scripts are mostly made of. */

export const think = (text: string, ms = 2400): Step => ({ do: "think", text, ms });

export const say = (text: string): Step => ({ do: "say", text });

/**
 * Leaves out what the builders take as arguments or fix themselves; `edit` and `write` therefore
 * give their steps no output.
 */
type ToolExtras = Partial<Omit<ToolStep, "do" | "tool" | "input" | "output">>;

/**
 * `{ failed: true }` gives exit code 1, unless `extras` also holds an `exitCode`, which then wins.
 */
export const run = (command: string, output = "", extras: ToolExtras = {}): ToolStep => ({
  do: "tool",
  tool: "Bash",
  input: { command },
  output,
  exitCode: extras.failed ? 1 : 0,
  ...extras,
});

export const read = (path: string, output = "", extras: ToolExtras = {}): ToolStep => ({
  do: "tool",
  tool: "Read",
  input: { file_path: path },
  path,
  output,
  ...extras,
});

export const edit = (
  path: string,
  from: string,
  to: string,
  extras: ToolExtras = {},
): ToolStep => ({
  do: "tool",
  tool: "Edit",
  input: { file_path: path, old_string: from, new_string: to },
  path,
  ...extras,
});

export const write = (path: string, content: string, extras: ToolExtras = {}): ToolStep => ({
  do: "tool",
  tool: "Write",
  input: { file_path: path, content },
  path,
  ...extras,
});

export const search = (query: string, output: string, extras: ToolExtras = {}): ToolStep => ({
  do: "tool",
  tool: "WebSearch",
  input: { query },
  output,
  ...extras,
});

/** Nothing is left of what pays for the model. */
export const quotaExhausted: EventStep = {
  do: "event",
  type: "error",
  payload: {
    code: "quota_exhausted",
    message: "The usage limit of this model is reached.",
    retryable: true,
  },
};

/**
 * A `status` among `fields` would replace `name`, because the fields are spread after it.
 */
export const status = (name: string, fields: Payload = {}, ms = 1000): EventStep => ({
  do: "event",
  type: "status",
  payload: { status: name, ...fields },
  ms,
});
