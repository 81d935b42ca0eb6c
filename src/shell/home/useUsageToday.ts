import { useLoadFor } from "@/common/load/useLoadFor";
import type { LoadedState } from "@/common/load/useLoadState";
import type { ApiClient } from "@/core/api/apiClient";
import { useServices } from "@/services/useServices";
import {
  todayRange,
  type UsageSummary,
  usageMarks,
  usageToday,
  type VendorMark,
} from "./usageReport";

export type TodaysUsage = UsageSummary & { marks: readonly VendorMark[] };

const SOURCES = ["session", "schedule", "side_chat", "assistant", "compact"];

export async function loadUsageToday(api: ApiClient, now: number): Promise<TodaysUsage> {
  const { from, to } = todayRange(now);
  const report = await api.call("usage.Query", {
    from,
    to,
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
  return useLoadFor(todayRange(now).from, () => loadUsageToday(api, Date.now()));
}
