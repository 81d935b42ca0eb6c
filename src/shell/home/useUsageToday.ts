import { useLoadFor } from "@/common/load/useLoadFor";
import type { LoadState } from "@/common/load/useLoadState";
import type { ApiClient } from "@/core/api/apiClient";
import { USER_SOURCES, userTimeZone } from "@/data/usage/usageQuery";
import { useServices } from "@/services/useServices";
import {
  todayRange,
  type UsageSummary,
  usageMarks,
  usageToday,
  type VendorMark,
} from "./usageReport";

export type TodaysUsage = UsageSummary & { marks: readonly VendorMark[] };

export async function loadUsageToday(api: ApiClient, now: number): Promise<TodaysUsage> {
  const { from, to } = todayRange(now);
  const report = await api.call("usage.Query", {
    from,
    to,
    group_by: "model",
    tz: userTimeZone(),
    sources: USER_SOURCES,
  });
  return { ...usageToday(report), marks: usageMarks(report) };
}

/**
 * What was used since midnight, asked anew when a day begins. After a failure the last figures stay,
 * but only as long as their day lasts.
 */
export function useUsageToday(now: number): Pick<LoadState<TodaysUsage>, "data" | "reload"> {
  const { api } = useServices();
  return useLoadFor(todayRange(now).from, () => loadUsageToday(api, Date.now()));
}
