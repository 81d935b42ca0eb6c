import type { ListByokVendorModelsResponse } from "@/core/contract/account";
import type { CatalogModel } from "@/core/contract/catalog";

/** One that may be added to the plan's models. */
type ModelCandidate = { name: string; display?: string; rank: number };

/** Ranks behind every recommendation: of what is merely offered, and of what the catalogue lacks. */
const OFFERED = 10_000;
const UNKNOWN = 10_001;
const UNRANKED = 999;

const SEARCH_LIMIT = 60;

/** The light model for the work outside chats, unless the user has chosen one. */
export const assistantDefault = (models: readonly string[]): string | undefined =>
  models.find((model) => /haiku|luna|flash|mini|lite/i.test(model)) ?? models.at(-1);

/** The list without the model; refused for the last one. */
export function removeModel(
  models: readonly string[],
  model: string,
): { ok: true; models: string[] } | { ok: false } {
  if (models.length <= 1 && models.includes(model)) return { ok: false };
  return { ok: true, models: models.filter((one) => one !== model) };
}

export const addModel = (models: readonly string[], model: string): string[] =>
  models.includes(model) ? [...models] : [...models, model];

/** What the plan includes, and whatever else its list holds already. */
export function candidates(
  catalog: readonly CatalogModel[] | undefined,
  listed: readonly string[],
): ModelCandidate[] {
  const offered = (catalog ?? [])
    .filter(
      ({ status, credential_sources }) =>
        status === "available" && credential_sources?.includes("managed_quota_key"),
    )
    .map(
      ({ name, display_name, recommended, recommended_rank = UNRANKED }): ModelCandidate => ({
        name,
        ...(display_name && { display: display_name }),
        rank: recommended ? recommended_rank : OFFERED,
      }),
    );
  const names = new Set(offered.map(({ name }) => name));
  const others = listed.filter((name) => !names.has(name));
  return [...offered, ...others.map((name) => ({ name, rank: UNKNOWN }))];
}

/** The recommended ones, the best first; if there are none, a few of the others. */
export function popular(all: readonly ModelCandidate[]): ModelCandidate[] {
  const recommended = all.filter(({ rank }) => rank < OFFERED).sort((a, b) => a.rank - b.rank);
  return recommended.length > 0 ? recommended : all.slice(0, 6);
}

/** By id and display name. A blank query finds all of them, without the limit. */
export function searchModels(
  all: readonly ModelCandidate[],
  query: string,
  limit = SEARCH_LIMIT,
): readonly ModelCandidate[] {
  const wanted = query.trim().toLowerCase();
  if (!wanted) return all;
  return all
    .filter(({ name, display = "" }) => `${name} ${display}`.toLowerCase().includes(wanted))
    .slice(0, limit);
}

/** What a new key begins with: the recommended models that its endpoint has, else its first few. */
export function defaultPicks(
  models: readonly string[],
  recommended: ListByokVendorModelsResponse["recommended"] = [],
): string[] {
  const ranked = [...recommended].sort(
    (a, b) => (a.recommended_rank ?? 0) - (b.recommended_rank ?? 0),
  );
  const offered = new Set(models);
  const picks = new Set(ranked.map(({ model }) => model).filter((model) => offered.has(model)));
  return picks.size > 0 ? [...picks] : models.slice(0, 4);
}
