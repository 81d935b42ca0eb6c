import type { ZhEnMsg } from "@/core/pair";
import type { StepPayload, ToolPayload } from "../payloads";
import { stepLabelMsg } from "./stepLabel";
import { MORE_MARK, PART_SEPARATOR, programOfPart } from "./stepTitle";

const CHINESE = /[\u3400-\u9fff]/;

/**
 * The heading of a step in both languages; none when the step has no title. Titles that the service
 * puts together from tools come in Chinese only. Take the step as `displayStep` gives it.
 */
export function stepHeadingMsg(
  step: StepPayload | undefined,
  tools: readonly ToolPayload[],
): ZhEnMsg | undefined {
  const title = step?.title;
  if (!title) return undefined;
  if (step.title_source !== "tool_summary" || !CHINESE.test(title)) return { zh: title, en: title };
  const first = tools[0];
  const english = ranPrograms(title) ?? (first ? stepLabelMsg(first).en : title);
  return { zh: title, en: english };
}

/** "Ran git · Ran make and more"; nothing when the title names more than programs. */
function ranPrograms(title: string): string | undefined {
  const more = title.endsWith(MORE_MARK);
  const parts = (more ? title.slice(0, -MORE_MARK.length) : title).split(PART_SEPARATOR);
  const names = parts.map(programOfPart);
  if (!names.every(Boolean)) return undefined;
  return names.map((name) => `Ran ${name}`).join(PART_SEPARATOR) + (more ? " and more" : "");
}
