import { createStore, type StoreApi } from "zustand/vanilla";
import { patched } from "@/core/stores/patched";

export type LoadState<T> = {
  /** The last result; it stays while a later run is under way and after it failed. */
  data?: T;
  /** Whatever the last finished run threw. */
  error?: unknown;
  loading: boolean;
};

/** Runs one loader as often as asked. Only the latest run counts, so a slow old answer changes nothing. */
export class LoadRunner<T> {
  readonly store: StoreApi<LoadState<T>> = createStore(() => ({ loading: true }));
  private generation = 0;

  constructor(private loader: () => Promise<T>) {}

  /** The loader of the runs to come. */
  use(loader: () => Promise<T>): void {
    this.loader = loader;
  }

  /** Ends with the run and never fails; what went wrong is in the state. */
  run = async (): Promise<void> => {
    this.generation += 1;
    const began = this.generation;
    const settle = (result: Partial<LoadState<T>>) => {
      if (began === this.generation) this.store.setState({ ...result, loading: false });
    };
    this.store.setState((state) => patched(state, { loading: true }));
    try {
      settle({ data: await this.loader(), error: undefined });
    } catch (error) {
      settle({ error });
    }
  };

  /** The run under way no longer counts. */
  drop = (): void => {
    this.generation += 1;
  };

  /** Replaces the data without a run; a run under way still brings its own. */
  setData = (next: T | ((data: T | undefined) => T | undefined)): void => {
    this.store.setState(({ data }) => ({
      data:
        typeof next === "function" ? (next as (data: T | undefined) => T | undefined)(data) : next,
    }));
  };
}
