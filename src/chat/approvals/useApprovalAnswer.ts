import { useStore } from "zustand";
import { useServices } from "@/services/useServices";
import type { Answering } from "./approvalAnswer";
import { useKeptApprovals } from "./keptApprovals";
import { sendAnswer } from "./sendAnswer";

export function useApprovalAnswer(sessionId: string, approvalId: string): Answering {
  const services = useServices();
  const { progress } = useKeptApprovals().of(approvalId);
  return {
    state: useStore(progress),
    answer: (answer) => void sendAnswer(services, { sessionId, approvalId, progress }, answer),
  };
}
