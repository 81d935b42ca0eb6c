import type { ToolPayload } from "../payloads";

/** The service puts this in place of an input that is too long to keep. */
const ELIDED = /^<\d+ 字符>$/;

/** The shell text that a tool call ran; empty when it isn't known. */
export function shellInput({ input }: Pick<ToolPayload, "input">): string {
  const command =
    typeof input === "string" ? input : (input as { command?: unknown } | null)?.command;
  return typeof command === "string" && !ELIDED.test(command.trim()) ? command : "";
}
