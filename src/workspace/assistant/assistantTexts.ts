import type { AssistantUnavailableReasonValues } from "@/core/contract/values/assistant";
import { ownValue } from "@/core/ownValue";
import { hasPlus, type PlusUi } from "@/data/plan/plusSource";
import { textKey } from "@/i18n/textKey";
import { headOf } from "@/timeline/text/cutText";
import { type KeyOrRaw, raw, toTranslate } from "./keyOrRaw";

const UNAVAILABLE: Readonly<Record<(typeof AssistantUnavailableReasonValues)[number], string>> = {
  no_subscription: textKey("The assistant isn’t available for this account."),
  env_not_running: textKey(
    "The assistant runs on your cloud computer, which isn’t running right now.",
  ),
  no_credential: textKey(
    "No model is available for the assistant. Add a key or connect a subscription.",
  ),
  quota_exhausted: textKey("Model quota has run out. The assistant is back when it renews."),
  runtime_outdated: textKey("Your cloud computer needs an update before the assistant can run."),
};

/** Why the assistant can't answer, to be translated. */
export function unavailableKey(reason: string | undefined): string {
  return ownValue(UNAVAILABLE, reason ?? "") ?? textKey("The assistant isn’t available right now.");
}

const ABOUT_PLAN = textKey("How is my Plus plan doing?");

/** Questions to begin with. */
export const SUGGESTIONS: readonly string[] = [
  textKey("Why did a schedule pause?"),
  ABOUT_PLAN,
  textKey("Restart the cloud computer"),
  textKey("Move on when Plus quota runs out"),
];

/** Without the plan there is nothing to ask about it. */
export const suggestionsFor = (plan: PlusUi | undefined): readonly string[] =>
  SUGGESTIONS.filter((each) => each !== ABOUT_PLAN || hasPlus(plan));

const LONGEST_TITLE = 80;

export function historyTitle(title: string | undefined, fallback = ""): KeyOrRaw {
  const text = (title || fallback).trim();
  if (text === "") return toTranslate(textKey("New chat"));
  return raw(text.length > LONGEST_TITLE ? `${headOf(text, LONGEST_TITLE - 1)}…` : text);
}
