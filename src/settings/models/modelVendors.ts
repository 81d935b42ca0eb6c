import { vendorMark } from "@/design/icons/marks";

/** By what a model's id says; the first that matches counts. */
const MODEL_VENDORS: readonly (readonly [vendor: string, id: RegExp])[] = [
  ["Anthropic", /claude|opus|sonnet|haiku|fable/i],
  ["OpenAI", /^(gpt|chatgpt|codex|o\d)/i],
  ["Google", /gemini|gemma/i],
  ["DeepSeek", /deepseek/i],
  ["xAI", /grok/i],
  ["Moonshot", /kimi|moonshot/i],
  ["Zhipu", /glm|zhipu/i],
  ["Qwen", /qwen/i],
  ["MiniMax", /minimax/i],
  ["ByteDance", /doubao|seed/i],
  ["Mistral", /mistral|codestral/i],
];

/** Whose a model is, for `t`. Routers put a path before the id, which counts only if the id says nothing. */
export function vendorOfModel(model: string): string {
  const id = model.slice(model.lastIndexOf("/") + 1);
  const find = (text: string) => MODEL_VENDORS.find(([, rule]) => rule.test(text))?.[0];
  return find(id) ?? find(model) ?? "Other";
}

export const modelMark = (model: string) => vendorMark(vendorOfModel(model));
