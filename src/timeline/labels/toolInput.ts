import { fieldsOf } from "@/core/contract/outsideData";
import type { ToolPayload } from "../payloads";

type WithInput = Pick<ToolPayload, "input">;

/** The service puts this in place of an input that is too long to keep. */
const ELIDED = /^<\d+ 字符>$/;

/** A tool call's input by field; empty for tools that take a plain text. */
export function inputFields({ input }: WithInput): Readonly<Record<string, unknown>> {
  return fieldsOf(input);
}

/** The shell text that a tool call ran; empty when it isn't known. */
export function shellInput(tool: WithInput): string {
  const command = typeof tool.input === "string" ? tool.input : inputFields(tool).command;
  return typeof command === "string" && !ELIDED.test(command.trim()) ? command : "";
}
