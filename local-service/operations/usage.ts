/*
 * Adds up a user's model use within a span of time, once for each model and once in total. Both
 * sums come from `totalOf` over the same filtered list, so the buckets add up to the total.
 */
import type { ModelUse } from "../accounts/holdings";
import { optionalText, type Params } from "../params";
import { ServiceError } from "../serviceError";
import type { Operations } from "./operation";

const COUNTERS = [
  "input_tokens",
  "output_tokens",
  "cache_read_tokens",
  "cache_creation_tokens",
] as const;

export const usageOperations: Operations = {
  "usage.Query": ({ holdings }, account, params) => {
    const from = timeOf(params, "from", Number.NEGATIVE_INFINITY);
    const to = timeOf(params, "to", Number.POSITIVE_INFINITY);
    // The start is included and the end isn't, so adjoining spans count no use twice. A missing
    // bound is infinite and excludes nothing.
    const used = holdings.of(account.user_id).usage.filter(({ at }) => at >= from && at < to);
    if ((optionalText(params, "group_by") ?? "model") !== "model") {
      throw new ServiceError("INVALID_ARGUMENT", { field: "group_by" });
    }
    const models = new Set(used.map(({ model }) => model));
    const buckets = [...models].map((key) => ({
      key,
      ...totalOf(used.filter(({ model }) => model === key)),
    }));
    return { buckets, total: totalOf(used) };
  },
};

/**
 * A counter missing from a use adds 0, and an empty list still gives all the counters, at 0.
 */
function totalOf(uses: readonly ModelUse[]) {
  return Object.fromEntries(
    COUNTERS.map((counter) => [counter, uses.reduce((sum, use) => sum + (use[counter] ?? 0), 0)]),
  );
}

function timeOf(params: Params, name: string, fallback: number): number {
  const text = optionalText(params, name);
  const at = text === undefined ? fallback : Date.parse(text);
  // Catches a text that is no date; the infinite fallbacks aren't NaN and pass.
  if (Number.isNaN(at)) throw new ServiceError("INVALID_ARGUMENT", { field: name });
  return at;
}
