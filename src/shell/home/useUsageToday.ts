import { type LoadedState, useLoadState } from "@/common/load/useLoadState";
import type { ApiClient } from "@/core/api/apiClient";
import { nextMidnight } from "@/core/days";
import { useServices } from "@/services/useServices";
import { todayRange } from "./todayRange";
import { type UsageSummary, usageMarks, usageToday, type VendorMark } from "./usageReport";

export type TodaysUsage = UsageSummary & { marks: readonly VendorMark[] };

const SOURCES = ["session", "schedule", "side_chat", "assistant", "compact"];

export async function loadUsageToday(api: ApiClient, now: number): Promise<TodaysUsage> {
  const report = await api.call("usage.Query", {
    ...todayRange(now),
    group_by: "model",
    tz: Intl.DateTimeFormat().resolvedOptions().timeZone,
    sources: SOURCES,
  });
  return { ...usageToday(report), marks: usageMarks(report) };
}

/**
 * What was used since midnight, asked anew when a day begins. After a failure the last figures stay,
 * but only as long as their day lasts.
 */
export function useUsageToday(now: number): Pick<LoadedState<TodaysUsage>, "data" | "reload"> {
  const { api } = useServices();
  const { data, reload } = useLoadState(async () => {
    const askedAt = Date.now();
    return { usage: await loadUsageToday(api, askedAt), until: nextMidnight(askedAt) };
  }, [api, todayRange(now).from]);
  return { data: data && now < data.until ? data.usage : undefined, reload };
}
