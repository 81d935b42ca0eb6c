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

/** The programs that a step's shell commands ran, read in several ways. */
export type Programs = {
  /** As found by whoever takes no notice of quotes, as the service does for its titles. */
  naive: ReadonlySet<string>;
  /** As a shell would run them. */
  proper: ReadonlySet<string>;
  /** Those that ran inside a shell wrapper, in order. */
  wrapped: readonly string[];
  /** The script that an interpreter ran; empty when there were several, or none with a name. */
  scripts: ReadonlyMap<string, string>;
};

export function programs(commands: readonly string[]): Programs {
  const naive = new Set<string>();
  const proper = new Set<string>();
  const wrapped = new Set<string>();
  const scripts = new Map<string, string>();

  for (const command of commands) {
    const naivePrograms = command.split(/&&|\|\||[;\n|]/).map(programOf);
    addAll(naive, naivePrograms);
    const script = unwrapShell(command);
    const { segments, unclosed } = splitCommandsDetailed(script);
    if (unclosed) {
      addAll(proper, naivePrograms);
      continue;
    }
    const found = segments.map(programOf);
    addAll(proper, found);
    if (script !== command) {
      addAll(
        wrapped,
        found.filter((program) => !SKIPPED.has(program)),
      );
    }
    segments.forEach((segment, index) => {
      const program = found[index] ?? "";
      if (!INTERPRETERS.has(program)) return;
      const name = scriptOf(segment);
      scripts.set(program, (scripts.get(program) ?? name) === name ? name : "");
    });
  }
  return { naive, proper, wrapped: [...wrapped], scripts };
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

function addAll(set: Set<string>, names: readonly string[]): void {
  for (const name of names) if (name) set.add(name);
}
