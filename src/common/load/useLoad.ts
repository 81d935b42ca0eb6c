import { useT } from "@/i18n/useT";
import type { RunState } from "./loadRunner";
import { type LoadState, useLoadState } from "./useLoadState";

export type Load<T> = {
  data: T | undefined;
  /** What to tell the reader; nothing while a new try is under way. */
  error: string | null;
  loading: boolean;
  reload: LoadState<T>["reload"];
  set: LoadState<T>["setData"];
};

/** Loads on mount and whenever one of `deps` changes. Data stays through later failures. */
export function useLoad<T>(loader: () => Promise<T>, deps: readonly unknown[] = []): Load<T> {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the list is checked where it is written
  const load = useLoadState(loader, deps);
  const { data, loading, reload, setData } = load;
  return { data, error: useFailureText(load), loading, reload, set: setData };
}

/** What to tell the reader of a load that failed; nothing while a new try is under way. */
export function useFailureText({ error, loading }: RunState<unknown>): string | null {
  const { errText } = useT();
  return loading || error === undefined ? null : errText(error);
}
