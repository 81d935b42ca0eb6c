/*
 * Answers which models an address offers without any network request. The handler settles on an
 * address and a key, from the request or from a stored key, waits about as long as a vendor would,
 * and then derives the list from the host name. Gateways give a long mixed list, known vendors a
 * short one, and other hosts a fixed set.
 */
import type { ListByokVendorModelsResponse } from "@/core/contract/account";
import { defineOperations } from "../operation";
import { invalid, optionalText } from "../params";
import { isRefused } from "./apiKeys";

/**
 * The order shapes the long list: each turn takes one model per vendor, with versions from 1.0 in
 * the first turn to 3.9 in the thirtieth.
 */
const GATEWAY_VENDORS: readonly (readonly [vendor: string, family: string])[] = [
  ["anthropic", "claude-sonnet"],
  ["openai", "gpt"],
  ["google", "gemini"],
  ["deepseek", "deepseek-chat"],
  ["x-ai", "grok"],
  ["moonshotai", "kimi-k"],
  ["z-ai", "glm"],
  ["qwen", "qwen"],
  ["minimax", "minimax-m"],
  ["mistralai", "mistral-large"],
];

/** 30 of each vendor, by turns: a long list in which a search is worth while. */
const GATEWAY_MODELS = Array.from({ length: 30 }, (_, index) =>
  GATEWAY_VENDORS.map(
    ([vendor, family]) => `${vendor}/${family}-${((index + 10) / 10).toFixed(1)}`,
  ),
).flat();

/** Hosts that serve many vendors' models. */
const GATEWAYS = /openrouter|siliconflow|together|groq|fireworks|vercel|novita|gateway\./;

/** What vendors offer at their own address, by a part of its host. */
const OWN_MODELS: readonly (readonly [host: string, models: readonly string[]])[] = [
  ["openai", ["gpt-6", "gpt-6-mini", "o5", "o5-mini"]],
  ["anthropic", ["claude-opus-5", "claude-sonnet-5", "claude-haiku-5"]],
  ["google", ["gemini-4-pro", "gemini-4-flash"]],
  ["deepseek", ["deepseek-chat", "deepseek-reasoner"]],
  ["x.ai", ["grok-6", "grok-6-mini"]],
  ["mistral", ["mistral-large-4", "codestral-3"]],
  ["moonshot", ["kimi-k3", "kimi-k3-mini"]],
  ["bigmodel", ["glm-6", "glm-6-flash"]],
  ["aliyuncs", ["qwen4-max", "qwen4-plus"]],
  ["minimax", ["minimax-m3"]],
  ["volces", ["doubao-seed-2.5", "doubao-seed-2.5-lite"]],
];

/**
 * Given without recommendations, so callers must cope with a list that has none.
 */
const UNKNOWN_MODELS = ["house-large", "house-small", "house-code", "house-vision", "house-embed"];

/**
 * Ranks start at 1 and follow the order of the list.
 */
const ranked = (models: readonly string[]) =>
  models.map((model, index) => ({ model, recommended_rank: index + 1 }));

/** The models behind an address. Nobody is asked: the answer follows from the address. */
function modelsAt(baseUrl: string): ListByokVendorModelsResponse {
  const { hostname } = new URL(baseUrl);
  // Tested before the vendors, because a gateway's host may also contain a vendor's name.
  if (GATEWAYS.test(hostname)) {
    // Of the 300 models, 290 to 299 are the last turn, so this picks version 3.9 of the first six
    // vendors.
    return { models: GATEWAY_MODELS, recommended: ranked(GATEWAY_MODELS.slice(290, 296)) };
  }
  // The first entry found anywhere in the host wins, so the order of `OWN_MODELS` counts when two
  // would match.
  const own = OWN_MODELS.find(([host]) => hostname.includes(host))?.[1];
  return own ? { models: own, recommended: ranked(own.slice(0, 2)) } : { models: UNKNOWN_MODELS };
}

/** As long as a vendor takes to answer. */
const ANSWER_MS = 700;

export const discoveryOperations = defineOperations({
  "account.ListByokVendorModels": async (service, { user_id }, params) => {
    const { clock, pace, models } = service;
    const key = optionalText(params, "api_key");
    const id = optionalText(params, "byok_id");
    const stored = id === undefined ? undefined : models.of(user_id).keys.get(id);
    // An address in the request wins over the stored one, so a new address can be tried before it
    // is saved.
    const address = optionalText(params, "base_url") ?? stored?.base_url;
    // Applies to stored addresses too: the seeded workshop key, which uses http, is refused here.
    if (!address?.startsWith("https://")) throw invalid(params, "base_url");
    // A stored key stands in for a typed one, as its full text isn't kept and can't be sent again.
    if (!stored && !key) throw invalid(params, "api_key");
    // At pace 1 this takes 700 ms, at 0 no longer than a timer needs. It runs on the service's
    // clock, so moving that clock moves it.
    await new Promise<void>((resolve) => {
      clock.scheduler.setTimeout(resolve, ANSWER_MS * pace);
    });
    // Comes after the wait, as a refusal by the endpoint would, while the checks above fail at
    // once.
    if (key && isRefused(key)) throw invalid(params, "api_key");
    return modelsAt(address);
  },
});
