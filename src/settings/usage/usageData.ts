import type { ApiClient } from "@/core/api/apiClient";
import type { UsageReport } from "@/core/contract/usage";
import { USER_SOURCES, userTimeZone } from "@/data/usage/usageQuery";
import { chartStart, queryWindows, rangeDays, type UsageRange } from "./usageDays";
import { fillDays, mergeRows, nonEmpty, type UsageDay, type UsageRow } from "./usageRows";

export type UsageData = {
  range: UsageRange;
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
    range,
    days: fillDays(bucketsOf(days), first, end),
    sources: usedRows(sources),
    models: usedRows(models),
    sessions: usedRows(sessions),
  };
}

const bucketsOf = (reports: readonly UsageReport[]) => reports.map(({ buckets = [] }) => buckets);

const usedRows = (reports: readonly UsageReport[]) => nonEmpty(mergeRows(bucketsOf(reports)));

const earliest = (reports: readonly UsageReport[]) =>
  reports.flatMap(({ first_at }) => first_at || []).sort()[0];
