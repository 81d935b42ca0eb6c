import type { ModelChoice } from "@/core/contract/catalog";

export type OfferedModel = ModelChoice & {
  /** The plan lists it, but only a higher one would run it. */
  beyondPlan?: boolean;
};

const EFFORTS = ["low", "medium", "high"];

/** By vendor. The first of each is what a session runs with unless another is chosen. */
export const OFFERED_MODELS: Readonly<Record<string, readonly OfferedModel[]>> = {
  anthropic: [
    {
      name: "claude-sonnet-5",
      display_name: "Sonnet 5",
      context_window: 200_000,
      reasoning_efforts: EFFORTS,
      default_effort: "medium",
    },
    {
      name: "claude-opus-5",
      display_name: "Opus 5",
      context_window: 200_000,
      reasoning_efforts: [...EFFORTS, "xhigh", "max"],
      default_effort: "high",
      radazevid_available: true,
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
    },
    { name: "gpt-6-mini", display_name: "GPT-6 mini", context_window: 400_000 },
  ],
};

/** Whose models each harness can run. */
export const HARNESS_VENDORS: ReadonlyMap<string, readonly string[]> = new Map([
  ["claude_code", ["anthropic"]],
  ["codex", ["openai"]],
  ["pi", ["openai"]],
]);
