import { requiredText } from "../params";
import type { Operations } from "./operation";

/** What each harness offers through the plan. */
const MODELS: Readonly<Record<string, { vendor: string; names: readonly string[] }>> = {
  claude_code: { vendor: "anthropic", names: ["claude-sonnet-5", "claude-opus-5"] },
  codex: { vendor: "openai", names: ["gpt-6", "gpt-6-mini"] },
};

export const catalogOperations: Operations = {
  "catalog.ListModelChoices": (_service, _account, params) => {
    const harness = requiredText(params, "harness");
    const offer = Object.hasOwn(MODELS, harness) ? MODELS[harness] : undefined;
    if (!offer) return { groups: [] };
    const { vendor, names } = offer;
    const models = names.map((name) => ({ name, vendor }));
    return { groups: [{ source: "corvane", vendor, models }] };
  },
};
