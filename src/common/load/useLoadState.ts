import { useEffect, useLayoutEffect, useState } from "react";
import { useStore } from "zustand";
import { useServices } from "@/services/useServices";
import { LoadRunner, type RunState } from "./loadRunner";

export type LoadState<T> = RunState<T> & {
  /** Runs the loader again; the same function in every render, until a load begins for another subject. */
  reload(): Promise<void>;
  /** For changes shown before the service confirms them. */
  setData: LoadRunner<T>["setData"];
};

/**
 * Loads on mount and whenever one of `deps` changes, always with the loader of the last render. The
 * old data stay meanwhile; where they would be wrong, take `useCall` or `useLoadFor`. It hands back
 * the failure itself; `useLoad` gives its text.
 */
export function useLoadState<T>(
  loader: () => Promise<T>,
  deps: readonly unknown[] = [],
): LoadState<T> {
  const { waitingLoads } = useServices();
  const [runner] = useState(() => new LoadRunner(loader, waitingLoads));
  const { data, error, loading } = useStore(runner.store);
  useLayoutEffect(() => runner.use(loader));
  useEffect(() => {
    void runner.run();
    return runner.drop;
  }, [runner, ...deps]);
  return { data, error, loading, reload: runner.run, setData: runner.setData };
}
