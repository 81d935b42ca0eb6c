import { type LoadState, useLoadState } from "@/common/load/useLoadState";
import type { ApiClient } from "@/core/api/apiClient";
import type { UsageReport } from "@/core/contract/usage";
import { USER_SOURCES, userTimeZone } from "@/data/usage/usageQuery";
import { useServices } from "@/services/useServices";
import { chartStart, queryWindows, rangeDays, type UsageRange } from "./usageDays";
import { fillDays, mergeRows, type UsageDay, type UsageRow } from "./usageRows";

export type UsageData = {
  /** Those of the chart. */
  days: readonly UsageDay[];
  sources: readonly UsageRow[];
  models: readonly UsageRow[];
  sessions: readonly UsageRow[];
};

export async function loadUsage(
  api: ApiClient,
  range: UsageRange,
  now = Date.now(),
): Promise<UsageData> {
  const { start, end } = rangeDays(range, now);
  const tz = userTimeZone();
  const query = (group_by: string) =>
    Promise.all(
      queryWindows(start, end).map(({ from, to }) =>
        api.call("usage.Query", { from, to, group_by, sources: USER_SOURCES, tz }),
      ),
    );
  const [days, sources, models, sessions] = await Promise.all([
    query("day"),
    query("credential_source"),
    query("model"),
    query("session"),
  ]);
  const first = range === 365 ? chartStart(start, earliest(days)) : start;
  return {
    days: fillDays(bucketsOf(days), first, end),
    sources: mergeRows(bucketsOf(sources)),
    models: mergeRows(bucketsOf(models)),
    sessions: mergeRows(bucketsOf(sessions)),
  };
}

const bucketsOf = (reports: readonly UsageReport[]) => reports.map(({ buckets = [] }) => buckets);

const earliest = (reports: readonly UsageReport[]) =>
  reports.flatMap(({ first_at }) => first_at || []).sort()[0];

/**
 * What the user has used in the last days. While another range loads, the old answer stays; once
 * that has failed there is none, since it would stand under the new range's name.
 */
export function useUsage(range: UsageRange): Omit<LoadState<UsageData>, "setData"> {
  const { api } = useServices();
  const { data, error, loading, reload } = useLoadState(() => loadUsage(api, range), [api, range]);
  return { data: error === undefined ? data : undefined, error, loading, reload };
}
