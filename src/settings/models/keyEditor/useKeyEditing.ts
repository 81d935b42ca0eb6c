/*
 * Ties one KeyEditing to a mounted component: its store drives the renders, every newly loaded
 * stored key is passed to it, and unmounting disposes it.
 */
import { useEffect, useLayoutEffect, useState } from "react";
import { useStore } from "zustand";
import type { ByokConfig } from "@/core/contract/account";
import { showToast } from "@/design";
import { useServices } from "@/services/useServices";
import { useModelsChanged } from "../useModelConfig";
import { clearDraft, shareDraft } from "./keyDraft";
import { KeyEditing } from "./keyEditing";

/** One key while its editor is shown. The fields stay when the stored key is loaded anew. */
export function useKeyEditing(stored?: ByokConfig) {
  const { api, runtime } = useServices();
  const changed = useModelsChanged();
  // The state keeps the first instance, so a later `stored` goes through load, which leaves name,
  // address and selection alone.
  const [editing] = useState(
    () =>
      new KeyEditing(
        {
          api,
          scheduler: runtime.scheduler,
          announce: showToast,
          changed,
        },
        stored,
      ),
  );
  const fields = useStore(editing.store);
  useEffect(() => {
    if (stored) void editing.load(stored);
  }, [editing, stored]);
  useLayoutEffect(() => shareDraft(editing, fields), [editing, fields]);
  useEffect(
    () => () => {
      // A listing still waiting for its delay is dropped here, so it can't send the typed key
      // after unmount.
      editing.dispose();
      clearDraft();
    },
    [editing],
  );
  return { editing, fields };
}
