/*
 * Loads a device's execution records in pages and keeps them as one list, together with the cursor
 * for the next page. The first page comes through `load`; `more` fetches from the held cursor and
 * merges the result into the same data. A failed first page is reported as `error`, a failed later
 * one as a toast, so the records already held stay in view.
 */
import { useEffect, useRef } from "react";
import { useFailureText } from "@/common/load/useLoad";
import { useLoadFor } from "@/common/load/useLoadFor";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { mergeRecords } from "../model/execRecords";

const PAGE_SIZE = 50;

/** What agents did on one machine, page by page. A view that uses it is for that machine only. */
export function useExecLog(workspaceId: string, machineId: string) {
  const { api } = useServices();
  const { errText } = useT();
  // Tells a late failure whether the view is still mounted, so no toast appears after the user has
  // left. The effect sets it to true again because React's strict mode runs the cleanup once and
  // then remounts.
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  const fetchPage = async (cursor?: string) => {
    const {
      items = [],
      next_cursor,
      status,
    } = await api.call("machine.ListExecRecords", {
      workspace_id: workspaceId,
      machine_id: machineId,
      cursor,
      limit: PAGE_SIZE,
    });
    // Merging into an empty list sorts the page and drops repeated ids. An empty cursor becomes
    // undefined, which means there is no further page.
    return { records: mergeRecords([], items), cursor: next_cursor || undefined, status };
  };
  const load = useLoadFor(machineId, () => fetchPage());
  const { data, reload, setData } = load;
  const error = useFailureText(load);

  const more = useOneAtATime(async (from: string) => {
    try {
      const { records, cursor } = await fetchPage(from);
      // Replaces the cursor even with undefined, which makes `more` disappear after the last page.
      // `status` stays as the first page gave it; if nothing is held, nothing is written.
      setData((held) => held && { ...held, records: mergeRecords(held.records, records), cursor });
    } catch (failure) {
      if (isShown.current) showToast(errText(failure));
    }
  });
  const next = data?.cursor;
  return {
    data,
    error,
    reload,
    /** Only there while the service has older records. */
    more: next ? { load: () => more.run(next), loading: more.underWay } : undefined,
  };
}
