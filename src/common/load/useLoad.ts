import { useT } from "@/i18n/useT";
import type { LoadedState } from "./useLoadState";
import { useLoadState } from "./useLoadState";

export type Load<T> = {
  data: T | undefined;
  /** What to tell the reader; nothing while a new try is under way. */
  error: string | null;
  loading: boolean;
  reload: LoadedState<T>["reload"];
  set: LoadedState<T>["setData"];
};

/** Loads when the view appears and whenever one of `deps` changes. Data stays through later failures. */
export function useLoad<T>(loader: () => Promise<T>, deps: readonly unknown[] = []): Load<T> {
  const { failureText } = useT();
  const { data, error, loading, reload, setData } = useLoadState(loader, deps);
  const text = loading || error === undefined ? null : failureText(error);
  return { data, error: text, loading, reload, set: setData };
}
