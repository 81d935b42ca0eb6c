import { MINUTE } from "@/common/format/times";
import { useNow } from "@/common/format/useNow";
import { type LoadState, useLoadState } from "@/common/load/useLoadState";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import { useReloadOnFocus } from "@/common/load/useReloadOnFocus";
import { useServices } from "@/services/useServices";
import { loadUsage, type UsageData } from "./usageData";
import { type UsageRange, ymd } from "./usageDays";

/**
 * What the user has used in the last days. It is loaded again when the user comes back, and when a day
 * begins. Until a new answer is there the last one stays, unless that can't be had: then one of another
 * range, or of other days, would stand under a wrong name.
 */
export function useUsage(range: UsageRange): Omit<LoadState<UsageData>, "setData"> {
  const { api } = useServices();
  const today = ymd(useNow(MINUTE));
  const { data, error, loading, reload } = useLoadState(() => loadUsage(api, range), [api, range]);
  useReloadOnFocus(reload);
  useReloadOnChange({ reload }, today);
  const fits = data?.range === range && data.days.at(-1)?.date === today;
  return { data: error === undefined || fits ? data : undefined, error, loading, reload };
}
