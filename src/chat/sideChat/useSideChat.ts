import { useEffect } from "react";
import { useStore } from "zustand";
import { useLoadFor } from "@/common/load/useLoadFor";
import { useT } from "@/i18n/useT";
import { drafts } from "@/services/remembered/drafts";
import { useSignedInService } from "@/services/useServices";
import { chatErrorText } from "../session/chatErrorText";
import { sideChats } from "./sideChatStore";
import { sideDrafts } from "./sideDrafts";
import { type SideTurn, turnActive } from "./turns";

const NO_TURNS: readonly SideTurn[] = [];

/** The side chat of a session, which is opened when there is none yet. */
export function useSideChat(sessionId: string) {
  const translator = useT();
  const chats = useSignedInService(sideChats);
  const ownDrafts = useSignedInService(sideDrafts);
  const composerDrafts = useSignedInService(drafts);
  const entry = useStore(chats.store, (entries) => entries[sessionId]);

  const { error } = useLoadFor(entry ? undefined : sessionId, () =>
    chats.open(sessionId).catch((failure: unknown) => {
      // The text may have been taken out of the queue, and would be nowhere else.
      composerDrafts.fill(sessionId, ownDrafts.get(sessionId), true);
      ownDrafts.set(sessionId, "");
      throw failure;
    }),
  );
  useEffect(() => chats.check(sessionId), [chats, sessionId]);

  const turns = entry?.turns ?? NO_TURNS;
  return {
    turns,
    openError: error === undefined ? undefined : chatErrorText(error, translator),
    ready: entry !== undefined,
    running: turns.some(turnActive),
    send: (text: string) => chats.ask(sessionId, text),
    retry: (turn: SideTurn) => void chats.retry(sessionId, turn),
    stop: () => void chats.stop(sessionId),
  };
}
