import { createStore } from "zustand/vanilla";

type ModelListResult =
  | { ok: true; models: readonly string[] }
  /** "failed" when the write failed; an edit that refuses may give a reason of its own. */
  | { ok: false; reason?: string };

export type ModelListEdit = (models: readonly string[]) => ModelListResult;

type Ports = {
  /** The list as it is saved. */
  read(): Promise<readonly string[]>;
  /** Gives back what was saved, if the service says so. */
  write(models: readonly string[]): Promise<readonly string[] | undefined>;
};

/**
 * Edits a key's list of models, one change after another. The service takes the list whole, so each
 * begins with what is saved by then, here or on another device. The store holds that list alone, never
 * one that is still on its way.
 */
export function createModelListWriter(initial: readonly string[], { read, write }: Ports) {
  const store = createStore(() => initial);
  let pending = 0;
  let last: Promise<unknown> = Promise.resolve();

  async function perform(edit: ModelListEdit): Promise<ModelListResult> {
    try {
      store.setState(await read(), true);
    } catch {
      return { ok: false, reason: "failed" };
    }
    const wanted = edit(store.getState());
    if (!wanted.ok) return wanted;
    try {
      const models = (await write(wanted.models)) ?? wanted.models;
      store.setState(models, true);
      return { ok: true, models };
    } catch {
      return { ok: false, reason: "failed" };
    }
  }

  return {
    store,
    /** Takes over a list that was loaded, unless it may be older than a change under way. */
    sync(models: readonly string[]): void {
      if (pending === 0) store.setState(models, true);
    },
    /** Fails only if the edit throws. */
    run(edit: ModelListEdit): Promise<ModelListResult> {
      pending++;
      const run = last
        .then(() => perform(edit))
        .finally(() => {
          pending--;
        });
      last = run.catch(() => {});
      return run;
    },
  };
}
