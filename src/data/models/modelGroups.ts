import type { ModelChoice, ModelChoiceGroup, ModelChoices } from "@/core/contract/catalog";
import type { ModelDraft } from "./modelChoices";

/** Who pays: the plan, a subscription of the user's, or a key. */
export type SourceKind = "plus" | "sub" | "byok";

export function sourceKind(source: string): SourceKind {
  if (source === "managed_quota_key") return "plus";
  return source === "user_subscription" ? "sub" : "byok";
}

/** One key or plan may stand several times in the list, once for each vendor. */
export function groupKey({ source, source_ref, provider, vendor }: ModelChoiceGroup): string {
  return `${source}:${source_ref ?? provider ?? ""}${vendor ? `:${vendor}` : ""}`;
}

export function findGroup(choices: ModelChoices | undefined, key: string) {
  return choices?.groups?.find((group) => groupKey(group) === key);
}

export function findModel(group: ModelChoiceGroup | undefined, name: string) {
  return group?.models?.find((model) => model.name === name);
}

/** The first group of the source that pays for a new session whose request names none. */
export const defaultGroup = (choices: ModelChoices | undefined): ModelChoiceGroup | undefined =>
  choices?.groups?.find(({ is_default_source }) => is_default_source) ?? choices?.groups?.[0];

/** Whether the group belongs to the source that pays by default. */
export function isOfDefault(group: ModelChoiceGroup, choices: ModelChoices | undefined): boolean {
  const usual = defaultGroup(choices);
  return usual?.source === group.source && usual.source_ref === group.source_ref;
}

/** The model of a pick, as its group lists it. */
export function pickedModel(choices: ModelChoices | undefined, { group, model }: ModelDraft) {
  return findModel(findGroup(choices, group), model);
}

export const isSelectable = (model: ModelChoice) => model.choice_available !== false;

export function sourceSections(choices: ModelChoices | undefined) {
  const sections: Record<SourceKind, ModelChoiceGroup[]> = { plus: [], sub: [], byok: [] };
  for (const group of choices?.groups ?? []) sections[sourceKind(group.source)].push(group);
  return sections;
}

/** Groups of one key become one, in the place of the first. The same object where no key repeats. */
export function distinctGroups(choices: ModelChoices | undefined): ModelChoices | undefined {
  if (!choices?.groups) return choices;
  const byKey = new Map<string, ModelChoiceGroup>();
  for (const group of choices.groups) {
    const key = groupKey(group);
    const kept = byKey.get(key);
    byKey.set(key, kept ? merged(kept, group) : group);
  }
  if (byKey.size === choices.groups.length) return choices;
  return { ...choices, groups: [...byKey.values()] };
}

function merged(kept: ModelChoiceGroup, repeated: ModelChoiceGroup): ModelChoiceGroup {
  const added = repeated.models?.filter(({ name }) => !findModel(kept, name)) ?? [];
  return {
    ...kept,
    is_default_source: kept.is_default_source || repeated.is_default_source,
    degraded: kept.degraded || repeated.degraded,
    models: [...(kept.models ?? []), ...added],
  };
}
