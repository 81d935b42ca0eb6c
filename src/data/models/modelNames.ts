/*
 * Finds the name and icon to show for a model, falling back step by step where the service tells
 * little.
 */
import type { ModelChoice } from "@/core/contract/catalog";
import type { IconName } from "@/design/icons/iconSets";
import { vendorMark } from "@/design/icons/marks";

/** Whose a model is, to judge by its name. The first that matches counts. */
export const MODEL_NAME_VENDORS = {
  anthropic: /claude|opus|sonnet|haiku/i,
  openai: /gpt|codex|\bo\d/i,
  google: /gemini/i,
  xai: /grok/i,
  deepseek: /deepseek/i,
  moonshot: /kimi|moonshot/i,
  zhipu: /glm|zhipu/i,
  qwen: /qwen/i,
  minimax: /minimax/i,
  mistral: /mistral/i,
  doubao: /doubao/i,
} as const;

export function modelName(model: ModelChoice | undefined, fallback = ""): string {
  return model?.display_name || model?.name || fallback;
}

export function modelIcon(model: ModelChoice | undefined, name = model?.name ?? ""): IconName {
  // Routers name their models "vendor/model".
  const prefix = name.slice(0, Math.max(0, name.indexOf("/")));
  const guessed = Object.entries(MODEL_NAME_VENDORS).find(([, rule]) => rule.test(name))?.[0];
  // What the service says outweighs the name: "openrouter/gpt-6" gets the router's mark, while
  // "someone/Kimi-2" has an unknown prefix and falls through to the guess from "Kimi".
  return vendorMark(model?.vendor) ?? vendorMark(prefix) ?? vendorMark(guessed) ?? "sparkle";
}
