import { fieldsOf } from "@/core/contract/outsideData";
import type { StatusPayload } from "../fold/eventPayloads";
import type { ApprovalItem } from "../fold/foldItem";
import { resolvedDecision } from "../fold/indexApprovals";
import type { ConvItem } from "./convItem";
import type { ConvState } from "./convState";

/** Whether the user has allowed commands for the whole session. */
export function sessionAllowRule({ answers, persisted }: ConvState): boolean {
  for (const { decision, scope, status } of answers.values()) {
    const stands = status === "sending" || status === "done";
    if (decision === "allow" && scope === "session" && stands) return true;
  }
  return persisted.some(({ type, payload }) => {
    const resolved: StatusPayload = fieldsOf(payload);
    return (
      type === "status" &&
      resolved.status === "approval_resolved" &&
      resolved.approval_scope === "session" &&
      resolvedDecision(resolved) === "allow"
    );
  });
}

/** The approvals that still wait for an answer. */
export function pendingApprovals(items: readonly ConvItem[]): ApprovalItem[] {
  return items.filter(
    (item): item is ApprovalItem =>
      item.kind === "approval" && !item.resolved && item.local?.status !== "conflict",
  );
}

/**
 * Leaves out permissions that are held back until a time by their approval's id: a rule mostly
 * answers them at once, and their card would only flash up.
 */
export function holdPendingApprovals(
  items: readonly ConvItem[],
  heldUntil: ReadonlyMap<string, number>,
  now: number,
): ConvItem[] {
  return items.filter((item) => {
    if (item.kind !== "approval" || item.resolved) return true;
    const { approval_id = "", kind, action } = item.approval;
    return kind !== "permission" || action || (heldUntil.get(approval_id) ?? 0) <= now;
  });
}
