/**
 * Where Markdown's fenced code begins and ends. Everything that looks at answers line by line goes by
 * these rules, so that chunks, the markup filter and the drawn text never disagree about what is code.
 */

/** A line that could open or close fenced code. */
export type FenceLine = {
  /** The backticks or tildes. */
  run: string;
  /** What follows them. */
  info: string;
};

const FENCE_LINE = /^ {0,3}(`{3,}|~{3,})([\s\S]*)$/;

export function readFenceLine(line: string): FenceLine | undefined {
  const match = FENCE_LINE.exec(line);
  return match ? { run: match[1] ?? "", info: match[2] ?? "" } : undefined;
}

/** Backticks with more of them behind are inline code. */
export function opensFence({ run, info }: FenceLine): boolean {
  return run.startsWith("~") || !info.includes("`");
}

export function closesFence({ run, info }: FenceLine, openRun: string): boolean {
  return run.startsWith(openRun) && info.trim() === "";
}
