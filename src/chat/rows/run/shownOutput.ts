import { trimmedText } from "@/core/contract/outsideData";
import { headOf } from "@/timeline/text/cutText";

/**
 * More than is ever shown, so that "…" still tells of the rest. Without the cut, a log of megabytes would
 * be laid out.
 */
const MOST = { lines: 80, letters: 8000 };

/** What colours a text, moves the cursor, or begins and ends a link. The output may end within one. */
// biome-ignore lint/suspicious/noControlCharactersInRegex: They are what it looks for.
const CODES = /\u001b(?:\[[0-?]*[ -/]*[@-~]?|\][^\u0007\u001b\n]*\u0007?|[ -/]*[0-~]?)/g;

/** The beginning of a tool's output, as a terminal shows it when all is written. */
export function shownOutput(output: unknown): string {
  const lines = trimmedText(output).split("\n", MOST.lines).map(lastState);
  return headOf(lines.join("\n").replace(CODES, ""), MOST.letters).trim();
}

/** Takes the cursor to the first column, as "\r" does. What npm and others in Node write for each state. */
const TO_START = "\u001b[1G";

/** A "\r" behind which a line is only coloured: `git diff` marks the line ends of Windows so. */
// biome-ignore lint/suspicious/noControlCharactersInRegex: They are what it looks for.
const COLOURED_END = /\r(?:\u001b\[[\d;]*m)+\s*$/;

/** A progress bar begins its line anew for each state, so a single line may be megabytes long. */
function lastState(line: string): string {
  const written = line.replaceAll(TO_START, "\r").replace(COLOURED_END, "").trimEnd();
  const start = written.lastIndexOf("\r") + 1;
  return written.slice(start, start + MOST.letters);
}
