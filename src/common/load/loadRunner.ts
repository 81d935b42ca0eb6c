import { createStore, type StoreApi } from "zustand/vanilla";
import { patched } from "@/core/stores/patched";
import type { WaitingLoads } from "@/services/waitingLoads";

export type RunState<T> = {
  /** The last result; it stays while a later run is under way and after it failed. */
  data?: T;
  /** Whatever the last finished run threw. */
  error?: unknown;
  loading: boolean;
};

/**
 * Runs one loader as often as asked. Only the latest run counts, so a slow old answer changes nothing,
 * unless there is nothing to show yet. A run that failed for want of a connection is made again by itself
 * when that returns.
 */
export class LoadRunner<T> {
  readonly store: StoreApi<RunState<T>> = createStore(() => ({ loading: true }));
  private generation = 0;
  /** Runs from before this one belong to another input, or to a view that is gone. */
  private dropped = 0;
  private underWay = false;

  constructor(
    private loader: () => Promise<T>,
    private readonly waitingLoads: WaitingLoads,
  ) {}

  /** The loader of the runs to come. */
  use(loader: () => Promise<T>): void {
    this.loader = loader;
  }

  /** Ends with the run and never fails; what went wrong is in the state. */
  run = (): Promise<void> => {
    this.store.setState((state) => patched(state, { loading: true }));
    return this.start();
  };

  /** Tries again unasked. What the view says of the failure stays until there is an answer. */
  again = (): void => {
    if (!this.underWay) void this.start();
  };

  /** The run under way no longer counts, and none follows by itself. */
  drop = (): void => {
    this.generation += 1;
    this.dropped = this.generation;
    this.underWay = false;
    this.waitingLoads.forget(this);
  };

  /** Replaces the data without a run; a run under way still brings its own. */
  setData = (next: T | ((data: T | undefined) => T | undefined)): void => {
    this.store.setState(({ data }) => ({
      data:
        typeof next === "function" ? (next as (data: T | undefined) => T | undefined)(data) : next,
    }));
  };

  private async start(): Promise<void> {
    this.generation += 1;
    this.underWay = true;
    const began = this.generation;
    const settle = (result: Partial<RunState<T>>) => {
      if (began !== this.generation) {
        if (began > this.dropped) this.setData((held) => held ?? result.data);
        return;
      }
      this.underWay = false;
      this.store.setState({ ...result, loading: false });
      this.waitingLoads.ended(this, result.error);
    };
    try {
      settle({ data: await this.loader(), error: undefined });
    } catch (error) {
      settle({ error });
    }
  }
}
