import { optionalText, requiredText } from "../params";
import type { Operations } from "./operation";

const EFFORTS = ["low", "medium", "high"];

/** What each harness can run with through the plan. */
const MODELS: Readonly<Record<string, { vendor: string; models: readonly object[] }>> = {
  claude_code: {
    vendor: "anthropic",
    models: [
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
        reasoning_efforts: [...EFFORTS, "max"],
        default_effort: "high",
        radazevid_available: true,
      },
    ],
  },
  codex: {
    vendor: "openai",
    models: [
      {
        name: "gpt-6",
        display_name: "GPT-6",
        context_window: 400_000,
        reasoning_efforts: [...EFFORTS, "xhigh"],
        default_effort: "medium",
      },
      { name: "gpt-6-mini", display_name: "GPT-6 mini", context_window: 400_000 },
    ],
  },
};

const CAPABILITIES: Readonly<Record<string, Readonly<Record<string, boolean>>>> = {
  claude_code: {
    supports_steer: true,
    supports_side_chat: true,
    supports_rewind: true,
    supports_images: true,
    supports_file_attachments: true,
    supports_radazevid: true,
    supports_subagent_stop: true,
    share_export: true,
  },
  codex: { supports_steer: true, supports_images: true, supports_file_attachments: true },
  // Takes one message after another, and that's all.
  pi: {},
};

export const catalogOperations: Operations = {
  "catalog.ListManifests": () => ({
    items: Object.keys(CAPABILITIES).map((harness) => ({ harness })),
  }),

  "catalog.GetEffectiveCapabilities": (_service, _account, params) => {
    const wanted = optionalText(params, "harness");
    const items = Object.entries(CAPABILITIES).map(([harness, capabilities]) => ({
      harness,
      capabilities,
    }));
    return { items: items.filter(({ harness }) => !wanted || harness === wanted) };
  },

  "catalog.ListModelChoices": (_service, _account, params) => {
    const harness = requiredText(params, "harness");
    const offer = Object.hasOwn(MODELS, harness) ? MODELS[harness] : undefined;
    if (!offer) return { groups: [] };
    const { vendor, models } = offer;
    const group = {
      source: "managed_quota_key",
      vendor,
      is_default_source: true,
      models: models.map((model) => ({ vendor, choice_available: true, ...model })),
    };
    return { groups: [group] };
  },
};
