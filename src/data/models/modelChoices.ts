import type { ModelChoice, ModelChoices } from "@/core/contract/catalog";

/** A pick under way, from the model sheet. */
export type ModelDraft = {
  /** Empty for none. */
  readonly model: string;
  /** The key of the chosen group; empty for none. */
  readonly group: string;
  readonly effort?: string;
};

/** A draft, and whether its effort was asked for; if not, it is only what the model takes anyway. */
export type ModelPick = { readonly draft: ModelDraft; readonly effortPicked: boolean };

/** The first model of that name, in the service's order. */
export function findModelChoice(
  choices: ModelChoices | undefined,
  name: string | undefined,
): ModelChoice | undefined {
  if (!choices || !name) return undefined;
  for (const { models } of choices.groups ?? []) {
    const found = models?.find((model) => model.name === name);
    if (found) return found;
  }
  return undefined;
}
