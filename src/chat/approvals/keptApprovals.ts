import { createContext, useContext, useState } from "react";
import type { TextInput } from "react-native";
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

  /**
   * Replies to secret questions are left out: they stay in the card's state and end when it
   * unmounts.
   */
  keepReplies(questions: readonly Question[], replies: readonly Reply[]): void {
    this.kept = questions.map(({ secret }, at) => (!secret && replies[at]) || NO_REPLY);
  }
}

/** Owned by the timeline, since the list unmounts a card that is scrolled far away. */
export class KeptApprovals {
  /**
   * The card's field that has the focus. While there is one, the list doesn't scroll to new rows.
   */
  readonly focused: StoreApi<TextInput | null> = createStore<TextInput | null>()(() => null);
  private readonly byId = new Map<string, KeptApproval>();

  of(approvalId: string): KeptApproval {
    const kept = this.byId.get(approvalId) ?? new KeptApproval();
    this.byId.set(approvalId, kept);
    return kept;
  }

  noteFocus(field: TextInput | null, hasFocus: boolean): void {
    if (hasFocus) this.focused.setState(field, true);
    else if (this.focused.getState() === field) this.focused.setState(null, true);
  }
}

export const KeptApprovalsCtx = createContext<KeptApprovals | undefined>(undefined);

/** Outside a timeline, the state lasts only while the calling component is mounted. */
export function useKeptApprovals(): KeptApprovals {
  const [own] = useState(() => new KeptApprovals());
  return useContext(KeptApprovalsCtx) ?? own;
}
