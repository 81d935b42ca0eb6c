/*
 * Turns an answer in two languages into a scripted turn: a short thought, then the text in one
 * language, with its actions, if it has some, as JSON in a fenced `wb-action` block at the end.
 */
import type { AssistantActionKindValues } from "@/core/contract/values/assistant";
import { say, think } from "../agent/steps";
import type { TurnScript } from "../agent/turnScript";
import type { Language, Pair } from "../language";

/** What an answer offers to do. */
export type Action = {
  kind: (typeof AssistantActionKindValues)[number];
  title: Pair;
  route?: string;
  payload?: Readonly<Record<string, string | boolean>>;
};

export type Answer = Pair & { actions?: readonly Action[] };

export const page = (route: string, en: string, zh: string): Action => ({
  kind: "open_page",
  title: { en, zh },
  route,
});

export const change = (payload: Action["payload"], en: string, zh: string): Action => ({
  kind: "apply_config",
  title: { en, zh },
  payload,
});

/** A block as clients find it in the answer's text. */
export const block = (body: string) => `\`\`\`wb-action\n${body}\n\`\`\``;

/** The turn that gives the answer. */
export function answering(answer: Answer, language: Language): TurnScript {
  // Each title becomes a plain string in the language of the answer; the other fields stay.
  const actions = answer.actions?.map((action) => ({ ...action, title: action.title[language] }));
  // Without `actions` there is no block, but an empty list is truthy and gives a block with `[]`.
  const text = actions
    ? `${answer[language]}\n\n${block(JSON.stringify(actions))}`
    : answer[language];
  return [
    think(language === "zh" ? "先看看账号。" : "Let me look at the account.", 1200),
    say(text),
  ];
}
