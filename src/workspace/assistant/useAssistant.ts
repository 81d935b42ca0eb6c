import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { useCall } from "@/common/load/useCall";
import { useLoadFor } from "@/common/load/useLoadFor";
import { ERROR_FALLBACK_MSG } from "@/core/api/errorTexts";
import { endsBackfill } from "@/core/realtime/sessionSubscription";
import { selectStreaming } from "@/core/stores/streamingStore";
import { userConfig } from "@/data/account/userConfig";
import { plusUiOf } from "@/data/plan/plusSource";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { report } from "@/services/platform/report";
import { useServices, useSignedInService } from "@/services/useServices";
import { selectRows } from "@/timeline/rows/rowsStore";
import { openSessionSync } from "@/timeline/sync/openSessionSync";
import { AssistantChat, type AssistantView, isUnplaced } from "./assistantChat";
import { unavailableKey } from "./assistantTexts";
import {
  liveAnswers,
  liveItems,
  type PlacedItem,
  questionFate,
  questionsIn,
  storedItems,
  withPlaced,
} from "./chatItems";

const NO_ITEMS: readonly PlacedItem[] = [];

/** The assistant's chats as the open sheet shows them. */
export function useAssistant(firstView: AssistantView) {
  const { api, runtime, stores } = useServices();
  const translator = useT();
  const [chat] = useState(() => new AssistantChat(api, runtime.randomId, firstView));
  const state = useStore(chat.store);
  const { status, current = "", viewed, asked } = state;
  const load = useLoadFor("status", chat.loadStatus);
  const plan = useCall("billing.GetSubscription", {}).data?.plus?.state;
  const shown = viewed ?? current;
  const fetching = useChatSync(shown);

  const rows = useStore(stores.rows, selectRows(shown));
  const entry = useStore(stores.streaming, selectStreaming(shown));
  const ownRows = useStore(stores.rows, selectRows(current));
  const stored = storedItems(rows);
  const live = liveAnswers(entry);
  const latest = liveItems(live, stored);

  const proposes = stored.some(({ actions }) =>
    actions.some(({ kind }) => kind === "apply_config"),
  );
  useLoadFor(proposes ? "config" : undefined, useSignedInService(userConfig).read);

  // An earlier chat has no part in what happens in the current one.
  const fate = asked && !viewed ? questionFate(asked, rows, live) : undefined;
  const failure = typeof fate === "object" ? fate : undefined;
  const { error } = failure ?? {};
  const failed = failure !== undefined;
  useEffect(() => {
    if (!asked || !failed) return;
    chat.endWaiting(asked);
    const { msg = ERROR_FALLBACK_MSG, text } = error ?? {};
    showToast((!error?.msg && text) || translator.zhEn(msg));
  }, [chat, asked, failed, error, translator]);

  const questions = questionsIn(stored);
  const canPlace = !fetching && !viewed && state.pending.some(isUnplaced);
  useEffect(() => {
    if (canPlace) chat.placeRefused(questions);
  }, [chat, canPlace, questions]);

  const pending = viewed
    ? NO_ITEMS
    : state.pending.flatMap((entry): PlacedItem | readonly never[] => {
        const { clientMsgId, after = questions } = entry;
        if ("question" in entry) {
          const echoed = rows.some((row) => row.kind === "user" && row.clientMsgId === clientMsgId);
          if (echoed) return [];
          const { question: text } = entry;
          return { after, item: { id: `q:${clientMsgId}`, role: "user", text, actions: [] } };
        }
        const { reason, static_guidance = [] } = entry.unavailable;
        const text = [translator.t(unavailableKey(reason)), ...static_guidance].join("\n\n");
        return { after, item: { id: `g:${clientMsgId}`, role: "assistant", text, actions: [] } };
      });
  const last = pending.flatMap(({ after, item }) => (after < questions ? [] : item));

  return {
    chat,
    ...state,
    plan: plusUiOf(plan),
    busy: state.sending || state.resetting,
    /** Finished answers and questions: the same list as long as nothing is added. */
    stored: withPlaced(stored, pending),
    /** What follows them and may change at any moment. */
    latest: [...latest, ...last],
    thinking: fate === "open",
    /** Nothing is known of what would be shown. */
    loading: status ? fetching && rows.length === 0 : load.loading,
    error: load.error,
    reload: load.reload,
    firstQuestion:
      storedItems(ownRows).find(({ role }) => role === "user")?.text ??
      state.pending.flatMap((item) => ("question" in item ? item.question : []))[0],
  };
}

/** Keeps a chat live while it is shown. Returns true until its history has been fetched. */
function useChatSync(sessionId: string): boolean {
  const { realtime: client, stores, runtime } = useServices();
  const { scheduler } = runtime;
  const [fetched, setFetched] = useState<string>();
  useEffect(() => {
    if (sessionId === "") return;
    const done = () => setFetched(sessionId);
    return openSessionSync({ client, stores, scheduler, report }, sessionId, 0, {
      onBackfillDone: done,
      onError: (error) => {
        if (endsBackfill(error)) done();
      },
    });
  }, [client, stores, scheduler, sessionId]);
  return sessionId !== "" && fetched !== sessionId;
}
