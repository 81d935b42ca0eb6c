const LABEL_ASSIGNMENT =
  /^[A-Za-z_]\w*=(?:"[^"]*"|'[^']*'|\$\([^)]*\)\S*|`[^`]*`\S*|(?!\$\(|`)\S*)\s+/;
const ASSIGNMENT = /^[A-Za-z_]\w*=(?:"[^"]*"|'[^']*'|\S*)\s+/;
const WRAPPER_COMMAND = /^(?:sudo|time|env|nohup|exec|command)\s+/;

/** A command without opening brackets and variables in front, as labels show it. */
export function stripEnvPrefix(segment: string): string {
  return withoutPrefixes(segment.trim().replace(/^[({]+\s*/, ""), [LABEL_ASSIGNMENT]);
}

/** A command reduced to its program and arguments, for the program's name. */
export function normalizeSegment(segment: string): string {
  const bare = segment.trim().replace(/^\(+/, "");
  // The first word's directory goes too.
  return withoutPrefixes(bare, [ASSIGNMENT, WRAPPER_COMMAND]).replace(/^\S*\/(?=\S)/, "");
}

function withoutPrefixes(command: string, prefixes: readonly RegExp[]): string {
  let rest = command;
  for (;;) {
    const length = prefixes.reduce((found, prefix) => found || matchLength(prefix, rest), 0);
    if (length === 0) return rest;
    rest = rest.slice(length);
  }
}

function matchLength(pattern: RegExp, text: string): number {
  return pattern.exec(text)?.[0].length ?? 0;
}
