import { useEffect, useState } from "react";
import { useStore } from "zustand";
import { useLoadFor } from "@/common/load/useLoadFor";
import { ERROR_FALLBACK_MSG } from "@/core/api/errorTexts";
import { endsBackfill } from "@/core/realtime/sessionSubscription";
import { selectStreaming } from "@/core/stores/streamingStore";
import { userConfig } from "@/data/account/userConfig";
import { showToast } from "@/design";
import { useT } from "@/i18n/useT";
import { report } from "@/services/platform/report";
import { useServices, useSignedInService } from "@/services/useServices";
import { selectRows } from "@/timeline/rows/rowsStore";
import { openSessionSync } from "@/timeline/sync/openSessionSync";
import { type AssistantChat, type AssistantChatState, isUnplaced } from "./assistantChat";
import {
  liveAnswers,
  liveItems,
  type PlacedItem,
  pendingItems,
  questionFate,
  questionsIn,
  storedItems,
  withPlaced,
} from "./chatItems";

const NO_ITEMS: readonly PlacedItem[] = [];

/** The questions and answers of the chat that the sheet shows, kept live. */
export function useShownChat(chat: AssistantChat, state: AssistantChatState) {
  const { stores } = useServices();
  const translator = useT();
  const { current = "", viewed, asked } = state;
  const shown = viewed ?? current;
  const fetching = useChatSync(shown);

  const rows = useStore(stores.rows, selectRows(shown));
  const entry = useStore(stores.streaming, selectStreaming(shown));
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

  const pending = viewed ? NO_ITEMS : pendingItems(state.pending, rows, questions, translator.t);
  const last = pending.flatMap(({ after, item }) => (after < questions ? [] : item));

  return {
    /** Finished answers and questions: the same list as long as nothing is added. */
    stored: withPlaced(stored, pending),
    /** What follows them and may change at any moment. */
    latest: [...latest, ...last],
    thinking: fate === "open",
    /** Its history is on the way, and nothing of it is here yet. */
    loading: fetching && rows.length === 0,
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
