import { createStore } from "zustand/vanilla";

export type ModelListResult =
  | { ok: true; models: readonly string[] }
  /** "failed" when the write failed; an edit that refuses may give a reason of its own. */
  | { ok: false; reason?: string };

export type ModelListEdit = (models: readonly string[]) => ModelListResult;

/** Gives back what was saved, if the service says so. */
type Write = (models: readonly string[]) => Promise<readonly string[] | undefined>;

/**
 * Edits a key's list of models, one change after another: each begins with what the one before it
 * has saved. The store holds that list alone, never one that is still on its way.
 */
export class ModelListWriter {
  readonly store;
  private pending = 0;
  private last: Promise<unknown> = Promise.resolve();

  constructor(
    models: readonly string[],
    private readonly write: Write,
  ) {
    this.store = createStore(() => models);
  }

  /** Takes over a list that was loaded, unless it may be older than a change under way. */
  sync(models: readonly string[]): void {
    if (this.pending === 0) this.store.setState(models, true);
  }

  /** Fails only if the edit throws. */
  run(edit: ModelListEdit): Promise<ModelListResult> {
    this.pending++;
    const run = this.last
      .then(() => this.perform(edit))
      .finally(() => {
        this.pending--;
      });
    this.last = run.catch(() => {});
    return run;
  }

  private async perform(edit: ModelListEdit): Promise<ModelListResult> {
    const wanted = edit(this.store.getState());
    if (!wanted.ok) return wanted;
    try {
      const models = (await this.write(wanted.models)) ?? wanted.models;
      this.store.setState(models, true);
      return { ok: true, models };
    } catch {
      return { ok: false, reason: "failed" };
    }
  }
}
