import { fieldsOf, isRecord, jsonOf, trimmedText } from "@/core/contract/outsideData";
import { ownValue } from "@/core/ownValue";

type Question = { question?: string; secret?: boolean };

/**
 * What was answered to the questions of an approval, read from the output of the tool call that
 * asked them; nothing when there is no readable answer. Answers to secret questions are left out.
 */
export function questionAnswerText(
  approval: { question?: string; questions?: readonly Question[] },
  output: unknown,
): string | undefined {
  const answers = answersOf(output);
  if (!answers) return undefined;
  const questions = approval.questions?.length ? approval.questions : [approval];
  // Answers are found by the question's text, which a secret question may share with another.
  const secret = new Set(
    questions.filter((item: Question) => item.secret).map((item) => item.question),
  );
  const texts = questions
    .filter((item) => item.question && !secret.has(item.question))
    .map((item) => answerText(ownValue(answers, item.question ?? "")))
    .filter(Boolean);
  return texts.length > 0 ? texts.join("；") : undefined;
}

function answersOf(output: unknown): Record<string, unknown> | undefined {
  if (typeof output !== "string" || !output.startsWith("{")) return undefined;
  const { answers } = fieldsOf(jsonOf(output));
  return isRecord(answers) ? answers : undefined;
}

function answerText(answer: unknown): string {
  const texts = Array.isArray(answer) ? answer : [answer];
  return texts.map(trimmedText).filter(Boolean).join("、");
}
