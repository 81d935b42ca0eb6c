/*
 * Gives a page the plan's list of models and a function that edits it. Edits go to a writer that
 * lives as long as the page and is given two ways to reach the service: reading the list afresh
 * and saving it whole. The page renders from the writer's store, and lists that are loaded later
 * are passed on to it.
 */
import { useLayoutEffect, useState } from "react";
import { useStore } from "zustand";
import { useLatest } from "@/common/load/useLatest";
import type { ByokConfig } from "@/core/contract/account";
import { useServices } from "@/services/useServices";
import { createModelListWriter, type ModelListEdit } from "./modelListWriter";
import { splitByoks } from "./modelSources";
import { useModelsChanged } from "./useModelConfig";

/** The list of models of the plan's key as it is saved, and a way to change it. The page has a writer of its own. */
export function useModelListWriter(key: ByokConfig) {
  const { api } = useServices();
  const changed = useModelsChanged();
  // The writer outlives the render that made it, so it reads the id at the time of each call.
  const id = useLatest(key.byok_id);
  const loaded = key.models;
  const [writer] = useState(() =>
    createModelListWriter(loaded ?? [], {
      async read() {
        const { managed } = splitByoks(await api.call("account.GetModelConfig"));
        // Without this, the list of one key could be saved under the id of another.
        if (managed?.byok_id !== id.current) throw new Error("The plan has another key by now");
        return managed?.models ?? [];
      },
      async write(models) {
        const request = { byok_id: id.current ?? "", models };
        // `finally` reports the change after a failed save too, and still passes the failure on.
        const saved = await api.call("account.UpdateByok", request).finally(changed);
        return saved.models;
      },
    }),
  );
  const models = useStore(writer.store);
  // Runs before the screen is painted, so a newly loaded list doesn't first appear as the old one.
  // A key without a list leaves the writer as it is.
  useLayoutEffect(() => {
    if (loaded) writer.sync(loaded);
  }, [writer, loaded]);
  return { models, run: (edit: ModelListEdit) => writer.run(edit) };
}
