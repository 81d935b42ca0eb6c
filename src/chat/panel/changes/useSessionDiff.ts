import { useMemo, useState } from "react";
import { useLoadFor } from "@/common/load/useLoadFor";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import { useServices } from "@/services/useServices";
import { useTurnOccasion } from "../../session/useTurnOccasion";
import { diffTotals, type SessionDiffFile, withCounts } from "./diffRows";

export type DiffRange = "all" | "last_turn";

type Options = {
  /** While it is false nothing loads, and what is there stays. */
  enabled?: boolean;
  range?: DiffRange;
};

export type SessionDiff = {
  /** Absent until they have loaded once. */
  files: readonly SessionDiffFile[] | undefined;
  add: number;
  del: number;
  error: unknown;
  loading: boolean;
  reload(): Promise<void>;
};

/** Nothing is `wanted` while loading isn't enabled. */
type Asked = { wanted?: string; sessionId?: string; times: number };

/** What a session has changed in its project's files. */
export function useSessionDiff(
  sessionId: string,
  { enabled = true, range = "all" }: Options = {},
): SessionDiff {
  const { api } = useServices();
  const occasion = useTurnOccasion(sessionId);
  const wanted = enabled ? `${sessionId} ${range} ${occasion}` : undefined;
  const [last, setLast] = useState<Asked>({ times: 0 });
  if (last.wanted !== wanted) {
    setLast(wanted ? { wanted, sessionId, times: last.times + 1 } : { ...last, wanted });
  }
  const load = useLoadFor(last.sessionId === sessionId ? sessionId : undefined, async () => {
    const { files = [] } = await api.call("project.SessionDiff", { session_id: sessionId, range });
    return files.map(withCounts);
  });
  useReloadOnChange(load, last.times);
  const { data: files, error, loading, reload } = load;
  const { add, del } = useMemo(() => diffTotals(files ?? []), [files]);
  return { files, add, del, error, loading, reload };
}
