import { useState } from "react";
import { useStore } from "zustand";
import { useLoadFor } from "@/common/load/useLoadFor";
import { useFeedState, useShellFeed } from "@/data/feed/useShellFeed";
import { plusUiOf } from "@/data/plan/plusSource";
import { useServices } from "@/services/useServices";
import { selectRows } from "@/timeline/rows/rowsStore";
import { AssistantChat, type AssistantView } from "./assistantChat";
import { storedItems } from "./chatItems";
import { useShownChat } from "./useShownChat";

/** The assistant as the open sheet shows it: what goes on in it, and the chat that is shown. */
export function useAssistant(firstView: AssistantView) {
  const { api, runtime, stores } = useServices();
  const [chat] = useState(() => new AssistantChat(api, runtime.randomId, firstView));
  const state = useStore(chat.store);
  const { status, current = "", pending } = state;
  const load = useLoadFor("status", chat.loadStatus);
  const plan = useFeedState(useShellFeed(), ({ subscription }) => subscription?.plus);
  const shown = useShownChat(chat, state);
  const ownRows = useStore(stores.rows, selectRows(current));
  return {
    chat,
    state,
    shown,
    plan: plusUiOf(plan),
    /** Nothing is known of what would be shown. */
    loading: status ? shown.loading : load.loading,
    error: load.error,
    reload: load.reload,
    firstQuestion:
      storedItems(ownRows).find(({ role }) => role === "user")?.text ??
      pending.flatMap((item) => ("question" in item ? item.question : []))[0],
  };
}
