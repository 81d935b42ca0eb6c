/*
 * Holds the fixed data by which API keys are matched to providers, named and given marks. Choosing
 * a provider copies its base and format into the key's fields. A stored key is matched the other
 * way, by comparing its whole address with each base, so after a change of base the keys saved
 * with the old one count as custom. Names for keys without a label come from a looser table that
 * looks for a part of the address: OpenAI's host with another path is still called OpenAI, though
 * no provider matches it. An address that fits no entry there is named by its host.
 */
import { MODEL_GATEWAY, SITE_DOMAIN } from "@/config/hosts";
import type { ModelVendorValues } from "@/core/contract/values/models";

/** Whose endpoint an API key can be for. */
export type KeyProvider = {
  /**
   * Must be unique, since keyProviderById takes the first match. The mark is derived from it too:
   * "groq" gives "pv-groq", while "moonshot" goes through the aliases and gives "pv-kimi". If the
   * result is no known icon name, the provider has no mark.
   */
  id: string;
  /** "gw" for a gateway to many vendors' models, "vd" for a vendor's own endpoint. */
  group: "gw" | "vd";
  /**
   * Becomes the name of a new key when the provider is chosen, over anything typed before. A
   * stored key is renamed only if it still bears the previous provider's name: "Groq" turns into
   * "OpenAI" on that switch, while "Work" stays.
   */
  name: string;
  /** Without a slash at its end. */
  base: string;
  /** The interface that it speaks. */
  format: "openai" | "anthropic";
  /**
   * Sent along when a key is saved; undefined for a custom endpoint and for the gateways that have
   * none here. It can differ from the id, as with "gemini" and "google", so one can't be used for
   * the other.
   */
  vendor?: (typeof ModelVendorValues)[number];
  /** What else people search it by. */
  kw?: string;
};

/** In the order in which they are offered. */
export const KEY_PROVIDERS: readonly KeyProvider[] = [
  {
    id: "corvane",
    name: "Corvane",
    group: "gw",
    base: MODEL_GATEWAY,
    format: "openai",
    vendor: "corvane",
  },
  {
    id: "openrouter",
    name: "OpenRouter",
    group: "gw",
    base: "https://openrouter.ai/api/v1",
    format: "openai",
  },
  {
    id: "siliconflow",
    name: "SiliconFlow",
    group: "gw",
    base: "https://api.siliconflow.cn/v1",
    format: "openai",
    kw: "siliconcloud",
  },
  {
    id: "together",
    name: "Together AI",
    group: "gw",
    base: "https://api.together.xyz/v1",
    format: "openai",
  },
  {
    id: "groq",
    name: "Groq",
    group: "gw",
    base: "https://api.groq.com/openai/v1",
    format: "openai",
  },
  {
    id: "fireworks",
    name: "Fireworks AI",
    group: "gw",
    base: "https://api.fireworks.ai/inference/v1",
    format: "openai",
  },
  {
    id: "vercel",
    name: "Vercel AI Gateway",
    group: "gw",
    base: "https://ai-gateway.vercel.sh/v1",
    format: "openai",
  },
  {
    id: "novita",
    name: "Novita AI",
    group: "gw",
    base: "https://api.novita.ai/openai/v1",
    format: "openai",
  },
  {
    id: "openai",
    name: "OpenAI",
    group: "vd",
    base: "https://api.openai.com/v1",
    format: "openai",
    vendor: "openai",
    kw: "gpt chatgpt",
  },
  {
    id: "anthropic",
    name: "Anthropic",
    group: "vd",
    base: "https://api.anthropic.com",
    format: "anthropic",
    vendor: "anthropic",
    kw: "claude",
  },
  {
    id: "gemini",
    name: "Google Gemini",
    group: "vd",
    base: "https://generativelanguage.googleapis.com/v1beta/openai",
    format: "openai",
    vendor: "google",
    kw: "google",
  },
  {
    id: "deepseek",
    name: "DeepSeek",
    group: "vd",
    base: "https://api.deepseek.com/v1",
    format: "openai",
    vendor: "deepseek",
  },
  {
    id: "xai",
    name: "xAI",
    group: "vd",
    base: "https://api.x.ai/v1",
    format: "openai",
    vendor: "xai",
    kw: "grok",
  },
  {
    id: "mistral",
    name: "Mistral AI",
    group: "vd",
    base: "https://api.mistral.ai/v1",
    format: "openai",
    vendor: "mistral",
  },
  {
    id: "moonshot",
    name: "Moonshot (Kimi)",
    group: "vd",
    base: "https://api.moonshot.cn/v1",
    format: "openai",
    vendor: "moonshot",
    kw: "kimi",
  },
  {
    id: "zhipu",
    name: "Zhipu GLM",
    group: "vd",
    base: "https://open.bigmodel.cn/api/paas/v4",
    format: "openai",
    vendor: "zhipu",
    kw: "glm bigmodel",
  },
  {
    id: "qwen",
    name: "Qwen (Alibaba Bailian)",
    group: "vd",
    base: "https://dashscope.aliyuncs.com/compatible-mode/v1",
    format: "openai",
    vendor: "qwen",
    kw: "tongyi dashscope bailian",
  },
  {
    id: "minimax",
    name: "MiniMax",
    group: "vd",
    base: "https://api.minimaxi.com/v1",
    format: "openai",
    vendor: "minimax",
  },
  {
    id: "doubao",
    name: "Doubao (Volcano Ark)",
    group: "vd",
    base: "https://ark.cn-beijing.volces.com/api/v3",
    format: "openai",
    vendor: "other",
    kw: "volcengine bytedance ark",
  },
];

/** Marks that go by another name than their provider's id. */
export const PROVIDER_MARK_ALIASES: Readonly<Record<string, string>> = {
  siliconflow: "siliconcloud",
  moonshot: "kimi",
};

/** What a key without a name is called, by what its address contains; the first that fits counts. */
export const BASE_URL_NAMES: readonly (readonly [name: string, ...hosts: string[]])[] = [
  ["Corvane", SITE_DOMAIN],
  ["OpenRouter", "openrouter.ai"],
  ["SiliconFlow", "siliconflow.cn"],
  ["Together AI", "together.xyz"],
  ["Groq", "groq.com"],
  ["Fireworks AI", "fireworks.ai"],
  ["OpenAI", "api.openai.com"],
  ["Anthropic", "api.anthropic.com"],
  ["Google Gemini", "googleapis.com"],
  ["DeepSeek", "deepseek.com"],
  ["xAI", "api.x.ai"],
  ["Mistral AI", "mistral.ai"],
  ["Moonshot (Kimi)", "moonshot.cn"],
  ["Zhipu GLM", "bigmodel.cn"],
  ["Qwen", "dashscope.aliyuncs.com"],
  ["MiniMax", "minimaxi.com", "minimax.io"],
  ["Doubao", "volces.com"],
];
