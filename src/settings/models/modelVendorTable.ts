/** Whose a model is by what its id says; the first that matches counts. */
export const MODEL_VENDORS: readonly (readonly [vendor: string, id: RegExp])[] = [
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
