import type { StepPayload, ToolPayload } from "../payloads";
import { oncePerCall } from "./oncePerCall";
import { joinPrograms, type Programs, programsOf } from "./shellPrograms";
import { shellInput } from "./toolInput";
import { nativeToolName } from "./toolName";

/** How the service words the title of a step that it names after the programs that ran. */
export const RUN_WORD = "运行 ";
export const PART_SEPARATOR = " · ";
export const MORE_MARK = " 等";

const CUT_MARK = "…";
const SHELLS: ReadonlySet<string> = new Set(["bash", "sh", "zsh", "dash"]);
/** So many programs of a shell wrapper are named before "and more" has to do. */
const EXPANSION_MAX = 3;

/**
 * The step with a title that names what really ran: the script in place of its interpreter, the
 * programs inside a shell wrapper in place of the shell, and nothing that only stands in quotes.
 * The same step when its title is right already; without a title when nothing of it was true.
 */
export function displayStep(step: StepPayload, tools: readonly ToolPayload[]): StepPayload {
  if (step.title_source !== "tool_summary" || !step.title) return step;
  const title = fixToolSummaryTitle(step.title, tools);
  if (title === step.title) return step;
  const { title: _wrong, ...rest } = step;
  return title ? { ...rest, title } : rest;
}

export function fixToolSummaryTitle(
  title: string,
  tools: readonly ToolPayload[],
): string | undefined {
  if (!title.includes(RUN_WORD)) return title;
  const commands = tools.flatMap((tool) => programsOfCall(tool));
  return commands.length > 0 ? repair(title, joinPrograms(commands)) : title;
}

/** One entry for a shell's call whose command is known, none for any other. */
const programsOfCall = oncePerCall((tool): readonly Programs[] => {
  const command = nativeToolName(tool.tool ?? "") === "Bash" ? shellInput(tool) : "";
  return command.trim() ? [programsOf(command)] : [];
});

function repair(title: string, ran: Programs): string | undefined {
  let more = title.endsWith(MORE_MARK);
  const parts = (more ? title.slice(0, -MORE_MARK.length) : title).split(PART_SEPARATOR);
  const kept: string[] = [];
  const partOf = (program: string) => RUN_WORD + (ran.scripts.get(program) || program);

  parts.forEach((part, index) => {
    const program = programOfPart(part);
    const isCut = index === parts.length - 1 && part.endsWith(CUT_MARK);
    if (!program || isCut) {
      kept.push(part);
    } else if (!ran.naive.has(program) || ran.proper.has(program)) {
      if (!kept.includes(partOf(program))) kept.push(partOf(program));
    } else if (SHELLS.has(program)) {
      const named = new Set(
        [...ran.wrapped].map(partOf).filter((inside) => !kept.includes(inside)),
      );
      const room = Math.max(0, EXPANSION_MAX - kept.length);
      kept.push(...[...named].slice(0, room));
      if (named.size > room) more = true;
    }
  });
  return kept.length > 0 ? kept.join(PART_SEPARATOR) + (more ? MORE_MARK : "") : undefined;
}

/** The program that a part of a title names; nothing when the part says something else. */
export function programOfPart(part: string): string | undefined {
  if (!part.startsWith(RUN_WORD)) return undefined;
  const program = part.slice(RUN_WORD.length);
  return /^\S+$/.test(program) ? program : undefined;
}
