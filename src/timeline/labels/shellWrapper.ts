const WRAPPER =
  /^(?:\/bin\/|\/usr\/bin\/|\/usr\/bin\/env[ \t]+)?(?:bash|sh|zsh|dash)[ \t]+-[abd-z]*c[a-z]*[ \t]+/;

/** A character that makes of a command more than one plain command. */
const SYNTAX = /[;&|<>()`\n#]/;

/**
 * The script that a command such as `bash -lc 'make test'` hands to a shell. Any command that isn't
 * plainly of that form comes back as the very same text.
 */
export function unwrapShell(command: string): string {
  const trimmed = command.trim();
  const wrapper = WRAPPER.exec(trimmed);
  if (!wrapper) return command;
  const word = readScriptWord(trimmed, wrapper[0].length);
  if (!word?.quoted || !word.text.trim()) return command;
  return SYNTAX.test(trimmed.slice(word.end)) ? command : word.text;
}

type ScriptWord = { text: string; quoted: boolean; end: number };

/** The word as a shell would hand it on; nothing when only a shell could tell. */
function readScriptWord(text: string, start: number): ScriptWord | undefined {
  let word = "";
  let quoted = false;
  let at = start;
  while (at < text.length) {
    const char = text.charAt(at);
    if (" \t\n\r".includes(char)) break;
    if (char === "'" || char === '"') {
      const part = char === "'" ? readSingleQuoted(text, at) : readDoubleQuoted(text, at);
      if (!part) return undefined;
      word += part.text;
      at = part.end;
      quoted = true;
    } else if (char === "\\" && at + 1 < text.length) {
      word += text.charAt(at + 1);
      at += 2;
    } else if (SYNTAX.test(char)) {
      return undefined;
    } else {
      word += char;
      at++;
    }
  }
  return { text: word, quoted, end: at };
}

type QuotedPart = { text: string; end: number };

function readSingleQuoted(text: string, start: number): QuotedPart | undefined {
  const end = text.indexOf("'", start + 1);
  return end < 0 ? undefined : { text: text.slice(start + 1, end), end: end + 1 };
}

function readDoubleQuoted(text: string, start: number): QuotedPart | undefined {
  let part = "";
  for (let at = start + 1; at < text.length; at++) {
    const char = text.charAt(at);
    const next = text.charAt(at + 1);
    if (char === '"') return { text: part, end: at + 1 };
    if (char === "`" || (char === "$" && next === "(")) return undefined;
    if (char === "\\" && next && '"\\$`\n'.includes(next)) {
      if (next !== "\n") part += next;
      at++;
    } else {
      part += char;
    }
  }
  return undefined;
}
