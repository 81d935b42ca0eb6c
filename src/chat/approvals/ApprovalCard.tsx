import { memo } from "react";
import { useStore } from "zustand";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import type { ApprovalRow } from "@/timeline/rows/displayRow";
import { OpenCard } from "../parts/OpenCard";
import { oneLine } from "../parts/oneLine";
import { ResultPill } from "../parts/ResultPill";
import { useChatActions } from "../rows/chatActions";
import type { CardProps } from "./cardParts";
import { MailCard } from "./MailCard";
import { mailService } from "./mailService";
import { NeedsCard } from "./NeedsCard";
import { QuestionCard } from "./QuestionCard";
import { type Resolution, resolvedPill } from "./resolvedPill";
import { SecretCard } from "./SecretCard";
import { ToolCard } from "./ToolCard";
import { useApprovalAnswer } from "./useApprovalAnswer";

/**
 * A request that the agent waits on: a card while it is open, one line with the outcome afterwards.
 */
export const ApprovalCard = memo(function ApprovalCard({ row }: { row: ApprovalRow }) {
  return row.resolved ? <Resolved resolution={row} /> : <PendingCard row={row} />;
});

function Resolved({ resolution }: { resolution: Resolution }) {
  const { detail, ...pill } = resolvedPill(resolution, useT());
  return <ResultPill {...pill} detail={detail && oneLine(detail)} />;
}

function PendingCard({ row: { approval, approvalId } }: { row: ApprovalRow }) {
  const { sessionId } = useChatActions();
  const answering = useApprovalAnswer(sessionId, approvalId);
  const { state } = answering;
  const { sessions } = useServices().stores;
  const isDeleted = useStore(sessions, ({ byId }) => byId[sessionId]?.state === "deleted");
  // Don't wait for the event that resolves it, which may be slow on a bad connection.
  if (state.status === "done") return <Resolved resolution={{ approval, ...state }} />;
  // The log of a deleted session can't be had any more, nor how its last turn ended.
  if (isDeleted) return <Resolved resolution={{ approval, voided: true }} />;

  return (
    <OpenCard>
      <CardOfKind approval={approval} {...answering} approvalId={approvalId} />
    </OpenCard>
  );
}

function CardOfKind({ approvalId, ...card }: CardProps & { approvalId: string }) {
  const { approval } = card;
  if (mailService(approval)) return <MailCard {...card} />;
  switch (approval.kind) {
    case "question":
      return <QuestionCard {...card} approvalId={approvalId} />;
    case "desktop_help":
      return <NeedsCard {...card} />;
    case "secret_request":
      return <SecretCard {...card} />;
    default:
      return <ToolCard {...card} />;
  }
}
