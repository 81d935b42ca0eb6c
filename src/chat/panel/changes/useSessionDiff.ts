import { useMemo, useState } from "react";
import { useLoadFor } from "@/common/load/useLoadFor";
import { useReloadOnChange } from "@/common/load/useReloadOnChange";
import { useServices } from "@/services/useServices";
import { diffTotals, type SessionDiffFile, withCounts } from "./diffRows";

export type DiffRange = "all" | "last_turn";

type Options = {
  /** While it is false nothing loads, and what is there stays. */
  enabled?: boolean;
  range?: DiffRange;
  /** The files load again whenever it changes. */
  occasion?: string;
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

/** What a session has changed in its project's files. */
export function useSessionDiff(
  sessionId: string,
  { enabled = true, range = "all", occasion }: Options = {},
): SessionDiff {
  const { api } = useServices();
  const asked = `${range} ${occasion}`;
  const [last, setLast] = useState<{ sessionId: string; asked: string }>();
  if (enabled && (last?.sessionId !== sessionId || last.asked !== asked)) {
    setLast({ sessionId, asked });
  }
  const current = last?.sessionId === sessionId ? last : undefined;
  const load = useLoadFor(current?.sessionId, async () => {
    const { files = [] } = await api.call("project.SessionDiff", { session_id: sessionId, range });
    return files.map(withCounts);
  });
  useReloadOnChange(load, current?.asked);
  const { data: files, error, loading, reload } = load;
  const { add, del } = useMemo(() => diffTotals(files ?? []), [files]);
  return { files, add, del, error, loading, reload };
}
