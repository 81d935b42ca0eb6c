/*
 * Builds the timeline item of an approval from three sources: the request in the event, the index
 * of the log, and the answers given here. Optional fields without a value are left off the item.
 * An allowance that wasn't given here is also judged for whether a rule gave it, by who answered,
 * by its scope and by how soon it came.
 */
import type { SessionEvent } from "@/core/contract/session";
import { questionAnswerText } from "../notices/questionAnswer";
import { parseTime } from "../text/parseTime";
import type { ApprovalRequest } from "./eventPayloads";
import type { FoldContext } from "./foldContext";
import type { ApprovalItem } from "./foldItem";

/** An allowance that came this soon after the request was given by a rule, not by a person. */
export const APPROVAL_AUTO_GRACE_MS = 600;

/** Shown at the approval's first event, whatever the later ones say. */
export function approvalItem(event: SessionEvent, context: FoldContext): ApprovalItem | undefined {
  const { index } = context;
  const approval = event.payload as ApprovalRequest;
  const id = approval.approval_id;
  if (!id || index.approvalFirst.get(id) !== event.seq) return undefined;

  const local = context.answers.get(id);
  // An answer given here resolves the item once its status is "done", even if the index has no
  // resolution yet; "sending" or "conflict" doesn't.
  const item: ApprovalItem = {
    kind: "approval",
    key: `a-${id}`,
    approval,
    resolved: index.resolved.has(id) || local?.status === "done",
    at: event.created_at,
  };
  const info = index.resolvedInfo.get(id);
  if (info) item.resolvedAt = new Date(info.at).toISOString();
  if (local) item.local = local;
  const decision = index.decisions.get(id);
  if (decision) item.decision = decision;
  const scope = index.scopes.get(id);
  if (scope) item.scope = scope;
  const answeredBy = index.answeredBy.get(id);
  if (answeredBy) item.answeredBy = answeredBy;
  if (!local && decision === "allow" && allowedByRule(event, approval, context)) item.auto = true;
  const answer = answerOf(approval, context);
  if (answer) item.answer = answer;
  if (index.voided.has(id)) item.voided = true;
  if (index.askedAside.has(id)) item.aside = true;
  return item;
}

function allowedByRule(
  event: SessionEvent,
  approval: ApprovalRequest,
  { index }: FoldContext,
): boolean {
  const id = approval.approval_id as string;
  const answeredBy = index.answeredBy.get(id);
  // When it is known who answered, that alone decides; scope and timing are the fallback.
  if (answeredBy) return answeredBy === "runner";
  const info = index.resolvedInfo.get(id);
  if (!info || approval.action || index.scopes.get(id) !== "session") return false;
  // An earlier allowance for the whole session covers this one.
  if (info.seq > index.firstSessionResolvedSeq) return true;
  // Asked at 10,000 ms and resolved at 10,600, the request still counts as allowed by a rule; at
  // 10,601 it doesn't, nor when the time of asking can't be read.
  const askedAt = parseTime(event.created_at);
  return askedAt !== undefined && info.at - askedAt <= APPROVAL_AUTO_GRACE_MS;
}

function answerOf(approval: ApprovalRequest, { index }: FoldContext): string | undefined {
  if (approval.kind !== "question" || !approval.tool_call_id) return undefined;
  const output = index.tools.get(approval.tool_call_id)?.tool?.output;
  return questionAnswerText(approval, output);
}
