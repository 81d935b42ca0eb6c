import type { SideChatTurn } from "@/core/contract/sideChat";
import type { SideChatErrorCodeValues } from "@/core/contract/values/sideChat";
import { ownValue } from "@/core/ownValue";
import { CLOUD_UNAVAILABLE_KEY, isPlanErrorCode } from "@/data/plan/planError";
import { textKey } from "@/i18n/textKey";
import type { Translator } from "@/i18n/translator";
import { chatErrorText } from "../session/chatErrorText";
import type { SideTurn } from "./turns";

const OTHER = textKey("Couldn’t send. Your message is kept.");

const TEXTS: Readonly<Record<(typeof SideChatErrorCodeValues)[number], string>> = {
  auth_failed: textKey("The model account couldn’t sign in. Check it in Models & keys."),
  insufficient_balance: textKey("Not enough balance to continue."),
  subscription_inactive: textKey("The subscription isn’t active."),
  model_unavailable: textKey("This model isn’t available right now."),
  context_too_long: textKey("The conversation is too long for a side chat."),
  rate_limited: textKey("Too many requests. Try again in a moment."),
  runner_unavailable: textKey("The cloud computer isn’t reachable."),
  timeout: textKey("No response in time. Try again."),
  policy_violation: textKey("This request was blocked by policy."),
  internal: OTHER,
};

/** In English, for `t`. */
export const sideChatErrorKey = ({ error_code = "" }: Pick<SideChatTurn, "error_code">): string =>
  ownValue(TEXTS, error_code) ?? OTHER;

/** Why a turn has failed. */
export function turnFailText(turn: SideTurn, translator: Translator): string {
  if (turn.failure !== undefined) return chatErrorText(turn.failure, translator);
  if (isPlanErrorCode(turn.error_code)) return translator.t(CLOUD_UNAVAILABLE_KEY);
  return turn.error_message || translator.t(sideChatErrorKey(turn));
}
