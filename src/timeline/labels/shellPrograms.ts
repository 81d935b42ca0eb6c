import { normalizeSegment } from "./shellPrefix";
import { splitCommandsDetailed } from "./shellSegments";
import { unwrapShell } from "./shellWrapper";

const INTERPRETERS: ReadonlySet<string> = new Set(
  "python python2 python3 node bash sh zsh ruby perl php tsx ts-node deno bun osascript".split(" "),
);
/** With one of these an interpreter runs no script file, or another word than the first names it. */
const SCRIPT_FLAGS: ReadonlySet<string> = new Set(
  "-m -c -e --eval -p --print -r --require --import --loader".split(" "),
);
const SKIPPED: ReadonlySet<string> = new Set("cd pushd popd export set unset source".split(" "));

const PROGRAM = /^[A-Za-z][\w.+-]{0,23}/;
const SCRIPT_PATH = /^(?!-)\S*\.[A-Za-z]\w{0,5}$/;

/** A single command in which a shell finds nothing to read in its own way. */
const PLAIN = /^[\w ./@%+=:,-]+$/;

const NONE: ReadonlySet<string> = new Set();
const NO_SCRIPTS: ReadonlyMap<string, string> = new Map();

/** The programs that shell commands ran, read in several ways. */
export type Programs = {
  /** As found by whoever takes no notice of quotes, as the service does for its titles. */
  naive: ReadonlySet<string>;
  /** As a shell would run them. */
  proper: ReadonlySet<string>;
  /** Those that ran inside a shell wrapper, in order. */
  wrapped: ReadonlySet<string>;
  /** The script that an interpreter ran; empty when there were several, or none with a name. */
  scripts: ReadonlyMap<string, string>;
};

export function programsOf(command: string): Programs {
  // Reading the rest takes several times as long.
  const only = PLAIN.test(command) ? programOf(command) : "";
  if (only && !INTERPRETERS.has(only)) {
    const all = new Set([only]);
    return { naive: all, proper: all, wrapped: NONE, scripts: NO_SCRIPTS };
  }
  const naive = new Set(command.split(/&&|\|\||[;\n|]/).map(programOf));
  const script = unwrapShell(command);
  const { segments, unclosed } = splitCommandsDetailed(script);
  if (unclosed) return { naive, proper: naive, wrapped: NONE, scripts: NO_SCRIPTS };
  const proper = segments.map(programOf);
  const inside = script === command ? [] : proper.filter((name) => name && !SKIPPED.has(name));
  const scripts = new Map<string, string>();
  segments.forEach((segment, index) => {
    const program = proper[index] ?? "";
    if (INTERPRETERS.has(program)) addScript(scripts, program, scriptOf(segment));
  });
  return { naive, proper: new Set(proper), wrapped: new Set(inside), scripts };
}

export function joinPrograms(commands: readonly Programs[]): Programs {
  const [only] = commands;
  if (only && commands.length === 1) return only;
  const scripts = new Map<string, string>();
  for (const command of commands) {
    for (const [program, name] of command.scripts) addScript(scripts, program, name);
  }
  const all = (of: "naive" | "proper" | "wrapped") =>
    new Set(commands.flatMap((command) => [...command[of]]));
  return { naive: all("naive"), proper: all("proper"), wrapped: all("wrapped"), scripts };
}

function addScript(scripts: Map<string, string>, program: string, name: string): void {
  scripts.set(program, (scripts.get(program) ?? name) === name ? name : "");
}

function programOf(segment: string): string {
  return PROGRAM.exec(normalizeSegment(segment))?.[0] ?? "";
}

function scriptOf(segment: string): string {
  const words = normalizeSegment(segment).split(/\s+/).slice(1);
  const args = words.map((word) => word.replace(/^["']/, "").replace(/["']$/, ""));
  if (args.some((arg) => SCRIPT_FLAGS.has(arg))) return "";
  const path = args.find((arg) => !arg.startsWith("-")) ?? "";
  return SCRIPT_PATH.test(path) ? path.slice(path.lastIndexOf("/") + 1) : "";
}
