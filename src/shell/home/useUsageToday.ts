import { type LoadedState, useLoadState } from "@/common/useLoadState";
import type { ApiClient } from "@/core/api/apiClient";
import { useServices } from "@/services/useServices";
import { todayRange } from "./todayRange";
import {
  type UsageReport,
  type UsageSummary,
  usageMarks,
  usageToday,
  type VendorMark,
} from "./usageReport";

export type TodaysUsage = UsageSummary & { marks: readonly VendorMark[] };

const SOURCES = ["session", "schedule", "side_chat", "assistant", "compact"];

export async function loadUsageToday(api: ApiClient, now: number): Promise<TodaysUsage> {
  const report = await api.call<UsageReport>("usage.Query", {
    ...todayRange(now),
    group_by: "model",
    tz: Intl.DateTimeFormat().resolvedOptions().timeZone,
    sources: SOURCES,
  });
  return { ...usageToday(report), marks: usageMarks(report) };
}

/** What was used since midnight, asked anew when a day begins; after a failure the last figures stay. */
export function useUsageToday(now: number): LoadedState<TodaysUsage> {
  const { api } = useServices();
  return useLoadState(() => loadUsageToday(api, Date.now()), [api, todayRange(now).from]);
}
