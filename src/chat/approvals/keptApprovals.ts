import { createContext, useContext, useState } from "react";
import { createStore, type StoreApi } from "zustand/vanilla";
import type { ApprovalAnswerState } from "./approvalAnswer";
import { NO_REPLY, type Question, type Reply } from "./questions";

/** What the user has done to the card of one request. */
export class KeptApproval {
  readonly progress: StoreApi<ApprovalAnswerState> = createStore<ApprovalAnswerState>()(() => ({
    status: "idle",
  }));
  private kept: readonly Reply[] = [];

  /** In the order of the questions. */
  get replies(): readonly Reply[] {
    return this.kept;
  }

  /** All but those to secret questions, which stay in the card and go with it. */
  keepReplies(questions: readonly Question[], replies: readonly Reply[]): void {
    this.kept = questions.map(({ secret }, at) => (!secret && replies[at]) || NO_REPLY);
  }
}

/** Lives in the timeline, since a card that is scrolled far away is taken down. */
export class KeptApprovals {
  /** Somebody writes into a card, and must not be taken away from it. */
  readonly typing: StoreApi<boolean> = createStore<boolean>()(() => false);
  private readonly byId = new Map<string, KeptApproval>();
  private readonly focused = new Set<string>();

  of(approvalId: string): KeptApproval {
    const kept = this.byId.get(approvalId) ?? new KeptApproval();
    this.byId.set(approvalId, kept);
    return kept;
  }

  noteFocus(field: string, hasFocus: boolean): void {
    if (hasFocus) this.focused.add(field);
    else this.focused.delete(field);
    this.typing.setState(this.focused.size > 0, true);
  }
}

export const KeptApprovalsCtx = createContext<KeptApprovals | undefined>(undefined);

/** Outside a timeline, what is kept goes with the view. */
export function useKeptApprovals(): KeptApprovals {
  const [own] = useState(() => new KeptApprovals());
  return useContext(KeptApprovalsCtx) ?? own;
}
