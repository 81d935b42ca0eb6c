/*
 * Holds the fixed catalogue of models and derives two lists from it: all models with their vendor
 * and status, and the names that come with the plan. The order written here survives into both,
 * and the defaults rest on it: of the full plan list "claude_code" starts on "claude-sonnet-5",
 * "codex" on "gpt-6" and "pi" on "gemini-4-pro". Moving an entry can therefore change what new
 * sessions run with.
 */
import type { CatalogModel, ModelChoice } from "@/core/contract/catalog";

export type OfferedModel = ModelChoice &
  Pick<CatalogModel, "recommended" | "recommended_rank"> & {
    name: string;
    /**
     * Decides which harness runs the model, so every entry needs one.
     */
    vendor: NonNullable<ModelChoice["vendor"]>;
    /** The plan lists it, but only a higher one would run it. */
    beyondPlan?: boolean;
  };

/**
 * One array shared by several models, so changing it in place would change them all. Longer lists
 * copy it and add to the end.
 */
const EFFORTS = ["low", "medium", "high"];

/**
 * The vendor is left out because it comes from the key that the model stands under.
 */
type Facts = Omit<OfferedModel, "vendor">;

/** By vendor. The first of each is what a session runs with unless another is chosen. */
const BY_VENDOR: { readonly [Vendor in OfferedModel["vendor"]]?: readonly Facts[] } = {
  anthropic: [
    {
      name: "claude-sonnet-5",
      display_name: "Sonnet 5",
      context_window: 200_000,
      reasoning_efforts: EFFORTS,
      default_effort: "medium",
      recommended: true,
      recommended_rank: 1,
    },
    {
      name: "claude-opus-5",
      display_name: "Opus 5",
      context_window: 200_000,
      reasoning_efforts: [...EFFORTS, "xhigh", "max"],
      default_effort: "high",
      radazevid_available: true,
      recommended: true,
      recommended_rank: 3,
    },
    {
      name: "claude-opus-5-long",
      display_name: "Opus with long context",
      context_window: 1_000_000,
      reasoning_efforts: [...EFFORTS, "xhigh", "max"],
      default_effort: "high",
      beyondPlan: true,
    },
    // Too small for a long conversation, which must be compacted for it.
    { name: "claude-haiku-5", display_name: "Haiku 5", context_window: 100_000 },
  ],
  openai: [
    {
      name: "gpt-6",
      display_name: "GPT-6",
      context_window: 400_000,
      reasoning_efforts: [...EFFORTS, "xhigh", "ultra"],
      default_effort: "medium",
      recommended: true,
      recommended_rank: 2,
    },
    { name: "gpt-6-mini", display_name: "GPT-6 mini", context_window: 400_000 },
    {
      name: "gpt-6-codex",
      display_name: "GPT-6 Codex",
      context_window: 400_000,
      reasoning_efforts: EFFORTS,
      default_effort: "high",
    },
    { name: "gpt-7-preview", display_name: "GPT-7 preview", status: "pending" },
  ],
  google: [
    {
      name: "gemini-4-pro",
      display_name: "Gemini 4 Pro",
      context_window: 1_000_000,
      recommended: true,
      recommended_rank: 4,
    },
    { name: "gemini-4-flash", display_name: "Gemini 4 Flash", context_window: 1_000_000 },
    { name: "gemini-4-flash-lite", display_name: "Gemini 4 Flash Lite", context_window: 500_000 },
  ],
  deepseek: [
    {
      name: "deepseek-v5",
      display_name: "DeepSeek V5",
      context_window: 256_000,
      recommended: true,
      recommended_rank: 5,
    },
    { name: "deepseek-v5-flash", display_name: "DeepSeek V5 Flash", context_window: 256_000 },
  ],
  xai: [
    { name: "grok-6", display_name: "Grok 6", context_window: 500_000 },
    { name: "grok-6-fast", display_name: "Grok 6 Fast", context_window: 500_000 },
  ],
  moonshot: [
    {
      name: "kimi-k4",
      display_name: "Kimi K4",
      context_window: 256_000,
      recommended: true,
      recommended_rank: 6,
    },
  ],
  zhipu: [
    { name: "glm-6", display_name: "GLM-6", context_window: 200_000 },
    { name: "glm-6-air", display_name: "GLM-6 Air", context_window: 200_000 },
  ],
  qwen: [
    { name: "qwen4-max", display_name: "Qwen4 Max", context_window: 256_000 },
    { name: "qwen4-coder", display_name: "Qwen4 Coder", context_window: 256_000 },
  ],
  minimax: [{ name: "minimax-m4", display_name: "MiniMax M4", context_window: 200_000 }],
  mistral: [
    { name: "mistral-large-4", display_name: "Mistral Large 4", context_window: 128_000 },
    { name: "codestral-3", display_name: "Codestral 3", context_window: 128_000 },
  ],
  other: [
    // Without a name of its own, as young models are.
    { name: "doubao-seed-3" },
  ],
};

/**
 * The spread order matters. "available" comes first so that a model's own status wins:
 * "gpt-7-preview" stays "pending", while "gpt-6", which states none, becomes available. The vendor
 * comes last and is always the key's.
 */
export const OFFERED_MODELS: readonly OfferedModel[] = Object.entries(BY_VENDOR).flatMap(
  ([vendor, models = []]) =>
    models.map((model): OfferedModel => ({ status: "available", ...model, vendor })),
);

/**
 * Finds pending models too, and gives undefined for a name that isn't listed, as a user's own key
 * may have. The first match wins, so a name must be unique across vendors.
 */
export const offeredModel = (name: string) => OFFERED_MODELS.find((model) => model.name === name);

/** Those that the plan comes with. */
export const PLAN_MODELS: readonly string[] = OFFERED_MODELS.filter(
  ({ status }) => status === "available",
).map(({ name }) => name);
