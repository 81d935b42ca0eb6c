/*
 * Reads the latest events of the given sessions, merges those of one tool call into a step, and
 * turns the steps into terminal lines in the order they began. Each line is cut to the width
 * instead of running on, so a step takes at most four.
 */
import { fieldsOf } from "@/core/contract/outsideData";
import type { ServiceSession } from "../sessions/serviceSession";
import type { Payload } from "../sessions/sessionLog";
import { wrapText } from "./textWidth";

export type TerminalLine = { text: string; ink: "prompt" | "plain" };

/** Of a step's output, only its beginning shows. */
const OUTPUT_LINES = 3;
/** Older events of a session would not fit any more. */
const LATEST_EVENTS = 40;

/** What agents have done last on the computer; a mere prompt while nobody works there. */
export function terminalLines(sessions: readonly ServiceSession[], width: number): TerminalLine[] {
  const steps = new Map<unknown, { at: string; call: Payload }>();
  for (const { log } of sessions) {
    for (const event of log.after(Math.max(0, log.lastSeq - LATEST_EVENTS))) {
      if (event.type !== "tool") continue;
      const id = event.payload.tool_call_id;
      const begun = steps.get(id);
      // Later fields win, while the input from an earlier event stays if a later one lacks it. The
      // time stays that of the first event seen, so new output doesn't move a step.
      const call = { ...begun?.call, ...event.payload };
      steps.set(id, { at: begun?.at ?? event.created_at, call });
    }
  }
  const latest = [...steps.values()].sort((a, b) => a.at.localeCompare(b.at));
  const lines = latest.flatMap(({ call }) => linesOf(call));
  // Only the step that began last decides about the closing prompt. Without steps the phase is
  // undefined, which gives the prompt too.
  const phase = latest.at(-1)?.call.phase;
  if (phase !== "started" && phase !== "output") lines.push({ text: "$ ", ink: "prompt" });
  return lines.map(({ text, ink }) => ({ text: wrapText(text, width)[0] ?? "", ink }));
}

function linesOf({ tool, input, output }: Payload): TerminalLine[] {
  const { command, file_path, query } = fieldsOf(input);
  const subject = command ?? file_path ?? query;
  if (typeof subject !== "string") return [];
  const [first = ""] = subject.split("\n");
  // Splitting an empty output would give one blank line.
  const said = typeof output === "string" && output !== "" ? output.split("\n") : [];
  return [
    {
      text: command === undefined ? `$ ${String(tool).toLowerCase()} ${first}` : `$ ${first}`,
      ink: "prompt",
    },
    ...said.slice(0, OUTPUT_LINES).map((text): TerminalLine => ({ text, ink: "plain" })),
  ];
}
