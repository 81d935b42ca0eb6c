import { useLayoutEffect, useState } from "react";
import { useStore } from "zustand";
import { useLatest } from "@/common/load/useLatest";
import type { ByokConfig } from "@/core/contract/account";
import { useServices } from "@/services/useServices";
import { createModelListWriter, type ModelListEdit } from "./modelListWriter";
import { useModelsChanged } from "./useModelConfig";

/** The key's list of models as it is saved, and a way to change it. The page has a writer of its own. */
export function useModelListWriter(key: ByokConfig | undefined) {
  const { api } = useServices();
  const changed = useModelsChanged();
  const id = useLatest(key?.byok_id);
  const loaded = key?.models;
  const [writer] = useState(() =>
    createModelListWriter(loaded ?? [], async (models) => {
      const request = { byok_id: id.current ?? "", models };
      const saved = await api.call("account.UpdateByok", request).finally(changed);
      return saved.models;
    }),
  );
  const models = useStore(writer.store);
  useLayoutEffect(() => {
    if (loaded) writer.sync(loaded);
  }, [writer, loaded]);
  return { models, run: (edit: ModelListEdit) => writer.run(edit) };
}
