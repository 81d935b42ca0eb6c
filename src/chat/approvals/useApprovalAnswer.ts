import { useStore } from "zustand";
import { titleOf } from "@/data/feed/sessionTexts";
import { showToast, useIsInFront } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { chatErrorText } from "../session/chatErrorText";
import type { Answering } from "./approvalAnswer";
import { useKeptApprovals } from "./keptApprovals";
import { sendAnswer } from "./sendAnswer";

export function useApprovalAnswer(sessionId: string, approvalId: string): Answering {
  const services = useServices();
  const translator = useT();
  const isInFront = useIsInFront();
  const { progress } = useKeptApprovals().of(approvalId);

  /** The card tells of a failure, but only to whoever still has the chat before them. */
  const tellWhoLeft = () => {
    const end = progress.getState();
    if (end.status !== "failed" || isInFront()) return;
    const session = services.stores.sessions.getState().byId[sessionId];
    if (session?.state !== "waiting") return;
    const name = titleOf(session, translator);
    const why = chatErrorText(end.error, translator);
    showToast(translator.tf("“{name}” still waits: {why}", { name, why }));
  };
  return {
    state: useStore(progress),
    answer: (answer) =>
      void sendAnswer(services, { sessionId, approvalId, progress }, answer).then(tellWhoLeft),
  };
}
